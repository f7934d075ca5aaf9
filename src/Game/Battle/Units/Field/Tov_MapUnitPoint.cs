using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A unit that a map brings.</summary>
public sealed class Tov_MapUnitPoint : Component
{
    public enum MapUnitType
    {
        Hero = 0,
        Sword = 1,
        Spear = 2,
        archer = 3,
        Healer = 4,
        Drum = 5,
        Flag = 6,
    }

    public bool LoadInfo;
    public Tov_SideLayer side = Tov_SideLayer.Enemy;

    /// <summary>Name of the template; 0 for none.</summary>
    public int unitId;

    public MapUnitType unitType;
    public int grade;
    public int overPower;

    /// <summary>The level is drawn from this one on.</summary>
    public int minLevel;

    /// <summary>The first level that doesn't come.</summary>
    public int maxLevel;

    public bool applyScale;
    public bool boss;
    public float bossScale = 1;
    public Tov_AntiCondition[] antiConditions = [];
    public float[] antiConditionValue = [];

    /// <summary>Factors on the unit's numbers.</summary>
    public Tov_UnitStatus settingStatus = Tov_UnitStatus.SetOne();

    /// <summary>The template of the unit that came last.</summary>
    [State]
    public Node? unitObject;
}
