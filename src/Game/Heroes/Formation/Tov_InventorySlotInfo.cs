namespace Hollin.TovRPG;

/// <summary>An entry of a squad screen's hero list.</summary>
public sealed class Tov_InventorySlotInfo(Tov_InvenHeroData hero)
{
    /// <summary>The icon that last showed the entry, or none while the list has not made its cell. No screen reads it.</summary>
    public Tov_HeroIcon_F? heroIcon;

    /// <summary>Whether this very hero stands in the squad. In the list for an expedition it also means that the hero belongs to another expedition.</summary>
    public bool isEquip;

    /// <summary>Whether the hero belongs to another expedition than the one that is being prepared.</summary>
    public bool isElsewhere;

    /// <summary>Whether another copy of the hero stands in the squad.</summary>
    public bool isDuplicate;

    /// <summary>Whether this very hero stands in the squad that is being edited.</summary>
    public bool IsMember => isEquip && !isElsewhere;

    public Tov_InvenHeroData Hero => hero;
}
