namespace Hollin.TovRPG;

/// <summary>
/// Soldiers by level: a sheet for each kind (sword, spear, archer, healer, drum, flag), then sheets for single soldiers who grow in their own way. The
/// row's position is the level.
/// </summary>
public sealed class SoldierUpData : StaticTable<SoldierUpData.Param>
{
    public sealed class Param
    {
        public int level;

        /// <summary>
        /// The place that each entry of <see cref="value"/> takes in <see cref="Tov_UserSoldierData.optionValue"/>, counted from 1, or 0 for none.
        /// </summary>
        public int[] option = [];

        /// <summary>What the soldier gets beside its template's numbers: attack, then health. The third entry is the unit's id.</summary>
        public int[] value = [];

        // Nothing reads these two.
        public int cost;
        public int ulevel;

        /// <summary>The unit that such a soldier is, or null if the row doesn't name one.</summary>
        public int? UnitId => value.Length > 2 ? value[2] : null;
    }
}

/// <summary>What a new soldier would cost, by level, with an entry for each kind of soldier. No battle lets the player make soldiers at present.</summary>
public sealed class SoldierProductData : StaticTable<SoldierProductData.Param>
{
    public sealed class Param
    {
        public int level;

        public int[] cost = [];

        /// <summary>The seconds that a new soldier would take.</summary>
        public float[] time = [];
    }
}
