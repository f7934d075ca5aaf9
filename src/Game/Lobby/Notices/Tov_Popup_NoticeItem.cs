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
        itemCount.Value = Format.Count(count);
        itemObject = ItemIcon.Put(itemType, itemPos);
        getMark.SetActive(isGet);
    }

    /// <summary>Takes over the player's new total.</summary>
    public void GetItem(int itemType, int itemCount)
    {
        getMark.SetActive(true);
        Player.SetAmount((Tov_Property)itemType, itemCount);
        Flourish.ToPurse(itemPos, (Tov_Property)type, count);
    }

    /// <summary>Adds what is listed.</summary>
    public void GetItem() => GetItem(type, Player.Amount((Tov_Property)type) + count);
}
