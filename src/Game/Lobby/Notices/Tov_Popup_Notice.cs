using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A letter, opened, with its gifts.</summary>
public sealed class Tov_Popup_Notice : Tov_Popup
{
    public Text title, date, message;

    /// <summary>The first gift; the others are copies of it.</summary>
    public Tov_Popup_NoticeItem itemObject;

    [State]
    public Tov_PostMail postMail = new();

    /// <summary>The letter's place in its box.</summary>
    [State]
    public int index;

    /// <summary>The gifts after the first one.</summary>
    [State]
    public List<Tov_Popup_NoticeItem> items = [];

    [State]
    public bool receivedItem;

    public override void SetPopup()
    {
        title.Value = postMail.mailTitle;
        date.Value = postMail.sendTime.ToString("yy.MM.dd", CultureInfo.InvariantCulture);
        message.Value = postMail.message;
        itemObject.Node.SetActive(postMail.itemData.Length > 0);

        // Copies come before pictures, or all would show the first one's.
        items = [.. postMail.itemData.Skip(1).Select(_ => Stage.Copy(itemObject.Node, itemObject.Node.Parent).Get<Tov_Popup_NoticeItem>()!)];
        foreach ((Tov_Popup_NoticeItem row, Tov_InvenItemData item) in Rows.Zip(postMail.itemData))
        {
            row.SetItem((int)item.itemId, item.count, postMail.received);
        }

        ShowButtons(postMail.received);
    }

    /// <summary>The server gave the gifts and tells the new totals.</summary>
    public void ReceiveItem(Tov_NetMailReceive.ItemData item) => Receive(
    [
        (item.item_key_01, item.item_count_01), (item.item_key_02, item.item_count_02), (item.item_key_03, item.item_count_03),
        (item.item_key_04, item.item_count_04), (item.item_key_05, item.item_count_05),
    ]);

    /// <summary>The server gave the gifts as they are listed.</summary>
    public void ReceiveItem() => Receive(null);

    public void OnClose() => Close();

    /// <summary>OK takes the gifts, and the letter stays open to show them.</summary>
    protected override void PressOk() => actionOk?.Invoke();

    private IEnumerable<Tov_Popup_NoticeItem> Rows => items.Prepend(itemObject);

    private void Receive((int Item, int Total)[]? totals)
    {
        if (receivedItem)
        {
            return;
        }

        receivedItem = true;
        foreach ((int i, Tov_Popup_NoticeItem row) in Rows.Take(totals?.Length ?? int.MaxValue).Index())
        {
            if (totals == null)
            {
                row.GetItem();
            }
            else
            {
                row.GetItem(totals[i].Item, totals[i].Total);
            }
        }

        ShowButtons(received: true);
    }

    private void ShowButtons(bool received)
    {
        btnOk?.Node.SetActive(!received);
        btnCancel?.Node.SetActive(received);
    }
}
