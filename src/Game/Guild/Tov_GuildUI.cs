using Stagecraft;
using PageType = Hollin.TovRPG.Tov_GuildPage.PageType;

namespace Hollin.TovRPG;

/// <summary>The guild menu. It shows one of its six pages at a time and remembers the way back through them.</summary>
public sealed class Tov_GuildUI : Tov_MenuUI
{
    /// <summary>The buttons that only the members' pages have.</summary>
    public Node guildBackHome;

    /// <summary>The pages, in the order of <see cref="PageType"/>.</summary>
    public Tov_GuildPage[] guildPages = [];

    /// <summary>The page before the open one. Reserved: nothing reads it.</summary>
    [State]
    public PageType prePageType = PageType.None;

    [State]
    public PageType curPageType;

    /// <summary>The pages through which the player has come, with the open one on top.</summary>
    [State]
    public Stack<PageType> pageStack = new();

    public Tov_GuildPage curPage => GetPage(curPageType);

    public override int Deep => (int)curPageType;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>Takes over the player's guild and the phase of its war.</summary>
    public static void TakeGuildInfo(Tov_NetGuildInfo.ResultInfo answer)
    {
        Player.guildManager.SetInfo(answer);
        Player.guildWarManager.SetPhase(answer);
    }

    /// <summary>Tells a player who turns out to be no member any more, and leads back to the lobby.</summary>
    public static void ShowRemoved()
    {
        Player.guildManager.Leave();
        Popups.Message(Tov_Language.STR("value_popup_Guild_kickout"));
        Tov_MainUI.Instance.BackToLobby();
    }

    public override void Init()
    {
        base.Init();
        foreach (Tov_GuildPage page in guildPages)
        {
            page.menuUI = this;
            page.InitPanel();
            page.Node.SetActive(false);
        }
    }

    /// <param name="deep">A <see cref="PageType"/>. A member gets the home page in place of the one for joining.</param>
    public override void SetMenu(int deep)
    {
        base.SetMenu(deep);
        var asked = (PageType)deep;
        bool isMember = Player.guildManager.isGuild;
        Select(asked == PageType.Join && isMember ? PageType.Home : asked, remember: true);
        curPage.Open();
    }

    public override void HideMenu()
    {
        ClosePage();
        base.HideMenu();
        pageStack.Clear();
    }

    /// <summary>Leads one page back. From a page that has a door in the hub, such as that of the raid, it leads to the hub.</summary>
    public override void BackButton()
    {
        if (curPage.Back())
        {
            return;
        }

        // These two have no door in the hub. The player comes to them from other pages.
        bool hasPageBefore = curPageType is PageType.Manage or PageType.Ranking;
        if (curPageType == PageType.Create)
        {
            ChangePage(PageType.Join, back: false);
        }
        else if (hasPageBefore && pageStack.Count > 1)
        {
            pageStack.Pop();
            ChangePage(pageStack.Peek(), back: true);
        }
        else
        {
            Leave();
        }
    }

    /// <summary>Goes back to the hub.</summary>
    public void Leave()
    {
        ClosePage();
        base.BackButton();
    }

    /// <summary>Closes the open page and opens another, as soon as the old one has its answers.</summary>
    /// <param name="type">The page to open.</param>
    /// <param name="back">Whether the player goes back to a page that is on <see cref="pageStack"/> already.</param>
    public void ChangePage(PageType type, bool back)
    {
        Tov_GuildPage previous = curPage;
        ClosePage();
        prePageType = curPageType;
        Select(type, remember: !back);
        StartRoutine(OpenAfter());

        IEnumerator<Wait> OpenAfter()
        {
            while (previous.closeWait)
            {
                yield return Wait.Frame;
            }

            // If the player has changed pages twice meanwhile, this runs twice, but the page may open only once.
            if (!curPage.bOpen)
            {
                curPage.Open();
            }
        }
    }

    /// <summary>
    /// Loads the guild and shows its home page, after the player has joined or founded it. If that fails, the menu leads back to the hub, which
    /// loads the guild again.
    /// </summary>
    public void OpenGuildHome() => this.Ask(
        new Tov_NetGuildInfo(),
        apply: TakeGuildInfo,
        show: _ => WhileOpen(ResultGuildInfo),
        failed: _ => WhileOpen(Leave));

    public Tov_GuildPage GetPage(PageType type) => guildPages[(int)type];

    private void ResultGuildInfo() => ChangePage(Player.guildManager.isGuild ? PageType.Home : PageType.Join, back: false);

    /// <summary>Acts on an answer, unless the menu was left in the meantime. It still exists then, but is hidden.</summary>
    private void WhileOpen(Action act)
    {
        if (Node.ActiveSelf)
        {
            act();
        }
    }

    private void Select(PageType type, bool remember)
    {
        curPageType = type;
        bool isForMembers = type is not (PageType.Join or PageType.Create);
        guildBackHome.SetActive(isForMembers);
        if (remember)
        {
            pageStack.Push(type);
        }
    }

    private void ClosePage()
    {
        if (curPage.bOpen)
        {
            curPage.Close();
        }
    }
}
