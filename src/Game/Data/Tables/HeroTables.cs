namespace Hollin.TovRPG;

/// <summary>Heroes and bosses. Lists by band have an entry for each level band; the first row's <c>maxLevel</c> sets the bands of all heroes.</summary>
public sealed class CharacterData : StaticTable<CharacterData.Param>
{
    public sealed class Param
    {
        /// <summary>The hero's id, which is also the name of the unit's template.</summary>
        public int Id;
        public string name_text = "";

        [TextKey]
        public string name = "";

        /// <summary>The rarity, counted from 1.</summary>
        public int worth;
        public int kind;

        /// <summary>The element: 1 fire, 2 light, 3 water, 4 dark.</summary>
        public int nation;

        /// <summary>0 for a man, 1 for a woman.</summary>
        public int gender;

        /// <summary>The last level of each band.</summary>
        public int[] maxLevel = [];

        /// <summary>
        /// The value at the start of each band, as in <c>health</c> and <c>defence</c>. The lists that end in Plus hold what each level adds.
        /// </summary>
        public float[] attack = [];
        public float[] attackPlus = [];
        public float[] health = [];
        public float[] healthPlus = [];
        public float[] defence = [];
        public float[] defencePlus = [];

        /// <summary>The seconds between two attacks.</summary>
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
        /// <summary>The rarity, counted from 0.</summary>
        public int worth;

        /// <summary>The experience that one level costs.</summary>
        public int[] getExp = [];

        /// <summary>All experience up to the end of the band.</summary>
        public int[] maxExp = [];
        public int[] maxLevel = [];
    }
}

/// <summary>What a promotion costs, by the grade it starts from.</summary>
public sealed class GradeUpMaterial : StaticTable<GradeUpMaterial.Param>
{
    public sealed class Param
    {
        /// <summary>The rarity, counted from 0.</summary>
        public int worth;

        /// <summary>The price in stones of the hero's element.</summary>
        public int[] mcount = [];

        /// <summary>The price in gold.</summary>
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

        /// <summary>The heroes that the step consumes. The next two lists tell the level and the grade that each must have.</summary>
        [RowOf<CharacterData>]
        public int[] matId = [];

        public int[] level = [];
        public int[] grade = [];

        /// <summary>The price in stones of the hero's element.</summary>
        public int cost;

        /// <summary>The factor on the hero's attack: 1.1 adds a tenth.</summary>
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

        /// <summary>The items, ended by a 0. Here 106 stands for the stone of the hero's own element.</summary>
        [RowOf<ItemData>]
        public int[] Item = [];

        public int[] count = [];
    }
}

/// <summary>The gauge that fills with each combination and, once full, makes a better hero sure. The row's position is the rarity.</summary>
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

        /// <summary>The old friends who raise attack, health, agility and defence, in this order; 0 for none.</summary>
        [RowOf<CharacterData>]
        public int[] relationId = [];
    }
}

/// <summary>What an old friend gives: a sheet for each rarity of the friend.</summary>
public sealed class relationAbilityData : StaticTable<relationAbilityData.Param>
{
    public sealed class Param
    {
        /// <summary>The friend's place in <see cref="relationData.Param.relationId"/>, counted from 1.</summary>
        public int relationId;

        [TextKey]
        public string relationName = "";

        /// <summary>What the friend gives, by the friend's level band.</summary>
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

        /// <summary>The rarity, counted from 0.</summary>
        public int worth;

        [RowOf<ItemData>]
        public int rewardtype;

        public int rewardcount;

        [TextKey]
        public string explain = "";
    }
}
