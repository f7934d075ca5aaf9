namespace Hollin.TovRPG;

/// <summary>The airship's lanterns, a sheet for each element. Levels raise attack and health in turn.</summary>
public sealed class FlyShipSkillData : StaticTable<FlyShipSkillData.Param>
{
    public sealed class Param
    {
        public int level;

        [TextKey]
        public string name = "";

        /// <summary>What the level raises: 1 is attack, anything else health.</summary>
        public int option;
        public float value;

        /// <summary>The sum of what this level and all lower ones with the same option give.</summary>
        public float totalValue;

        /// <summary>The airship points that the level costs. A level that costs 0 gives nothing.</summary>
        public int point;
    }
}

public sealed class FlyshipReset : StaticTable<FlyshipReset.Param>
{
    public sealed class Param
    {
        /// <summary>The number of earlier resets.</summary>
        public int count;
        public int type;

        /// <summary>The price in gems.</summary>
        public int value;
    }
}
