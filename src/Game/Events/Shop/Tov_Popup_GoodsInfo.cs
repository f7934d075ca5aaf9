/*
 * Turns the goods in shopData into lines of text and picture, and fills the popup's fixed slots
 * with them. SetPopup reads everything from shopData, so that has to be set before it runs.
 */
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lists what event goods hold, and asks whether to buy them.</summary>
public sealed class Tov_Popup_GoodsInfo : Tov_Popup
{
    public Text goodsTitle, itemCount;
    public PriceButton price;

    /// <summary>A line for each item, with its picture.</summary>
    public Text[] goodsItem = [];

    /// <summary>
    /// Runs parallel to goodsItem: the same index serves both, so this needs at least as many
    /// entries.
    /// </summary>
    public Picture[] goodsIcon = [];
    public Sprite passIcon;

    [State]
    public EventShopItem.Param shopData = new();

    /// <summary>
    /// A pass becomes a single line with its own text and passIcon, and its contents aren't listed.
    /// Other goods get a line for each entry of their contents.
    /// </summary>
    public override void SetPopup()
    {
        (string Text, Sprite? Icon)[] lines = shopData.id switch
        {
            EventShopItem.AttendancePass => [(Tov_Language.STR("value_event_shop_pass"), passIcon)],
            EventShopItem.LevelPass => [(Tov_Language.STR("value_event_shop_pass_level"), passIcon)],
            _ => [.. shopData.Contents().Select(static entry => Line(entry.Item, entry.Count))],
        };
        goodsTitle.Value = Tov_Language.STR_Data(shopData.name);
        itemCount.Value = Tov_Language.STR("value_Shop_purchase_itemInfo", Format.Number(lines.Length));
        price.ShowStorePrice(Tov_PurchaseManager.Instance.GetPrice(shopData.pid.FirstOrDefault() ?? ""));
        // Goes over the slots and not the lines, so that unused ones are hidden and emptied. With
        // 2 lines and 5 slots, slots 2 to 4 go.
        for (int i = 0; i < goodsItem.Length; i++)
        {
            bool isNeeded = i < lines.Length;
            goodsItem[i].Node.Parent!.SetActive(isNeeded);
            goodsItem[i].Value = isNeeded ? lines[i].Text : "";
            goodsIcon[i].Sprite = isNeeded ? lines[i].Icon : null;
        }
    }

    private static (string Text, Sprite? Icon) Line(Tov_Property item, int count) =>
        (ItemIcon.Counted((int)item, count), ItemIcon.Sprite(item));
}
