namespace Hollin.TovRPG;

/// <summary>Soldiers by level: a sheet for each kind (sword, spear, archer, healer, drum, flag); the row's position is the level.</summary>
public sealed class SoldierUpData : StaticTable<SoldierUpData.Param>
{
    public sealed class Param
    {
        public int level;

        /// <summary>The place that each value takes among the troop's values, counted from 1; 0 leaves the value out.</summary>
        public int[] option = [];

        /// <summary>What the soldier gets beside its template's numbers: attack, then health. The third entry is the unit's id.</summary>
        public int[] value = [];
        public int cost;
        public int ulevel;
    }
}

/// <summary>Cost and time of a new soldier, by kind.</summary>
public sealed class SoldierProductData : StaticTable<SoldierProductData.Param>
{
    public sealed class Param
    {
        public int level;
        public int[] cost = [];
        public float[] time = [];
    }
}
