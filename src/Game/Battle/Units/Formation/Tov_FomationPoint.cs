using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A place of a formation.</summary>
public sealed class Tov_FomationPoint : Component
{
    /// <summary>A hero of the squad stands here.</summary>
    public bool startHero;

    public int soldierType;
    public Tov_SideLayer side = Tov_SideLayer.Player;

    /// <summary>For a hero the slot of the squad, 0 to 4. For a soldier the number among those of its type, from 0.</summary>
    public int orderNumber;

    public int unitId;
    public int grade;
    public int level;

    /// <summary>Part of the skill's charge at the beginning, when the slot says none.</summary>
    public float skillCool;

    public float scale = 1;

    /// <summary>Factors on the hero's numbers.</summary>
    public Tov_UnitStatus status = Tov_UnitStatus.SetOne();
}
