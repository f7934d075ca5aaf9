namespace Hollin.TovRPG;

/// <summary>What a squad screen's hero list knows of one cell.</summary>
public sealed class Tov_InventorySlotInfo
{
    public required Tov_HeroIcon_F heroIcon;

    /// <summary>This very hero stands in the squad.</summary>
    public bool isEquip;

    /// <summary>Another copy of the hero stands there.</summary>
    public bool isDuplicate;

    public bool isLock;

    /// <summary>Takes both marks away, or shows that one of them is set.</summary>
    internal void Mark(bool equip, bool duplicate)
    {
        isEquip = equip;
        isDuplicate = duplicate;
        if (equip || duplicate)
        {
            heroIcon.SetEnableIcon();
        }
        else
        {
            heroIcon.SetDisableIcon();
        }
    }
}
