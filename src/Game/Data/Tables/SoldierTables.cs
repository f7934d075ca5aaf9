namespace Hollin.TovRPG;

/// <summary>Soldiers by level: a sheet for each kind (sword, spear, archer, healer, drum, flag); the row's position is the level.</summary>
public sealed class SoldierUpData : StaticTable<SoldierUpData.Param>
{
    public sealed class Param
    {
        public int level;

        /// <summary>Places from 1 that the values fill; 0 skips one.</summary>
        public int[] option = [];

        /// <summary>Attack and health on top of the template's, then the unit's id.</summary>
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
