namespace Hollin.TovRPG;

/// <summary>
/// Heroes and bosses. Levels are divided into bands, and the lists have an entry for each. All heroes have the same bands, which the first row's
/// <see cref="Param.maxLevel"/> sets.
/// </summary>
public sealed class CharacterData : StaticTable<CharacterData.Param>
{
    public sealed class Param
    {
        /// <summary>The hero's id, which is also the name of the unit's template.</summary>
        public int Id;

        /// <summary>Nothing reads it: players see the text of <see cref="name"/>.</summary>
        public string name_text = "";

        [TextKey]
        public string name = "";

        /// <summary>The rarity, counted from 1.</summary>
        public int worth;

        /// <summary>Nothing reads it.</summary>
        public int kind;

        /// <summary>The element: 1 fire, 2 light, 3 water, 4 dark.</summary>
        public int nation;

        /// <summary>0 for a man, 1 for a woman.</summary>
        public int gender;

        /// <summary>The last level of each band, from 1.</summary>
        public int[] maxLevel = [];

        /// <summary>Attack at the start of each band.</summary>
        public float[] attack = [];

        /// <summary>What each further level of the band adds to the attack. Health and defence grow in the same way.</summary>
        public float[] attackPlus = [];
        public float[] health = [];
        public float[] healthPlus = [];

        /// <summary>The part of each hit that the hero doesn't feel, from 0 to 1.</summary>
        public float[] defence = [];
        public float[] defencePlus = [];

        /// <inheritdoc cref="Tov_UnitStatus.agility"/>
        public float agility;

        /// <summary>Reach in world units.</summary>
        public float range;

        /// <summary>World units that the hero walks in a second.</summary>
        public float speed;

        /// <summary>The factor of a critical hit. Battles take it from the unit's template, where it is the same.</summary>
        public float criticalHit;

        /// <summary>The chance of a critical hit, from 0 to 1.</summary>
        public float criticalChance;

        /// <summary>How hard the hero pushes back whoever is hit.</summary>
        public float knockback;

        /// <summary>Resistance to being pushed back.</summary>
        public float regKnockback;

        /// <summary>Nothing reads it.</summary>
        public float reduceCool;

        /// <summary>The chance to avoid a hit, from 0 to 1.</summary>
        public float evasion;

        /// <summary>
        /// How much a squad gains by this hero in its first slot: 1 if such squads win clearly more duels than others of their power, -1 if they win fewer, and
        /// otherwise 0.
        /// </summary>
        public int lead;

        /// <summary>How well the hero does in duels for its power, which leaves out skills and speed: 1 is as well as most. Only heroes have it.</summary>
        public float duel;

        /// <summary>The rarity, counted from 0 as outside this table.</summary>
        public int Rarity => worth - 1;

        /// <summary>The element, counted from 0 as outside this table.</summary>
        public int Element => nation - 1;
    }
}

/// <summary>
/// Level caps and experience of each rarity. The lists have an entry for each band of levels: one for each of a hero's five grades, and then one for each
/// step of overpower.
/// </summary>
public sealed class PromotionInfo : StaticTable<PromotionInfo.Param>
{
    public sealed class Param
    {
        /// <summary>The rarity, counted from 0.</summary>
        public int worth;

        /// <summary>The experience that one level costs.</summary>
        public int[] getExp = [];

        /// <summary>All experience since level 1 at the end of the band.</summary>
        public int[] maxExp = [];

        /// <summary>The band's last level, from 1.</summary>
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

        /// <summary>
        /// Heroes that the step uses up. Only the dormant <see cref="Tov_Popup_OverpowerGuide"/> reads them, <see cref="level"/> and <see cref="grade"/>.
        /// A step takes any free copy of the hero that has as many steps.
        /// </summary>
        [RowOf<CharacterData>]
        public int[] matId = [];

        /// <summary>The level that each of them must have.</summary>
        public int[] level = [];

        /// <summary>The grade that each of them must have, from 0.</summary>
        public int[] grade = [];

        /// <summary>The price in stones of the hero's element.</summary>
        public int cost;

        /// <summary>The factor on the hero's attack after this step: 1.1 adds a tenth.</summary>
        public float attack;

        /// <summary>
        /// A gain for each level. Only <see cref="Tov_IntroFormaiton"/> reads it and <see cref="healthPlus"/>, and the heroes there have taken no step. Nothing
        /// reads the two for defence.
        /// </summary>
        public int attackPlus;

        /// <summary>The factor on the hero's health.</summary>
        public float health;
        public int healthPlus;
        public float defence;
        public float defencePlus;

        /// <summary>The last level that the step allows, from 1. The game reads it from <see cref="PromotionInfo"/> instead.</summary>
        public int maxlevel;
    }
}

/// <summary>What a hero leaves who retires: a sheet for each rarity.</summary>
public sealed class DecompositionData : StaticTable<DecompositionData.Param>
{
    public sealed class Param
    {
        /// <summary>The hero's grade, from 0.</summary>
        public int garde;

        /// <summary>The items, ended by a 0. Here 106 stands for the stone of the hero's own element.</summary>
        [RowOf<ItemData>]
        public int[] Item = [];

        public int[] count = [];
    }
}

/// <summary>The gauge that makes a better hero sure when heroes are combined; the row's position is the rarity.</summary>
public sealed class HeroCompositionData : StaticTable<HeroCompositionData.Param>
{
    public sealed class Param
    {
        /// <summary>The rarity, like the row's position.</summary>
        public int worth;

        /// <summary>How many heroes are combined. Nothing reads it, as it is always five.</summary>
        public int count;

        /// <summary>The amount by which each time fills the gauge. Nothing reads it, as it is always 1.</summary>
        public int mileage;

        /// <summary>The number at which the gauge is full.</summary>
        public int maxmileage;
    }
}

/// <summary>The old friends of each hero, who make the hero stronger when the player has them too.</summary>
public sealed class relationData : StaticTable<relationData.Param>
{
    public sealed class Param
    {
        [RowOf<CharacterData>]
        public int heroId;

        /// <summary>The number of friends. No part of the game reads it.</summary>
        public int count;

        /// <summary>The friends for attack, health, agility and defence, in this order; 0 where there is none.</summary>
        [RowOf<CharacterData>]
        public int[] relationId = [];
    }
}

/// <summary>What an old friend gives: a sheet for each rarity of the friend, except that the two best ones share the last sheet.</summary>
public sealed class relationAbilityData : StaticTable<relationAbilityData.Param>
{
    public sealed class Param
    {
        /// <summary>The friend's place in <see cref="relationData.Param.relationId"/>, counted from 1.</summary>
        public int relationId;

        [TextKey]
        public string relationName = "";

        /// <summary>The part that the friend adds, by the friend's level band.</summary>
        public float[] grade = [];
    }
}

/// <summary>The books of all heroes (sheet 0) and all equipment (sheet 1).</summary>
public sealed class CollectionBookData : StaticTable<CollectionBookData.Param>
{
    public const int Heroes = 0, Equipment = 1;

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
