using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The properties of a unit that its template tells.</summary>
public sealed class Tov_Unit : Component
{
    /// <summary>The unit's id, which is also the name of its template.</summary>
    public int id;

    /// <summary>The unit's name. Until the template sets one, it is a common Korean name. Reserved: nothing shows it, since screens use the tables.</summary>
    public string unitName = "떡쇠";

    public Tov_UnitType unitType;
    public Tov_Class unitClass;

    /// <summary>The unit's element.</summary>
    public Tov_Nation nation;

    /// <summary>The numbers with which every unit of this kind begins.</summary>
    public Tov_UnitStatus status = new();

    /// <summary>
    /// The unit's numbers at each grade. Only recruits and the heroes of a new player's first battle take theirs from here. The tables say how strong
    /// all others are.
    /// </summary>
    public Tov_UnitUpgradeStatus[] upgradeStatus = [];

    /// <summary>The rarity. Reserved: nothing uses it.</summary>
    public int worth;

    public Tov_Gender gender;

    /// <summary>The height from the feet to the top, in world units. The scale that makes a boss larger comes on top of it.</summary>
    public float height;
}
