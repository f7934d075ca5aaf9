using Stagecraft;

namespace Hollin.TovRPG;

// The back key, side panels and the buttons around the lobby.
public sealed partial class Tov_MainUI
{
    /// <summary>Side panels that the template leaves empty are made here when they are first opened.</summary>
    public Node sidePanels;

    public Tov_SidePanel? mailBox, friend, setup, mission, profile;

    /// <summary>The lower buttons; guides point at the second and the sixth.</summary>
    public Node[] menuButton = [];

    /// <summary>The way into the next stage; guides point at it.</summary>
    public Node? startButton;

    /// <summary>The back arrow, which the collection of heroes shows too.</summary>
    public Picture? backButton;

    private Tov_Popup_Message? messagePopup;

    /// <summary>The player is in the lobby and has nothing open, so that something may open by itself.</summary>
    public bool IsIdleInLobby =>
        curMenuType == Tov_MenuType.Lobby && OpenedPanel == null && !chat.Panel.IsOpen && !Tov_MessageManager.Instance.IsPopupOpen;

    private Tov_SidePanel? OpenedPanel => Array.Find([mailBox, friend, setup, mission, profile], static panel => panel is { Node.ActiveSelf: true });

    /// <summary>The back key, when no popup wants it.</summary>
    public void BackButton()
    {
        // There is no menu and no chat yet while the scene is still loading, and a menu on its way isn't left before it is there.
        if (indicatorShow || curMenu == null || IsChanging)
        {
            return;
        }

        if (ShowsWebView)
        {
            CloseWebView();
        }
        else if (chat.Panel.IsOpen)
        {
            chat.Panel.Close();
        }
        else if (OpenedPanel is { } open)
        {
            open.BackButton();
        }
        else
        {
            curMenu.BackButton();
        }
    }

    public void OnBtnMailBox() => OpenPanel(mailBox ??= LoadPanel(SidePanelType.Mailbox), pauses: true);

    public void OnBtnSetup() => OpenPanel(setup, pauses: true);

    public void OnBtnProfile() => OpenPanel(profile, pauses: true);

    public void OnBtnFriend() => OpenPanel(friend ??= LoadPanel(SidePanelType.Friends), pauses: true);

    public void OnBtnMission() => OpenPanel(mission ??= LoadPanel(SidePanelType.Missions), pauses: false);

    public void CloseSideMenu() => curMenu?.Pause(false);

    public void OnBtnHero() => OpenOnline(Tov_MenuType.Hero);

    public void OnBtnEquip() => OpenOnline(Tov_MenuType.Equipment);

    public void OnBtnWorld() => OpenOnline(Tov_MenuType.World);

    /// <summary>Nothing calls it at present.</summary>
    public void OnGuildBuffShop() => ChangeMenu(Tov_MenuType.Guild, (int)Tov_GuildPage.PageType.Raid);

    /// <summary>The game has no menu for upgrading a formation, so the buttons that ask for it only close their popup.</summary>
    public void ChangeFomationUpMenu(int type)
    {
    }

    /// <summary>Nothing calls it at present.</summary>
    public void OnBtnPet() => ShowNotOpen();

    public void OnBtnFlyShp() => Popups.Open<Tov_Popup_FlyShipInfo>(ship => ship.closed = CheckFlyShipSkillPoint);

    public void OnGuideBook(GuideID guideID) => Popups.Open<Tov_Popup_GuideBook>(book => book.guideId = guideID);

    /// <summary>Nothing calls it at present.</summary>
    public void ShowAchivementWindow() => Tov_GameManager.Instance.ZPSDK.ShowAchievement();

    public void ApplicationQuitMessage() => messagePopup = Popups.ConfirmEnd(Tov_Language.STR("SystemMessage_0"), "Text_title_quit", ApplicationQuit);

    public void ApplicationQuit()
    {
        PopupClose();
        Stage.Device.Quit();
    }

    public void PopupClose() => Tov_MessageManager.Instance.ClosePopup(messagePopup);

    private void PressBack()
    {
        if (!Tov_TutorialManager.Instance.tutorialStart && !Tov_MessageManager.Instance.BackKey())
        {
            BackButton();
        }
    }

    private Tov_SidePanel? LoadPanel(SidePanelType type) =>
        Tov_AssetLoader.Instance.InstantiateFromFile("menuui", MenuTemplates.Of(type), sidePanels)?.Get<Tov_SidePanel>();

    private void OpenPanel(Tov_SidePanel? panel, bool pauses)
    {
        if (panel == null)
        {
            return;
        }

        if (pauses)
        {
            curMenu?.Pause(true);
            panel.actionClose = CloseSideMenu;
        }

        panel.Node.SetActive(true);
    }

    private void OpenOnline(Tov_MenuType type)
    {
        if (Tov_GameManager.Instance.CheckOnline())
        {
            ChangeMenu(type, 0);
        }
    }
}
