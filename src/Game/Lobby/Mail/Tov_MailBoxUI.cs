using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The side panel with the player's letters, in four tabs. It loads them anew whenever it opens.</summary>
public sealed partial class Tov_MailBoxUI : Tov_SidePanel
{
    public TabGroup tabs;

    /// <summary>The rows that the tabs with gifts share, and the rows of the notices.</summary>
    public CellList postItemObjects, postNoticeItemObjects;

    /// <summary>The player's hearts, and the number of letters.</summary>
    public Text friendPoint, mailCount;

    /// <summary>The text of an empty tab, and the button "Collect all".</summary>
    public Node noMessage, allRecieve;

    /// <summary>Says that the mailbox is full, so that further letters don't show yet.</summary>
    public Node fullMessage;

    /// <summary>The letters of each tab.</summary>
    [State]
    public MailBox[] mailBoxs =
        [new(Tov_MainBoxType.Notice), new(Tov_MainBoxType.Goods), new(Tov_MainBoxType.Friend), new(Tov_MainBoxType.Other)];

    /// <summary>The tab that is open.</summary>
    [State]
    public Tov_MainBoxType curBoxType = Tov_MainBoxType.None;

    /// <summary>Whether the letters have come since the mailbox was opened. Until then nothing says that there are none.</summary>
    private bool isLoaded;

    /// <summary>Whether the server's last list was full, so that more letters may wait.</summary>
    private bool isFull;

    /// <summary>The number of letters in all tabs.</summary>
    public int mailCountNum => mailBoxs.Sum(static box => box.Waiting.Count());

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private List<Tov_PostMail> Letters => mailBoxs[(int)curBoxType].mailList;

    private CellList Rows => curBoxType == Tov_MainBoxType.Notice ? postNoticeItemObjects : postItemObjects;

    /// <summary>Opens the first tab, and loads the letters. If only another tab turns out to have something waiting, that one opens then.</summary>
    public void SetMailBox()
    {
        Array.ForEach(mailBoxs, static box => box.mailList.Clear());
        isLoaded = isFull = false;
        SetPostPanel(Tov_MainBoxType.Notice, refresh: true);
        RequestMailList();
    }

    public void RequestMailList() => this.Ask(new Tov_NetMailboxList(), show: ResultMailLitst);

    /// <summary>Leaves a tab, whose letters count as seen from then on, for another one.</summary>
    public void ChangeTap(int index)
    {
        Letters.ForEach(static mail => mail.isNew = false);
        SetPostPanel((Tov_MainBoxType)index, refresh: false);
        Rows.ScrollTo(0);
    }

    /// <summary>Opens a tab and lists its letters.</summary>
    /// <param name="type">The tab to open.</param>
    /// <param name="refresh">Whether a tab that is open already is shown anew.</param>
    public void SetPostPanel(Tov_MainBoxType type, bool refresh)
    {
        if (refresh || type != curBoxType)
        {
            curBoxType = type;
            tabs.Select((int)type);
            ShowLetters();
        }
    }

    public void ShowHeartInfo() => Popups.Open<Tov_Popup_HeartInfoDetail>();

    public void CloseBox() => Node.SetActive(false);

    public override void BackButton()
    {
        if (presentation is { IsShown: true })
        {
            presentation.BackButton();
        }
        else
        {
            CloseBox();
        }
    }

    protected override void OnEnabled()
    {
        tabs.Changed = ChangeTap;
        SetMailBox();
    }

    protected override void OnDisabled()
    {
        presentation?.Close();
        curBoxType = Tov_MainBoxType.None;

        // When the whole scene is left, the panel itself is still switched on. Then there are no marks to bring up to date.
        if (!Node.ActiveSelf && Tov_MainUI.InstanceOrNone is { } main)
        {
            main.CheckNewMaile();
            main.SetInventory();
            main.CheckFlyShipSkillPoint();
        }

        base.OnDisabled();
    }

