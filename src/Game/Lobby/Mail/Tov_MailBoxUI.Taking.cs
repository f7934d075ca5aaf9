using Stagecraft;

namespace Hollin.TovRPG;

// Reading a letter and taking its gifts, or those of all letters of a tab.
public sealed partial class Tov_MailBoxUI
{
    private Tov_Popup_Notice? noticePopup;

    /// <summary>What is to be done if the server says that a letter isn't there any more.</summary>
    private Dictionary<int, Action> LetterIsGone => new()
    {
        [Tov_NetErrorCode.ALREADY_REWARD] = () =>
        {
            Popups.Toast(Tov_Language.STR("value_mail_expired"));
            CloseNotice();
            RequestMailList();
        },
    };

    /// <summary>Whether the player still has half of the tickets, so that a refill would mostly be wasted. "Collect all" goes by the same rule on the server.</summary>
    private static bool HasManyTickets => Player.ticket * 2 >= Player.maxTicket;

    /// <summary>Opens a letter, by its place in its tab.</summary>
    public void ShowNotice(int index) => noticePopup = Popups.Open<Tov_Popup_Notice>(popup =>
    {
        popup.postMail = Letters[index];
        popup.index = index;
        popup.actionOk = () => RequestReceiveItem(index);
        Letters[index].isNew = false;
        ShowLetters();
        if (Letters[index].message == Tov_GameEventManager.Instance.updateNotice)
        {
            // The letter of welcome is a new player's first notice too, which needn't open by itself any more.
            Stage.Preferences.Set(PreferenceKey.ShownNotice, Letters[index].message);
        }
    });

    public void CloseNotice() => noticePopup?.Close();

    /// <summary>Takes the gifts of a letter, or opens its box.</summary>
    public void RequestReceiveItem(int index)
    {
        Tov_PostMail mail = Letters[index];
        if (Boxes.IsBox(mail.FirstGift))
        {
            RequestReceiveGotcha(index);
        }
        else if (mail.FirstGift == Tov_Property.Ticket && HasManyTickets && Player.ticket < Player.maxTicket)
        {
            // Nobody is asked who has all tickets, since the refill then stays in its letter.
            string question = Tov_Language.STR("value_mail_refill_question", Format.Number(Player.ticket));
            Popups.Confirm(question, "Text_take", () => RequestReceive(mail));
        }
        else
        {
            RequestReceive(mail);
        }
    }

    private void RequestReceive(Tov_PostMail mail)
    {
        List<Gain> gains = [];
        this.Ask(
            new Tov_NetMailReceive { data = new() { idx = mail.typeKey, mail_type = (int)mail.type, item_key = (int)mail.FirstGift } },
            apply: answer => gains = [.. TakeOver(answer.item).Select(gain => gain with { Count = CountIn(mail, gain) })],
            show: answer => ResultReceiveItem(mail, answer.item, gains),
            known: LetterIsGone);
    }

    /// <summary>Shows what the player has got from a letter, or why it is still there.</summary>
    private void ResultReceiveItem(Tov_PostMail mail, Tov_NetMailReceive.ItemData? totals, List<Gain> gains)
    {
        if (totals == null || gains.Count == 0)
        {
            // Only tickets can stay in their letter.
            Popups.Refuse(Tov_Language.STR(MessageKey.UseTicketsFirst));
            return;
        }

        if (noticePopup.Exists())
        {
            // The open letter takes over the same totals once more, which changes nothing.
            noticePopup.ReceiveItem(totals);
        }
        else
        {
            Tov_PostPanelItem? letter = Rows.Cells<Tov_PostPanelItem>().FirstOrDefault(row => row.Mail == mail);
            Celebrate(letter?.itemObject[0].Node ?? Node, gains);
        }

        bool hasAllTickets = gains[0].Item == Tov_Property.Ticket && Player.ticket >= Player.maxTicket;
        string goods = string.Join(", ", gains.Select(static gain => $"{ItemIcon.Name((int)gain.Item)} {Format.Count(gain.Count)}"));
        Popups.Toast(hasAllTickets ? Tov_Language.STR(MessageKey.TicketsAreFull) : Tov_Language.STR("value_popup_getItem", goods));
        MarkTaken(mail);
    }

    /// <summary>
    /// Shows that a letter's gifts are gone. A notice stays in its tab, every other letter disappears, and a full mailbox then has room for the next.
    /// </summary>
    private void MarkTaken(Tov_PostMail mail)
    {
        mail.received = true;
        mail.isNew = false;
        mail.isRemove = mail.type != Tov_MainBoxType.Notice;
        ShowLetters();
        if (isFull && mail.isRemove)
        {
            RequestMailList();
        }
    }

