using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One slot of a squad.</summary>
[Record]
public sealed class Tov_HeroSlotInfo
{
    /// <summary>0 for an empty slot.</summary>
    public int heroId;

    /// <summary>The key of the hero's copy; -1 before there was one, and 0 after it has left.</summary>
    public int invenKey = -1;

    /// <summary>How much of the skill is charged at the start. Nothing in the game sets it, and at 0 the formation decides.</summary>
    public float coolDown;

    /// <summary>Whether the slot takes no hero. It counts only in modes with a single squad, and no slot of the game is locked.</summary>
    public bool isLock;
}
