using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The arena's menu. It holds the pages, leads between them and saves the squad.</summary>
public partial class Tov_PvpMenuUI : Tov_MenuUI
{
    /// <summary>The pages in the order of <see cref="Tov_PvpPageType"/>.</summary>
    public Tov_PvpPage[] pages = [];

    /// <summary>The squad's power, which the formation page works out.</summary>
    [State]
    public int slotBattlePoint;

    /// <summary>The player's standing in this menu's arena.</summary>
    [State]
    public Tov_PvpManager pvpManager;

    [State]
    public Tov_PvpPageType curPageType = Tov_PvpPageType.None;

    [State]
    public Tov_PvpPage? curPage;

    [State]
    public Tov_Popup_PvpSeasonInfo? seasonInfoPopup;

    /// <summary>
    /// Whether the player has changed the squad since this menu last saved it. The editor saves each change soon after it, but only the menu takes the squad's
    /// power from the answer.
    /// </summary>
    [State]
    public bool isSquadChanged;

    public override void Init()
    {
        base.Init();
        foreach (Tov_PvpPage page in pages)
        {
            page.menuUI = this;
            page.InitPanel();
            page.Node.SetActive(false);
        }

        pvpManager = Tov_UserInfo.Instance.pvpManager;
        contentsUnlock.SetActive(false);
    }

    /// <param name="deep">The page to open.</param>
    public override void SetMenu(int deep)
    {
        base.SetMenu(deep);

        // The player may have left the menu while these were showing.
        Array.ForEach(tierUps, static widget => widget.Close());
        missionAnimator.Node.SetActive(false);
        ChangePage((Tov_PvpPageType)deep);

        // If a day has ended since the last visit, the renewal stays due, and the next frame asks for the new standing. The way over the world's map has
        // brought it along, but that from the shop hasn't.
        if (!renewal.IsDue)
        {
            renewal.Restart();
        }

        SetPvpData();
    }

    /// <summary>Hides the menu and saves the squad, whichever way the player leaves.</summary>
    public override void HideMenu()
    {
        if (isSquadChanged)
        {
            EmptyPlaces.Warn(PlayerSquad.Arena);
            SaveSlot();
        }

        curPage?.Close();
        curPage = null;
        curPageType = Tov_PvpPageType.None;
        base.HideMenu();
    }

    public void ChangePage(Tov_PvpPageType page)
    {
        curPage?.Close();
        curPageType = page;
        curPage = pages[(int)page];
        curPage.Open();
    }

    /// <summary>Opens the page of a button, which names it by its number.</summary>
    public void ChageTap(int index) => ChangePage((Tov_PvpPageType)index);

    /// <summary>Leads to the search for an opponent, if the player can fight.</summary>
    public void OnBtnMatchStart()
    {
        // In the arena gems pay for a fight without a ticket. The limit battle, to which no screen leads, takes tickets only.
        if (pvpManager is { IsLimitBattle: true, matchCount: <= 0 })
        {
            Popups.Refuse(Tov_Language.STR("value_menu_pvp_ticket_empty"));
        }
        else if (!PlayerSquad.Arena.IsFull)
        {
            Popups.Refuse(Tov_Language.STR("value_menu_pvp_empty"));
        }
        else
        {
            SaveSlot();
            ChangePage(Tov_PvpPageType.MatchLobby);
        }
    }

    /// <summary>Saves the squad. If that fails, the player is told, and the next search for an opponent saves it again.</summary>
    public virtual void SaveSlot()
    {
        isSquadChanged = false;

        // There is a strength for each squad of a mode. The arena has only one squad.
        this.Ask(PlayerSquad.Arena.SaveRequest(), apply: static answer => Tov_UserInfo.Instance.pvpHeroSlot.battlePoint[0] = answer.battle_point);
    }

    public virtual void OnBtnSeasonInfo() => seasonInfoPopup = Popups.Open<Tov_Popup_PvpSeasonInfo>();

    public void CloseSeasonInfo() => seasonInfoPopup?.Close();

    public override void BackButton() => OnBtnBack();

    public void OnBtnBack()
    {
        if (CloseNotice())
        {
            return;
        }

        if (curPageType == Tov_PvpPageType.Formation)
        {
            Tov_MainUI.Instance.BackMenu();
        }
        else
        {
            bool cameFromRanking = curPageType == Tov_PvpPageType.RankerRecord;
            ChangePage(cameFromRanking ? Tov_PvpPageType.Ranking : Tov_PvpPageType.Formation);
        }
    }
}
