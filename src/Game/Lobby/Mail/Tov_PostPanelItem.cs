using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The row of one letter in the mailbox.</summary>
public sealed class Tov_PostPanelItem : Component
{
    /// <summary>The stripe at the row's edge, in the colour of the letter's tab.</summary>
    public Picture backBubble;

    /// <summary>The colour of each tab.</summary>
    public Colour[] backColorValue = [];

    /// <summary>The opacity of the stripe of a letter whose gifts have been taken.</summary>
    public float disableAlpha = 0.7f;

    public Text nameText;

    /// <summary>How much longer the letter is kept.</summary>
    public Countdown itemTerm;

    /// <summary>The slots for the gifts.</summary>
    public RewardCell[] itemObject = [];

    /// <summary>The name of the first gift. The rows of notices have no such text.</summary>
    public Text? itemName;

    public Button button;

    /// <summary>The button's label, which says whether the gift is taken or opened. Notices have a fixed one.</summary>
    public Text? buttonText;

    public Node redMark;

    /// <summary>The letter's place in its tab.</summary>
    [State]
    public int index;

    /// <summary>Runs when the button is pressed, and gets <see cref="index"/>.</summary>
    [State]
    public Action<int>? buttonAction;

    public Tov_PostMail? Mail { get; private set; }

    /// <summary>Fills the row with a letter.</summary>
    public void SetItem(Tov_PostMail mail)
    {
        Mail = mail;
        backBubble.Colour = backColorValue[(int)mail.type] with { A = mail.received ? disableAlpha : 1 };
        nameText.Value = Text.Escape(mail.mailTitle);
        if (mail.endTime >= Tov_PostMail.Never)
        {
            itemTerm.Stop(Tov_Language.STR("value_mail_kept"));
        }
        else
        {
            itemTerm.Run(mail.endTime, static time => Tov_Language.STR("value_popup_mail_time", time));
        }

        foreach ((int i, RewardCell slot) in itemObject.Index())
        {
            slot.Node.SetActive(i < mail.itemData.Length);
            if (i < mail.itemData.Length)
            {
                // A row that writes the gift's name has the count there.
                int shownCount = itemName == null ? mail.itemData[i].count : 0;
                slot.Show(mail.itemData[i].itemId, shownCount, mail.received ? RewardState.Claimed : RewardState.Plain);
            }
        }

        Tov_InvenItemData? firstGift = mail.itemData.FirstOrDefault();
        itemName?.Value = firstGift == null ? "" : ItemIcon.Counted((int)firstGift.itemId, firstGift.count);
        buttonText?.Value = Tov_Language.STR_UI(Boxes.IsBox(mail.FirstGift) ? "Text_mail_open" : "Text_take");
        SetRedMark(mail.isNew);
    }

    public void SetRedMark(bool enable) => redMark.SetActive(enable);

    protected override void OnCreated() => button.Click.Add(() => buttonAction?.Invoke(index));
}
