using Stagecraft;

namespace Hollin.TovRPG;

// This folder holds parts of a larger tower, with a shop and seasons. No screen of the game opens them. They are kept because templates, texts
// and tables for them are there too. The gallery shows them on its DormantTowerPages.

/// <summary>Asks whether an item is to be thrown away. The opener fills in the item.</summary>
public sealed class Tov_Popup_TopItemDelete : Tov_Popup
{
    public Picture itemIcon;
    public Text itemCount, itemName;

    [State]
    public int slotNum;
}

/// <summary>Explains the tower.</summary>
public sealed class Tov_Popup_TowerInfo : Tov_Popup;

/// <summary>Says on which floor the tower's shop opens.</summary>
public sealed class Tov_Popup_TopShopOpen : Tov_Popup
{
    public Text openFloor;

    [State]
    public int floor;

    public override void SetPopup() => openFloor.Value = Tov_Language.STR("value_Tower_shop_open", Format.Number(floor));
}

/// <summary>Would show the end of a tower's season. The towers have none, so all that it can do is to close.</summary>
public sealed class Tov_TopSeasonEndEffect : Component
{
    public void Closed()
    {
        Stage.Preferences.Set(PreferenceKey.TowerShop, 0);
        Node.Destroy();
    }
}

public static partial class PreferenceKey
{
    /// <summary>The end of a season sets it back, but nothing reads it.</summary>
    public const string TowerShop = "tower_shop";
}
