using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows a notice with its gifts. Other letters don't open: the player takes their gifts in the mailbox's list.</summary>
public sealed class Tov_Popup_Notice : Tov_Popup
{
    /// <summary>The height of the letter's head, its gifts and its button together.</summary>
    private const float FrameHeight = 342;

    /// <summary>The limits between which the height of the words lies.</summary>
    private const float LeastTextHeight = 60, MostTextHeight = 300;

    public Text title, date, message;

    /// <summary>The paper, which is as high as the letter needs.</summary>
    public Node paper;

    /// <summary>The gifts that come with the notice.</summary>
    public CellList items;

    /// <summary>The seal that takes the gifts' place in a letter without any.</summary>
    public Node seal;

    [State]
    public Tov_PostMail postMail = new();

    /// <summary>The letter's place in its tab. Reserved: nothing reads it.</summary>
    [State]
    public int index;

    /// <summary>Whether the gifts have been taken here.</summary>
    [State]
    public bool receivedItem;

    public override void SetPopup()
    {
        title.Value = Text.Escape(postMail.mailTitle);
        date.Value = Format.Date(postMail.sendTime);

        // Unlike the title, the words of a letter may have markup.
        message.Value = postMail.message;
        items.Show(
            postMail.itemData,
            (Tov_Popup_NoticeItem cell, Tov_InvenItemData gift) => cell.SetItem((int)gift.itemId, gift.count, isGet: postMail.received));
        items.Node.Parent!.SetActive(items.Count > 0);
        seal.SetActive(items.Count == 0);
        ShowButtons(postMail.received);
        Place place = paper.UsePlace();
        float textHeight = message.PreferredSize(message.Node.Place!.ActualSize.X).Y;
        place.Size = place.Size with { Y = MathF.Round(FrameHeight + Math.Clamp(textHeight, LeastTextHeight, MostTextHeight)) };
    }

    /// <summary>Shows that the gifts have been taken, and takes over the player's new totals from the server's answer.</summary>
    public void ReceiveItem(Tov_NetMailReceive.ItemData item)
    {
        (int Item, int Total)[] totals = item.All();
        Receive((gift, place) =>
        {
            // The answer names no more than five items.
            if (place < totals.Length)
            {
                gift.GetItem(totals[place].Item, totals[place].Total);
            }
        });
    }

    /// <summary>Takes the gifts. The letter stays open to show them.</summary>
    protected override void PressOk() => actionOk?.Invoke();

    /// <summary>Shows once that the gifts have been taken.</summary>
    /// <param name="take">Takes one gift, of which it also gets the place in the letter.</param>
    private void Receive(Action<Tov_Popup_NoticeItem, int> take)
    {
        if (receivedItem)
        {
            return;
        }

        receivedItem = true;
        foreach ((int place, Tov_Popup_NoticeItem gift) in items.Cells<Tov_Popup_NoticeItem>().Index())
        {
            take(gift, place);
        }

        ShowButtons(received: true);
    }

    private void ShowButtons(bool received)
    {
        btnOk?.Node.SetActive(!received);
        btnCancel?.Node.SetActive(received);
    }

    // The rest is reserved: nothing uses it.

    /// <summary>The model of the gifts' cells.</summary>
    public Node itemObject => items.Model;

    /// <summary>Shows that the gifts have been taken, and adds them as they are listed.</summary>
    public void ReceiveItem() => Receive(static (gift, _) => gift.GetItem());

    /// <summary>Closes the letter.</summary>
    public void OnClose() => Close();
}
