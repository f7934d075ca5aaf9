namespace Hollin.TovRPG;

/// <summary>The airship's lanterns: a sheet for each element, a row for each level. Levels raise attack and health in turn.</summary>
public sealed class FlyShipSkillData : StaticTable<FlyShipSkillData.Param>
{
    public sealed class Param
    {
        public int level;

        [TextKey]
        public string name = "";

        /// <summary>What the level raises: 1 is attack, anything else health.</summary>
        public int option;

        /// <summary>The part of the attack or the health that this level adds: 0.01 adds a hundredth.</summary>
        public float value;

        /// <summary>The part that all levels up to this one add to the attack or to the health, whichever this one raises.</summary>
        public float totalValue;

        /// <summary>Airship points that the level costs. A level with 0 gives no bonus.</summary>
        public int point;

        public bool RaisesAttack => option == 1;
    }
}

/// <summary>Prices for putting all lanterns back to level 1.</summary>
public sealed class FlyshipReset : StaticTable<FlyshipReset.Param>
{
    public sealed class Param
    {
        /// <summary>How often the player has done it before.</summary>
        public int count;

        /// <summary>Nothing reads it: the price is always in gems.</summary>
        public int type;

        /// <summary>The price in gems.</summary>
        public int value;
    }
}
