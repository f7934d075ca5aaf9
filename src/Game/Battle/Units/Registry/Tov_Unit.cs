using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What a unit's template says about it.</summary>
public sealed class Tov_Unit : Component
{
    /// <summary>Also the name of the template.</summary>
    public int id;

    public string unitName = "떡쇠";
    public Tov_UnitType unitType;
    public Tov_Class unitClass;
    public Tov_Nation nation;
    public Tov_UnitStatus status = new();

    /// <summary>By grade.</summary>
    public Tov_UnitUpgradeStatus[] upgradeStatus = [];

    public int worth;
    public Tov_Gender gender;

    /// <summary>World units from the feet to the top.</summary>
    public float height;
}