    /// <summary>Takes everything that can be taken from the open tab.</summary>
    public void RequestReceiveAll()
    {
        if (!mailBoxs[(int)curBoxType].Takeable.Any())
        {
            TellNothingToTake();
            return;
        }

        List<Gain> gains = [];
        this.Ask(
            new Tov_NetMailReceiveAll { data = new() { mail_type = (int)curBoxType } },
            apply: answer => gains = TakeOver(answer.item),
            show: _ =>
            {
                Celebrate(allRecieve, gains);
                ListWhatIsLeft();
            },
            known: new()
            {
                // The letters may have expired while they showed, so they are loaded again before the player reads why there is nothing.
                [Tov_NetErrorCode.EXIST_NOT_DATA] = () => this.Ask(new Tov_NetMailboxList(), show: answer =>
                {
                    ResultMailLitst(answer);
                    TellNothingToTake();
                }),
            });
    }

    /// <summary>Loads the letters again, and tells why some of the gifts are still there.</summary>
    private void ListWhatIsLeft() => this.Ask(new Tov_NetMailboxList(), show: answer =>
    {
        ResultMailLitst(answer);
        if (WhyLeft() is { Length: > 0 } reasons)
        {
            Popups.Toast(reasons);
        }
    });

    /// <summary>Answers "Collect all" where there is nothing that it could take.</summary>
    private void TellNothingToTake()
    {
        string reasons = WhyLeft();
        Popups.Message(reasons.Length > 0 ? reasons : Tov_Language.STR(MessageKey.NoMailToCollect));
    }

    /// <summary>The reasons for which "Collect all" leaves gifts where they are, each on a line. The text is empty if it leaves none.</summary>
    private string WhyLeft()
    {
        Tov_PostMail[] left = [.. mailBoxs[(int)curBoxType].LeftBehind];

        // Only two kinds of gifts are left: boxes, and refills of tickets.
        bool hasBoxes = Array.Exists(left, static mail => mail.isUnity);
        bool hasTickets = Array.Exists(left, static mail => !mail.isUnity);
        List<string> reasons = [];
        if (hasTickets)
        {
            reasons.Add(Tov_Language.STR("value_mail_refill_left"));
        }

        if (hasBoxes)
        {
            reasons.Add(Tov_Language.STR("value_mail_boxes_left"));
        }

        return string.Join('\n', reasons);
    }

    /// <summary>Takes over the new totals of some letters' gifts, and returns what has been added.</summary>
    private static List<Gain> TakeOver(params Tov_NetMailReceive.ItemData?[] letters)
    {
        List<Gain> gains = [];
        foreach (Tov_NetMailReceive.ItemData? letter in letters)
        {
            foreach ((int item, int total) in letter?.All() ?? [])
            {
                // A total of 0 means that the gift has stayed in its letter.
                if (total > 0)
                {
                    gains.Add(GetItem((Tov_Property)item, total));
                }
            }
        }

        return gains;
    }

    /// <summary>Takes over the player's new total of an item, and returns what has been added.</summary>
    private static Gain GetItem(Tov_Property type, int total)
    {
        // A coupon for scraps counts as the scraps.
        Tov_Property item = type;
        if (type is >= Tov_Property.MaterialCoupon_0 and <= Tov_Property.MaterialCoupon_4)
        {
            int kind = type - Tov_Property.MaterialCoupon_0;
            item = Tov_Property.Equip_Material_0 + kind;
        }

        var gain = new Gain(item, total - Player.Amount(item));
        Player.SetAmount(item, total);
        return gain;
    }

    /// <summary>
    /// How much of an item came with a letter. If the letter names the item, its own number holds: tickets come back by themselves, so the player may have
    /// had more of them than the client knew.
    /// </summary>
    private static int CountIn(Tov_PostMail mail, Gain gain) => Array.Find(mail.itemData, gift => gift.itemId == gain.Item)?.count ?? gain.Count;

    /// <summary>Lets what has been gained fly to its purses.</summary>
    private static void Celebrate(Node from, List<Gain> gains)
    {
        // Several letters may bring the same item, which flies once.
        foreach (IGrouping<Tov_Property, Gain> sameItem in gains.GroupBy(static gain => gain.Item))
        {
            Flourish.ToPurse(from, sameItem.Key, sameItem.Sum(static gain => gain.Count));
        }
    }

    /// <summary>How much more of an item the player has than before.</summary>
    private readonly record struct Gain(Tov_Property Item, int Count);
}