    /// <summary>Sorts the letters into their tabs. Those that weren't in the last list are new until the player leaves their tab or the mailbox.</summary>
    private void ResultMailLitst(Tov_NetMailboxList.ResultInfo answer)
    {
        HashSet<string> seen = [.. Stage.Preferences.GetText(PreferenceKey.SeenMail).Split(',')];
        IEnumerable<Tov_PostMail> before = mailBoxs.SelectMany(static box => box.mailList);
        int[] stillNew = [.. before.Where(static mail => mail.isNew).Select(static mail => mail.typeKey)];
        Array.ForEach(mailBoxs, static box => box.mailList.Clear());
        foreach (Tov_PostMail mail in answer.UserMailBox.Select(Tov_PostMail.From))
        {
            mail.isNew = stillNew.Contains(mail.typeKey) || !seen.Contains(mail.typeKey.ToString(CultureInfo.InvariantCulture));
            mailBoxs.ElementAtOrDefault((int)mail.type)?.mailList.Add(mail);
        }

        // The row's idx is the letter's typeKey.
        Stage.Preferences.Set(PreferenceKey.SeenMail, string.Join(',', answer.UserMailBox.Select(static row => row.idx)));
        bool hasJustOpened = !isLoaded;
        isLoaded = true;
        isFull = answer.UserMailBox.Length >= Tov_PostMail.MostListed;
        ShowLetters();
        if (hasJustOpened && curBoxType == Tov_MainBoxType.Notice && tabs.OnlyMarked is { } waiting)
        {
            SetPostPanel((Tov_MainBoxType)waiting, refresh: false);
        }
    }

    /// <summary>Shows the open tab, and the marks on all tabs.</summary>
    private void ShowLetters()
    {
        if (curBoxType == Tov_MainBoxType.None)
        {
            return;
        }

        bool isNotice = curBoxType == Tov_MainBoxType.Notice;
        Tov_PostMail[] waiting = [.. mailBoxs[(int)curBoxType].Waiting];
        postNoticeItemObjects.Node.SetActive(isNotice);
        postItemObjects.Node.SetActive(!isNotice);
        Rows.Show(waiting, (Tov_PostPanelItem row, Tov_PostMail mail) =>
        {
            row.index = Letters.IndexOf(mail);
            row.buttonAction = isNotice ? ShowNotice : RequestReceiveItem;
            row.SetItem(mail);
        });
        noMessage.SetActive(isLoaded && waiting.Length == 0);
        allRecieve.SetActive(!isNotice);
        allRecieve.Get<ButtonLook>()?.Show(mailBoxs[(int)curBoxType].Takeable.Any());
        mailCount.Value = Format.Fraction(mailCountNum, Tov_PostMail.MostListed);
        fullMessage.SetActive(isFull);
        friendPoint.Value = Format.Fraction(Player.heart, Player.friendManager.maxGetHeart);
        foreach (MailBox box in mailBoxs)
        {
            tabs.SetMark((int)box.type, box.Waiting.Any(static mail => mail.isNew || !mail.received));
        }
    }

    /// <summary>The letters of one tab.</summary>
    public sealed class MailBox(Tov_MainBoxType type)
    {
        public readonly Tov_MainBoxType type = type;
        public readonly List<Tov_PostMail> mailList = [];

        /// <summary>The letters that show.</summary>
        public IEnumerable<Tov_PostMail> Waiting => mailList.Where(static mail => !mail.isRemove);

        /// <summary>The letters whose gifts "Collect all" takes.</summary>
        public IEnumerable<Tov_PostMail> Takeable => Gifts.Where(static mail => !Stays(mail));

        /// <summary>The letters whose gifts "Collect all" leaves.</summary>
        public IEnumerable<Tov_PostMail> LeftBehind => Gifts.Where(Stays);

        /// <summary>The letters with gifts that haven't been taken.</summary>
        private IEnumerable<Tov_PostMail> Gifts => Waiting.Where(static mail => mail is { received: false, itemData.Length: > 0 });

        /// <summary>
        /// Whether "Collect all" leaves a letter. Boxes are opened one at a time, and a refill of tickets is kept while the player has half of them.
        /// </summary>
        private static bool Stays(Tov_PostMail mail)
        {
            bool isBox = mail.isUnity;
            return isBox || (HasManyTickets && mail.FirstGift == Tov_Property.Ticket);
        }
    }
}

public static partial class PreferenceKey
{
    /// <summary>The ids of the letters that the mailbox listed last, joined by commas.</summary>
    public const string SeenMail = "mailList";
}
