using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The map of the world, with the ways to the campaign and to everything that it opens.</summary>
public sealed partial class Tov_WorldMenuUI : Tov_MenuUI
{
    /// <summary>What the player has of each. The purses show every change by themselves.</summary>
    public Purse goldNum, gemNum, ticketNum;

    /// <summary>The button that leads to the campaign. The main guide points at it.</summary>
    public Node scenarioButton;

    public Tov_TowerSelectPage towerSelect;

    public Tov_GuildWorld guildWorld;

    public Tov_GuideMissionPanel guideMissionPanel;

    [State]
    public Tov_MainUI mainUI;

    /// <summary>Whether the guild's part of the map shows.</summary>
    [State]
    public bool isGuildWorld;

    /// <summary>The menu to which the player is on the way through this one, as a <see cref="Tov_MenuType"/>.</summary>
    [State]
    public int deep;

    /// <summary>Whether that menu is being opened. <see cref="OnBtnPvp"/> then lets the player pass even after the season's end.</summary>
    [State]
    public bool isDeep;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private static Tov_ScenarioManager Campaign => Player.scenarioManager;

    public override void Init()
    {
        base.Init();
        mainUI = Tov_MainUI.Instance;
        ShowWholeMap();
        PrepareLocks();
    }

    /// <summary>Closes the guild's part and the choice of a tower, which otherwise stay open while the player is in other menus.</summary>
    public void ShowWholeMap()
    {
        towerSelect.OnClosePage();
        ShowGuildWorld(false);
    }

    public override void SetMenu(int deep)
    {
        base.SetMenu(deep);
        this.deep = deep;
        RequestStageList();
        bool guideShows = !Tov_TutorialManager.Instance.IsLeading;
        guideMissionPanel.Node.SetActive(guideShows);
        if (guideShows)
        {
            guideMissionPanel.SetMissionInfo();
        }

        // Nearly everybody goes on to the campaign, so its map is read while the player looks round.
        const float ReadingDelay = 1;
        After(ReadingDelay, static () => Tov_AssetLoader.Instance.GetObjectFromFile("menuui", MenuTemplates.Of(Tov_MenuType.ScenarioMap)!));
    }

    /// <summary>Closes the map. Whoever leaves it before the server has answered isn't led on any more.</summary>
    public override void HideMenu()
    {
        base.HideMenu();
        deep = 0;
    }

    public override void BackButton()
    {
        if (towerSelect.Node.ActiveSelf)
        {
            towerSelect.Back();
        }
        else if (isGuildWorld)
        {
            ShowGuildWorld(false);
        }
        else
        {
            base.BackButton();
        }
    }

    /// <summary>Loads how far the player is in the campaign, and then shows what depends on it.</summary>
    private void RequestStageList() => this.Ask(
        new Tov_NetStageList(),
        apply: static answer => Campaign.SetStageList(answer, chooseLastPlayed: true),
        show: _ =>
        {
            CheckContentsOpen();
            CheckLevelUp();
            OpenDeep();
            RequestTicketInfo();
        },
        failed: _ =>
        {
            Popups.Toast(Tov_Language.STR("Text_stages_failed"));
            OpenDeep();
        },
        busy: false,
        quiet: true);

    /// <summary>Goes on to the menu that <see cref="deep"/> names. After a battle it is the menu of the battle's mode.</summary>
    private void OpenDeep()
    {
        if (mainUI.IsChanging)
        {
            // The player has chosen another way since, and only waits for the curtain.
            deep = 0;
        }

        isDeep = true;
        switch ((Tov_MenuType)deep)
        {
            case Tov_MenuType.ScenarioMap or Tov_MenuType.WeekDungeon or Tov_MenuType.Top or Tov_MenuType.Exploration:
                mainUI.PassOn((Tov_MenuType)deep);
                break;
            case Tov_MenuType.Guild when Player.guildManager.isGuild:
                // Two ways lead here: the end of a raid, and the mark of the raid on a hero's cell. So the raid's page opens.
                ShowGuildWorld(true);
                mainUI.PassOn(Tov_MenuType.Guild, (int)Tov_GuildPage.PageType.Raid);
                break;
            case Tov_MenuType.Pvp:
                OnBtnPvp();
                break;
            case Tov_MenuType.Guild or Tov_MenuType.GuildWar:
                // Heroes keep the raid's mark when the player leaves the guild. It then leads only to the hub, which has a door to other guilds. As no further
                // menu opens now, nothing else would take the loading screen down.
                ShowGuildWorld(true);
                mainUI.HideStartLoading();
                break;
            default:
                mainUI.HideStartLoading();
                break;
        }

        isDeep = false;
        deep = 0;
        if (isGuildWorld)
        {
            PrepareGuildWorld();
        }
    }

    /// <summary>Fills the guild's part of the map. Its door to the raid stays closed while <see cref="raidAdjust"/> shows.</summary>
    private void PrepareGuildWorld() => guildWorld.SetInfo(mainUI, raidAdjust);

    private void ShowGuildWorld(bool show)
    {
        isGuildWorld = show;
        guildWorld.Node.SetActive(show);
    }

    /// <summary>Shows the time until the next ticket. Reserved: nothing calls it, since the purse shows every change by itself.</summary>
    public void TicketTimeCheck() => ticketNum.Refresh();
}
