namespace Hollin.TovRPG;

/// <summary>
/// Soldiers by level: a sheet for each kind (sword, spear, archer, healer, drum, flag). Behind these there may be sheets for single soldiers who grow in their
/// own way, but there are none at present. The row's position is the level, which counts from 1; a row for level 0 repeats the first one.
/// </summary>
public sealed class SoldierUpData : StaticTable<SoldierUpData.Param>
{
    public sealed class Param
    {
        public int level;

        /// <summary>Three numbers: what is added to the attack and to the health of the soldier's template, and the id of the soldier's unit.</summary>
        public int[] value = [];

        /// <summary>
        /// For each number of <see cref="value"/>, at which place <see cref="Tov_UserSoldierData.optionValue"/> keeps it. Places count from 1, and a 0 leaves the
        /// number out.
        /// </summary>
        public int[] option = [];

        // Columns that nothing reads.
        public int cost;
        public int ulevel;

        /// <summary>The unit that such a soldier is, or null if the row doesn't name one.</summary>
        public int? UnitId => value.Length > 2 ? value[2] : null;
    }
}

/// <summary>What a new soldier would cost, by level, with an entry for each kind of soldier. No battle lets the player make soldiers.</summary>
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
