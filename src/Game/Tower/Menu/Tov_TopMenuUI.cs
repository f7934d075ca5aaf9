using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The menu of the chosen tower. Whenever it opens, it asks the server how far the player is. It leads between its pages and starts the fight.
/// </summary>
public sealed class Tov_TopMenuUI : Tov_MenuUI
{
    /// <summary>The pages, in the order of <see cref="Page"/>.</summary>
    public Tov_TowerPage[] pageUI = [];

    /// <summary>The open page, or null until the server has answered.</summary>
    [State]
    public Tov_TowerPage? curPage;

    [State]
    public Page page;

    /// <summary>The number of the tower for which the menu is open. Reserved: nothing reads it.</summary>
    public int floorType => Towers.SelectTowerType;

    /// <summary>
    /// Covers the menu until the server has answered. Reserved: only a template with <see cref="Tov_MenuUI.bLoading"/> asks for it, and this one doesn't.
    /// </summary>
    [State]
    public Tov_LoadingUI? loadingUI;

    private readonly Renewal renewal = new();

    public enum Page
    {
        main,
        formation,
        floorInfo,
        ranking,
    }

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private static Tov_TopManager Towers => Player.topManager;

    public override void Init()
    {
        base.Init();
        foreach (Tov_TowerPage each in pageUI)
        {
            each.menuUI = this;
            each.InitPanel();
            each.Node.SetActive(false);
        }
    }

    public override void SetMenu(int deep)
    {
        base.SetMenu(deep);
        page = Page.main;
        if (Towers.Squad.FillFromCampaign(Towers.Element))
        {
            RequestSlotSetting();
        }

        LoadTopInfo();
    }

    /// <summary>Asks how far the player is in the chosen tower, and then opens the menu's first page.</summary>
    public void LoadTopInfo()
    {
        if (bLoading && !loadingUI.Exists())
        {
            loadingUI = Tov_AssetLoader.Instance.InstantiateFromFile("interface", "LoadingUI")?.Get<Tov_LoadingUI>();
            loadingUI?.SetTip();
        }

        renewal.Restart();
        int tower = Towers.SelectTowerType;
        this.Ask(
            new Tov_NetTopInfo { data = new() { type = Towers.Element } },
            apply: answer => Towers.SetInfo(tower, answer),
            show: _ => ResultTopInfo(),
            failed: _ => FailTopInfo());
    }

    public void ResultTopInfo()
    {
        EndLoading();

        // The answer may come after the player has left, or at midnight while another page is open. Neither must change the page.
        if (Node.IsActive && page == Page.main)
        {
            StartMenu();
        }
    }

    public void StartMenu() => ChangePage(Page.main);

    public void EndLoading()
    {
        loadingUI?.EndLoading();
        loadingUI = null;
    }

    /// <param name="page">The page to open.</param>
    /// <param name="parameter">The number of the floor for <see cref="Page.floorInfo"/>. The other pages need nothing.</param>
    public void ChangePage(Page page, int parameter = 0)
    {
        curPage?.Close();
        this.page = page;
        curPage = pageUI[(int)page];
        curPage.parameter = parameter;
        curPage.Open();
    }

    /// <summary>Opens the <see cref="Page"/> of a button, unless it is open already.</summary>
    public void OnOpenPage(int page)
    {
        if ((Page)page != this.page)
        {
            ChangePage((Page)page);
        }
    }

    /// <summary>Leaves the page of the squad, which saves it.</summary>
    public void OnCloseFormationSet() => ChangePage(Page.main);

    public void RequestSlotSetting()
    {
        Dictionary<int, Action> known = Tov_GameManager.TellsNotStored;
        this.Ask(
            Towers.Squad.SaveRequest(),
            known: known,
            failed: known.IfNotListed(static () => Popups.Toast(Tov_Language.STR(MessageKey.ServerOutOfReach))),
            quiet: true);
    }

    public void OnGameStart()
    {
        bool isFree = Towers.TowerInfo().playCount > 0;

        // Only the normal tower can be played for gems.
        bool sellsPlays = Towers.IsNormalTower;

        // The player hears first that there is nothing left to climb, then what the fight lacks, and last that a slot is still free.
        if (Towers.IsAtTop)
        {
            Popups.Refuse(Tov_Language.STR("value_Tower_max_floor"));
        }
        else if (Towers.Squad.Heroes.All(static hero => hero == null))
        {
            Popups.Refuse(Tov_Language.STR("value_menu_slot_empty"));
        }
        else if (!isFree && !sellsPlays)
        {
            Popups.Toast(Tov_Language.STR(MessageKey.NoTowerPlays));
        }
        else if (!isFree && Player.Amount(Tov_Property.Gem) < Towers.GemPrice)
        {
            Tov_MainUI.Instance.ShortagePopup((int)Tov_Property.Gem);
        }
        else if (!Towers.Squad.IsFull)
        {
            Popups.Message(Tov_Language.STR(MessageKey.FillAllSlots));
        }
        else if (isFree)
        {
            StartFight(withGems: false);
        }
        else
        {
            Popups.Open<Tov_Popup_Ticket_Gem>(popup =>
            {
                popup.modeType = Tov_MenuType.Top;
                popup.actionOk = () => StartFight(withGems: true);
            });
        }
    }

    public override void BackButton()
    {
        if (curPage?.Back() == true)
        {
            return;
        }

        if (page == Page.main)
        {
            base.BackButton();
        }
        else
        {
            ChangePage(Page.main);
        }
    }

    public override void HideMenu()
    {
        curPage?.Close();
        curPage = null;
        base.HideMenu();
    }

    /// <summary>Asks the server again at midnight, which brings new plays.</summary>
    protected override void OnUpdate()
    {
        if (curPage != null && renewal.IsDue)
        {
            LoadTopInfo();
        }
    }

    /// <summary>Leaves the menu if it has no page to show yet. At midnight the open page stays, with what the client knows.</summary>
    private void FailTopInfo()
    {
        EndLoading();
        if (Node.IsActive && curPage == null)
        {
            base.BackButton();
        }
    }

    private void StartFight(bool withGems)
    {
        Player.topSlot.selectSquad = Towers.SelectTowerType;
        Tov_MainUI.Instance.TowerGameStart(Towers.Element, cash: withGems ? 1 : 0);
    }
}
