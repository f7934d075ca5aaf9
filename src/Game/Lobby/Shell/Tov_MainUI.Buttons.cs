using Stagecraft;

namespace Hollin.TovRPG;

// The side panels, and the buttons around the lobby.
public sealed partial class Tov_MainUI
{
    /// <summary>The parent of the side panels that are made later.</summary>
    public Node sidePanels;

    /// <summary>The side panels. The options and the profile come with the main UI, and the others are made when they are first opened.</summary>
    public Tov_SidePanel? mailBox, friend, setup, mission, profile;

    /// <summary>The button that leads to the world. The main guide points at it.</summary>
    public Node? startButton;

    /// <summary>Whether the player is in the lobby and has nothing open, so that something may open by itself.</summary>
    public bool IsIdleInLobby =>
        curMenuType == Tov_MenuType.Lobby && !IsPanelOpen && !chat.Panel.IsOpen && !Tov_MessageManager.Instance.IsPopupOpen;

    public bool IsPanelOpen => OpenedPanel != null;

    /// <summary>Whether news is passing through the strip below the town's top bar.</summary>
    public bool HasPassingNews => curMenu is Tov_LobbyUI { noticeBar.IsActive: true };

    /// <summary>The side panel that lies over the menu, if there is one.</summary>
    private Tov_SidePanel? OpenedPanel => Array.Find([mailBox, friend, setup, mission, profile], static panel => panel is { Node.ActiveSelf: true });

    /// <summary>Opens again the window from which the mailbox was opened by <see cref="OpenSentGifts"/>. It is null if there is none.</summary>
    private Action? mailboxWayBack;

    /// <summary>Opens a side panel, and tells the menu below that it is covered.</summary>
    private void OpenPanel(Tov_SidePanel? panel)
    {
        if (panel != null)
        {
            curMenu?.Pause(true);
            panel.actionClose = CloseSideMenu;
            panel.Node.SetActive(true);
        }
    }

    /// <summary>Runs when a side panel has closed. It lets the menu below go on, and opens again what the mailbox was opened from.</summary>
    public void CloseSideMenu()
    {
        curMenu?.Pause(false);
        if (mailboxWayBack is { } back && Node.IsActive)
        {
            // The panel is still closing, and so may be the whole scene.
            mailboxWayBack = null;
            After(0, back);
        }
    }

    private Tov_SidePanel? LoadPanel(SidePanelType type) =>
        Tov_AssetLoader.Instance.InstantiateFromFile("menuui", MenuTemplates.Of(type), sidePanels)?.Get<Tov_SidePanel>();

    public void OnBtnMailBox() => OpenPanel(mailBox ??= LoadPanel(SidePanelType.Mailbox));

    /// <summary>Opens the mailbox at the tab in which bought goods and rewards arrive.</summary>
    /// <param name="back">Opens again the window that the player came from. It runs when the mailbox is closed, but not when the menu below it changes.</param>
    public void OpenSentGifts(Action? back = null)
    {
        OnBtnMailBox();
        mailboxWayBack = back;
        (mailBox as Tov_MailBoxUI)?.ChangeTap((int)Tov_MainBoxType.Goods);
    }

    public void OnBtnSetup() => OpenPanel(setup);

    public void OnBtnProfile() => OpenPanel(profile);

    public void OnBtnFriend() => OpenPanel(friend ??= LoadPanel(SidePanelType.Friends));

    /// <summary>Opens the missions. Theirs is the only side panel that doesn't pause the menu below.</summary>
    public void OnBtnMission() => (mission ??= LoadPanel(SidePanelType.Missions))?.Node.SetActive(true);

    /// <summary>Changes to a menu that needs the server, if there is a connection.</summary>
    private void OpenOnline(Tov_MenuType type)
    {
        if (Tov_GameManager.Instance.CheckOnline())
        {
            ChangeMenu(type);
        }
    }

    public void OnBtnHero() => OpenOnline(Tov_MenuType.Hero);

    public void OnBtnEquip() => OpenOnline(Tov_MenuType.Equipment);

    public void OnBtnWorld() => OpenOnline(Tov_MenuType.World);

    /// <summary>Does nothing, since the game has no menu for upgrading a formation. The buttons that call it only close their popup.</summary>
    public void ChangeFomationUpMenu(int type)
    {
    }

    /// <summary>Opens the airship. When it closes, its red mark follows the points that are left.</summary>
    public void OnBtnFlyShp() => Popups.Open<Tov_Popup_FlyShipInfo>(ship => ship.closed = CheckFlyShipSkillPoint);

    public void OnGuideBook(GuideID guideID) => Popups.Open<Tov_Popup_GuideBook>(book => book.guideId = guideID);

    // The rest is reserved: nothing uses it.

    /// <summary>The buttons at the foot of the lobby.</summary>
    public Node[] menuButton = [];

    /// <summary>The back arrow.</summary>
    public Picture? backButton;

    /// <summary>Leads to the guild's raid.</summary>
    public void OnGuildBuffShop() => ChangeMenu(Tov_MenuType.Guild, (int)Tov_GuildPage.PageType.Raid);

    /// <summary>Tells that the game has no pets.</summary>
    public void OnBtnPet() => ShowNotOpen();

    /// <summary>Shows the publisher's list of achievements.</summary>
    public void ShowAchivementWindow() => Tov_GameManager.Instance.ZPSDK.ShowAchievement();
}
