using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows what came out of a pouch.</summary>
public sealed class Tov_Popup_RandomBoxResult : Tov_Popup
{
    public Text title, info;
    public CellList rewardItems;

    /// <summary>The pouch that was opened.</summary>
    [State]
    public Tov_Property boxType;

    /// <summary>The items with the amounts gained. A pouch of materials holds several kinds.</summary>
    [State]
    public UserItemData[] found = [];

    public override void SetPopup()
    {
        title.Value = Tov_Language.STR("value_popup_openbox", ItemIcon.Name((int)boxType));
        rewardItems.Show(found, static (Tov_Popup_RewardItem cell, UserItemData row) => cell.SetItem(row.item_key, row.item_count));
        string goods = string.Join(", ", found.Select(static row => $"{ItemIcon.Name(row.item_key)} {Format.Count(row.item_count)}"));
        info.Value = Tov_Language.STR("value_popup_getItem", $"<color={Ink.Gain}>{goods}</color>");
    }
}

/// <summary>One kind of item that came out of a pouch.</summary>
public sealed class Tov_Popup_RewardItem : Component
{
    public Picture itemIcon;
    public Text itemCount;

    public void SetItem(int id, int count)
    {
        itemIcon.Sprite = ItemIcon.Sprite((Tov_Property)id);
        itemCount.Value = Format.Gain(count);
    }
}
