using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A gift in a letter.</summary>
public sealed class Tov_Popup_NoticeItem : Component
{
    public Text itemName, itemCount;
    public Node itemPos;

    /// <summary>The gift was taken.</summary>
    public Node getMark;

    [State]
    public Node? itemObject;

    [State]
    public int type, count;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public void SetItem(int itemType, int count, bool isGet)
    {
        type = itemType;
        this.count = count;
        itemName.Value = ItemIcon.Name(itemType);
        itemCount.Value = Tov_Language.STR("value_menu_count", count.ToString("N0", CultureInfo.InvariantCulture));
        itemObject ??= ItemIcon.Put(itemType, itemPos);
        getMark.SetActive(isGet);
    }

    /// <summary>Takes over the player's new total.</summary>
    public void GetItem(int itemType, int itemCount)
    {
        getMark.SetActive(true);
        Tov_MainUI? main = Tov_MainUI.InstanceOrNone;
        switch ((Tov_Property)itemType)
        {
            case Tov_Property.GoldCoin:
                Player.gold = itemCount;
                main?.SetGold();
                break;
            case Tov_Property.Gem:
                Player.cash = itemCount;
                main?.SetGem();
                break;
            case Tov_Property.Ticket:
                Player.ticket = itemCount;
                main?.SetTicket();
                break;
            case Tov_Property.Heart:
                Player.heart = itemCount;
                break;
            case >= Tov_Property.Upgrade_1 and <= Tov_Property.Promotion_5:
                Player.itemInven.SetItemCount(itemType, itemCount);
                break;
        }
    }

    /// <summary>Adds what is listed.</summary>
    public void GetItem() => GetItem(type, count + (Tov_Property)type switch
    {
        Tov_Property.GoldCoin => Player.gold,
        Tov_Property.Gem => Player.cash,
        Tov_Property.Ticket => Player.ticket,
        Tov_Property.Heart => Player.heart,
        _ => Player.itemInven.GetItem(type)?.count ?? 0,
    });
}
