using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A place of a formation.</summary>
public sealed class Tov_FomationPoint : Component
{
    /// <summary>Whether a hero of the squad stands here.</summary>
    public bool startHero;

    /// <summary>The kind of soldier, as the table of soldiers numbers them.</summary>
    public int soldierType;

    public Tov_SideLayer side = Tov_SideLayer.Player;

    /// <summary>For a hero the slot of the squad, 0 to 4. For a soldier the number among those of its type, counted from 0.</summary>
    public int orderNumber;

    /// <summary>The id of the hero who stands here in the first battle of a new player. Other formations take their heroes from the squad.</summary>
    public int unitId;

    // The hero's grade and level in the first battle, both counted from 0. In other battles the player's own hero brings them.
    public int grade;
    public int level;

    /// <summary>
    /// The part of the skill that is charged at the beginning, from 0 to 1. <see cref="Squad.Charge"/> uses it for a hero whose slot in the squad names no
    /// other.
    /// </summary>
    public float skillCool;

    public float scale = 1;

    /// <summary>The factors on the numbers of a hero of the player's side. Enemies don't get them.</summary>
    public Tov_UnitStatus status = Tov_UnitStatus.SetOne();
}
