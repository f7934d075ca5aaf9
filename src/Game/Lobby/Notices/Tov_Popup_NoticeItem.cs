using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows a gift in a letter.</summary>
public sealed class Tov_Popup_NoticeItem : Component
{
    public Text itemName, itemCount;
    public Node itemPos;

    /// <summary>The mark that shows when the gift has been taken.</summary>
    public Node getMark;

    /// <summary>The gift's picture. Reserved: nothing reads it.</summary>
    [State]
    public Node? itemObject;

    /// <summary>The item, a <see cref="Tov_Property"/>, and how many of it there are.</summary>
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

    /// <summary>Shows the gift as taken, and takes over the player's new total of an item.</summary>
    /// <param name="itemType">The item, as the server's answer names it.</param>
    /// <param name="itemCount">The new total. How many lay in the letter is <see cref="count"/>.</param>
    public void GetItem(int itemType, int itemCount)
    {
        getMark.SetActive(true);
        Player.SetAmount((Tov_Property)itemType, itemCount);
        Flourish.ToPurse(itemPos, (Tov_Property)type, count);
    }

    /// <summary>Shows the gift as taken, and adds it to what the player has. Only <see cref="Tov_Popup_Notice.ReceiveItem()"/> calls it.</summary>
    public void GetItem() => GetItem(type, Player.Amount((Tov_Property)type) + count);
}
