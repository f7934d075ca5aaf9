using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The properties of a unit that its template tells.</summary>
public sealed class Tov_Unit : Component
{
    /// <summary>The unit's id, which is also the name of its template.</summary>
    public int id;

    public string unitName = "떡쇠";
    public Tov_UnitType unitType;
    public Tov_Class unitClass;
    public Tov_Nation nation;
    public Tov_UnitStatus status = new();

    /// <summary>The unit's numbers by grade.</summary>
    public Tov_UnitUpgradeStatus[] upgradeStatus = [];

    public int worth;
    public Tov_Gender gender;

    /// <summary>The height from the feet to the top, in world units.</summary>
    public float height;
}
