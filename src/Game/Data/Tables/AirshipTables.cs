namespace Hollin.TovRPG;

/// <summary>The airship's lanterns, a sheet for each element. Levels raise attack and health in turn.</summary>
public sealed class FlyShipSkillData : StaticTable<FlyShipSkillData.Param>
{
    public sealed class Param
    {
        public int level;

        [TextKey]
        public string name = "";

        /// <summary>1 attack, else health.</summary>
        public int option;
        public float value;

        /// <summary>What all levels up to this one give to their statistic.</summary>
        public float totalValue;

        /// <summary>Airship points that the level costs; 0 gives nothing.</summary>
        public int point;
    }
}

public sealed class FlyshipReset : StaticTable<FlyshipReset.Param>
{
    public sealed class Param
    {
        /// <summary>How often it was done before.</summary>
        public int count;
        public int type;

        /// <summary>Gems.</summary>
        public int value;
    }
}
