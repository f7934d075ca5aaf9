using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The lobby: where the player lands, with the town behind it and the ways to everything else around it.</summary>
public sealed partial class Tov_LobbyUI : Tov_MenuUI
{
    /// <summary>The town. If the template names none, it is the first one of the scene.</summary>
    public Tov_LobbyMainSystem? map;

    public Tov_GuideMissionPanel guideMissionPanel;

    /// <summary>The banners, of which one shows at a time. Each has a <see cref="Tov_Event_Banner"/>.</summary>
    public Node[] banner = [];

    /// <summary>The place of the banner that this visit shows, unless its event is over.</summary>
    private int firstBanner;

    /// <summary>Tells when a new day has begun, which brings missions, gifts, goods and hearts.</summary>
    private readonly Renewal renewal = new();

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private static Tov_GameEventManager Events => Tov_GameEventManager.Instance;

    public override void Init()
    {
        base.Init();
        map ??= Stage.Find<Tov_LobbyMainSystem>();
        chatMessage.Value = noticeMessage.Value = "";
        StopPassingNews();
        HideEventMarks();
        Events.LoadGameEvent();
        renewal.Restart();

        // Credits purchases that were paid for but cut off, for example by the end of the program.
        Tov_PurchaseManager.Instance.CheckRestoreItem();
    }

    public override void SetMenu(int deep)
    {
        base.SetMenu(deep);
        ShowTown();
        ShowLatestLine();
        ShowGuide();
        firstBanner = Stage.Random.Next(banner.Length);
        ShowBanner();
        ShowEventButtons();
        CheckLineNotice();
        CheckGuildInvite();
        ShowMarks();
    }

    public override void HideMenu()
    {
        base.HideMenu();
        map?.Node.SetActive(false);
        StopPassingNews();
    }

    /// <summary>Asks for what a new day has brought, as soon as nothing is open in the lobby. The computer may have slept there since yesterday.</summary>
    protected override void OnUpdate()
    {
        Tov_MainUI main = Tov_MainUI.Instance;
        if (renewal.IsDue && main.IsIdleInLobby)
        {
            renewal.Restart();
            main.StartRoutine(BeginDay(main));
        }
    }

    private static IEnumerator<Wait> BeginDay(Tov_MainUI main)
    {
        // The events come first, since their popups don't open before they are loaded.
        Events.RequestEventList();
        yield return Wait.Until(static () => Tov_Network.Instance.IsIdle);
        Player.missionManager.RequestMissionList();
        ShowMarks();
        main.CheckWaiting();
    }

    /// <summary>Lights the red marks on the buttons.</summary>
    private static void ShowMarks()
    {
        Tov_MainUI main = Tov_MainUI.Instance;
        main.SetInventory();
        main.CheckNewMaile();
        main.CheckFlyShipSkillPoint();
        main.redMark_shop.SetActive(ShopRedMarks.IsUnseenToday);
    }

    /// <summary>Shows the town. At the first time in a visit its heroes and the airship come in.</summary>
    private void ShowTown()
    {
        if (map == null)
        {
            return;
        }

        map.Node.SetActive(true);
        if (!map.loaded)
        {
            map.LoadUnits();
            map.StartShipAnim();
        }
    }

    /// <summary>Shows the guide mission, unless the first steps of the main guide need the screen to themselves.</summary>
    private void ShowGuide()
    {
        Tov_TutorialManager tutorial = Tov_TutorialManager.Instance;
        bool shows = !tutorial.IsLeading || tutorial.curTutorialType is not (TutorialType.Guide_1 or TutorialType.Guide_2);
        guideMissionPanel.Node.SetActive(shows);
        if (shows)
        {
            guideMissionPanel.SetMissionInfo();
        }
    }

    /// <summary>
    /// Shows the banner of this visit, or the next one whose event is running. Until the lobby knows what the player has bought already, it shows none.
    /// </summary>
    private void ShowBanner()
    {
        Tov_Event_Banner[] banners = [.. banner.Select(static slot => slot.Get<Tov_Event_Banner>()!)];
        Tov_Event_Banner? chosen = null;
        if (Player.eventShop.isKnown)
        {
            // One after the other, the banners look for what their event offers the player now, until one has found something.
            IEnumerable<Tov_Event_Banner> inTurn = [.. banners[firstBanner..], .. banners[..firstBanner]];
            chosen = inTurn.FirstOrDefault(static next => next.ChooseCurrent());
        }

        chosen?.SetBanner();
        Array.ForEach(banners, shown => shown.Node.SetActive(shown == chosen));
    }

    /// <summary>Shows the notice that the player hasn't read yet, if there is one, and asks for those of the server.</summary>
    private void CheckLineNotice()
    {
        if (Player.unreadNotice.Length > 0)
        {
            Tov_MessageManager.Instance.ShowLineNotice(Player.unreadNotice);
            Player.unreadNotice = "";
        }

        this.Ask(new Tov_NetNotice(), show: static answer => Array.ForEach(answer.notice, ShowNotice), busy: false, quiet: true);
    }

    /// <summary>Shows a notice of one line, and keeps the news of a version for their popup.</summary>
    private static void ShowNotice(NoticeData notice)
    {
        if (notice.msg_type == NoticeData.Popup)
        {
            Events.updateNotice = notice.msg;
            return;
        }

        bool mayShow = !Tov_TutorialManager.Instance.IsLeading && Tov_MessageManager.Instance.CheckNoticeTime(notice.end_time);
        if (notice.msg_type == NoticeData.Line && mayShow)
        {
            // From now on CheckNoticeTime lets no other one show before the program starts again.
            Tov_GameManager.Instance.noticeView = true;
            Tov_MessageManager.Instance.ShowLineNotice(notice.msg);
        }
    }
}
