namespace Hollin.TovRPG;

/// <summary>Heroes and bosses. Lists by band have an entry for each level band; the first row's <c>maxLevel</c> sets the bands of all heroes.</summary>
public sealed class CharacterData : StaticTable<CharacterData.Param>
{
    public sealed class Param
    {
        /// <summary>Also the name of the unit's template.</summary>
        public int Id;
        public string name_text = "";

        [TextKey]
        public string name = "";

        /// <summary>Rarity, from 1.</summary>
        public int worth;
        public int kind;

        /// <summary>Element, from 1: fire, light, water, dark.</summary>
        public int nation;

        /// <summary>0 male, 1 female.</summary>
        public int gender;

        /// <summary>Where each level band ends.</summary>
        public int[] maxLevel = [];

        /// <summary>At the start of each band; the Plus lists hold what a level adds.</summary>
        public float[] attack = [];
        public float[] attackPlus = [];
        public float[] health = [];
        public float[] healthPlus = [];
        public float[] defence = [];
        public float[] defencePlus = [];

        /// <summary>Seconds between two attacks.</summary>
        public float agility;
        public float range;
        public float speed;
        public float criticalHit;
        public float criticalChance;
        public float knockback;
        public float regKnockback;
        public float reduceCool;
        public float evasion;
    }
}

/// <summary>Level caps and experience of each rarity, by band: four grades, then the overpower steps of the fifth.</summary>
public sealed class PromotionInfo : StaticTable<PromotionInfo.Param>
{
    public sealed class Param
    {
        /// <summary>Rarity, from 0.</summary>
        public int worth;

        /// <summary>Experience that one level costs.</summary>
        public int[] getExp = [];

        /// <summary>Experience gathered at the end of the band.</summary>
        public int[] maxExp = [];
        public int[] maxLevel = [];
    }
}

/// <summary>What a promotion costs, by the grade it starts from.</summary>
public sealed class GradeUpMaterial : StaticTable<GradeUpMaterial.Param>
{
    public sealed class Param
    {
        /// <summary>Rarity, from 0.</summary>
        public int worth;

        /// <summary>Stones of the hero's element.</summary>
        public int[] mcount = [];

        /// <summary>Gold.</summary>
        public int[] cost = [];
    }
}

/// <summary>Overpower steps: a sheet for each step.</summary>
public sealed class OverpowerData : StaticTable<OverpowerData.Param>
{
    public sealed class Param
    {
        [RowOf<CharacterData>]
        public int heroId;

        /// <summary>Heroes that the step consumes, with the level and grade that each must have.</summary>
        [RowOf<CharacterData>]
        public int[] matId = [];

        public int[] level = [];
        public int[] grade = [];

        /// <summary>Stones of the hero's element.</summary>
        public int cost;

        /// <summary>The whole factor: 1.1 adds a tenth.</summary>
        public float attack;
        public int attackPlus;
        public float health;
        public int healthPlus;
        public float defence;
        public float defencePlus;
        public int maxlevel;
    }
}

/// <summary>What a decomposed hero leaves: a sheet for each rarity.</summary>
public sealed class DecompositionData : StaticTable<DecompositionData.Param>
{
    public sealed class Param
    {
        public int garde;

        /// <summary>Item ids, ended by 0. 106 stands for the stone of the hero's own element.</summary>
        [RowOf<ItemData>]
        public int[] Item = [];

        public int[] count = [];
    }
}

/// <summary>The gauge that makes a better hero sure; the row's position is the rarity.</summary>
public sealed class HeroCompositionData : StaticTable<HeroCompositionData.Param>
{
    public sealed class Param
    {
        public int worth;
        public int count;
        public int mileage;
        public int maxmileage;
    }
}

/// <summary>The old friends of each hero.</summary>
public sealed class relationData : StaticTable<relationData.Param>
{
    public sealed class Param
    {
        [RowOf<CharacterData>]
        public int heroId;

        public int count;

        /// <summary>Hero ids in the order attack, health, agility, defence; 0 leaves the place empty.</summary>
        [RowOf<CharacterData>]
        public int[] relationId = [];
    }
}

/// <summary>What an old friend gives: a sheet for each rarity of the friend.</summary>
public sealed class relationAbilityData : StaticTable<relationAbilityData.Param>
{
    public sealed class Param
    {
        /// <summary>Place among the friends, from 1.</summary>
        public int relationId;

        [TextKey]
        public string relationName = "";

        /// <summary>By the friend's level band.</summary>
        public float[] grade = [];
    }
}

/// <summary>The books of all heroes (sheet 0) and all equipment (sheet 1).</summary>
public sealed class CollectionBookData : StaticTable<CollectionBookData.Param>
{
    public sealed class Param
    {
        public int id;

        [TextKey]
        public string name = "";

        /// <summary>Rarity, from 0.</summary>
        public int worth;

        [RowOf<ItemData>]
        public int rewardtype;

        public int rewardcount;

        [TextKey]
        public string explain = "";
    }
}
