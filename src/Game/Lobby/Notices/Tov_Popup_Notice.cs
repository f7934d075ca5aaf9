using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A letter, opened, with its gifts.</summary>
public sealed class Tov_Popup_Notice : Tov_Popup
{
    /// <summary>What the letter's head, its gifts and its button take of the paper, and the least that is left for its words.</summary>
    private const float Frame = 342, LeastWords = 60, MostWords = 300;

    public Text title, date, message;

    /// <summary>Is as high as the letter needs.</summary>
    public Node paper;

    /// <summary>The gifts.</summary>
    public CellList items;

    /// <summary>Takes the gifts' place in a letter that has none.</summary>
    public Node seal;

    [State]
    public Tov_PostMail postMail = new();

    /// <summary>The letter's place in its box.</summary>
    [State]
    public int index;

    [State]
    public bool receivedItem;

    public Node itemObject => items.Model;

    public override void SetPopup()
    {
        title.Value = postMail.mailTitle;
        date.Value = postMail.sendTime.ToString("yy.MM.dd", CultureInfo.InvariantCulture);
        message.Value = postMail.message;
        items.Show(postMail.itemData, (Tov_Popup_NoticeItem cell, Tov_InvenItemData gift) => cell.SetItem((int)gift.itemId, gift.count, postMail.received));
        items.Node.Parent!.SetActive(items.Count > 0);
        seal.SetActive(items.Count == 0);
        ShowButtons(postMail.received);
        Place place = paper.UsePlace();
        float words = message.PreferredSize(message.Node.Place!.ActualSize.X).Y;
        place.Size = place.Size with { Y = MathF.Round(Frame + Math.Clamp(words, LeastWords, MostWords)) };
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

    private void Receive((int Item, int Total)[]? totals)
    {
        if (receivedItem)
        {
            return;
        }

        receivedItem = true;
        foreach ((int i, Tov_Popup_NoticeItem row) in items.Cells<Tov_Popup_NoticeItem>().Take(totals?.Length ?? int.MaxValue).Index())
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
