namespace Hollin.TovRPG;

/// <summary>Who stands on a battle map, with a row for each of its unit points. The table has no sheets.</summary>
public sealed class MapUnitPointData
{
    public List<Param> param = [];

    public sealed class Param
    {
        /// <summary>The number of the group to which the unit belongs, from 1. The waves of a stage are such groups.</summary>
        public int index;

        /// <summary>Names the unit's template; 0 leaves the point empty.</summary>
        public int unitId;

        /// <summary>
        /// A <see cref="Tov_MapUnitPoint.MapUnitType"/>, and no <see cref="Tov_UnitType"/>: 0 is a hero, and the others are soldiers: 1 sword, 2 spear, 3 archer,
        /// 4 healer, 5 drum, 6 flag.
        /// </summary>
        public int unitType;

        /// <summary>A hero's grade, from 0.</summary>
        public int grade;

        /// <summary>A hero's overpower steps. They have no effect.</summary>
        public int overpower;

        /// <summary>The least level that the unit may have, from 0 for heroes and from 1 for soldiers. <c>maxLevel</c> is one above the highest.</summary>
        public int minLevel;
        public int maxLevel;

        /// <summary>1 if <see cref="bossScale"/> counts although the unit is no boss.</summary>
        public int applyScale;

        /// <summary>1 for a boss.</summary>
        public int boss;

        /// <summary>The factor on the boss's size.</summary>
        public float bossScale;

        /// <summary>
        /// A factor on the unit's own attack. The columns up to <see cref="evasion"/> are such factors too, except <see cref="skillCool"/>.
        /// </summary>
        public float attack;
        public float health;
        public float defence;
        public float agility;

        /// <summary>
        /// How far a hero's skill is charged at the start of the battle, from 0 to below 1. A 1 means that it isn't charged at all, since a 1 changes nothing
        /// in the other columns either.
        /// </summary>
        public float skillCool;

        public float speed;
        public float knockBack;
        public float regKnockBack;
        public float critical;
        public float criticalChance;
        public float evasion;

        // These have no effect.
        public float reduceCool;
        public float addDamage;
        public float addSkillDamage;
        public float addElemnetDamage;
    }
}

/// <summary>The sea on which guilds fight their wars: a row for each y, in it a type of cell for each x.</summary>
public sealed class GuildWarMapData : StaticTable<GuildWarMapData.Param>
{
    /// <summary>Types of cells; 0 is open water. Every type from the first isle on is land with a picture of its own.</summary>
    public const int OurHarbour = 1, TheirHarbour = 2, FirstIsle = 3;

    public bool IsLand(int x, int y) => Rows()[y].axis[x] >= FirstIsle;

    /// <summary>Whether a ship can sail in a straight line from one cell to another without running aground.</summary>
    public bool IsClear(int fromX, int fromY, int toX, int toY)
    {
        int steps = Math.Max(Math.Abs(toX - fromX), Math.Abs(toY - fromY));
        int Along(int from, int to, int step) => from + (int)Math.Round((to - from) * step / (double)steps);
        return !Enumerable.Range(1, steps).Any(step => IsLand(Along(fromX, toX, step), Along(fromY, toY, step)));
    }

    public sealed class Param
    {
        public int[] axis = [];
    }
}
