using Stagecraft;

namespace Hollin.TovRPG;

// The menus. A change takes three steps: ChangeMenu checks that the new menu can be opened, Change closes the old one, on some ways behind a curtain, and
// SetMenu opens the new one.
public sealed partial class Tov_MainUI
{
    /// <summary>The seconds for which the first menu settles before the loading screen goes.</summary>
    private const float SettleTime = 0.2f;

    /// <summary>The most seconds for which the loading screen then waits for the server.</summary>
    private const float LongestLoading = 5;

    /// <summary>The longest time between two presses of somebody who goes on pressing, in frames: 0.7 s.</summary>
    private const int PressPause = (int)(0.7f * Clock.FramesPerSecond);

    /// <summary>
    /// The menus that have been made. Some stand in the main UI's template, and that of the heroes is added at the start. The others are added when they are
    /// first opened.
    /// </summary>
    public Dictionary<Tov_MenuType, Tov_MenuUI> menus = [];

    [State]
    public Tov_MenuType curMenuType;

    [State]
    public Tov_MenuUI? curMenu;

    /// <summary>The menus that were opened, the newest on top. Going back takes them off again.</summary>
    [State]
    public Stack<Tov_MenuType> menuStack = new();

    /// <summary>The curtain that falls between some menus.</summary>
    private Tov_MenuLoading? menuLoading;

    /// <summary>
    /// Whether the loading screen still covers the way to the menu that the scene change has asked for. Until it is gone, nobody asks the server for anything
    /// that this menu doesn't need, since the answers come one after the other.
    /// </summary>
    public bool IsLoading { get; private set; }

    /// <summary>The frame in which the loading screen began to wait for that menu.</summary>
    private long loadingSince;

    /// <summary>Takes the loading screen down, once that has begun.</summary>
    private Routine? loadingEnd;

    /// <summary>
    /// The numbers of the newest change of menus, and of the last one that has opened its menu. By the first, a change that waits for its curtain sees whether
    /// a newer one has begun.
    /// </summary>
    private int newestChange, doneChange;

    /// <summary>Whether the menu that was asked for last hasn't opened yet.</summary>
    public bool IsChanging => doneChange != newestChange;

    /// <summary>Prepares all menus, and hides them.</summary>
    private void PrepareMenus()
    {
        menuLoading = Stage.Find<Tov_MenuLoading>();
        foreach (Tov_MenuUI menu in menus.Values.ToArray())
        {
            menu.Init();
            menu.HideMenu();
        }

        // The heroes' menu is the one that players open most often, so it must not keep them waiting.
        if (!menus.ContainsKey(Tov_MenuType.Hero))
        {
            LoadMenu(Tov_MenuType.Hero);
            menus.GetValueOrDefault(Tov_MenuType.Hero)?.HideMenu();
        }

        if (!HasMenu(startType))
        {
            startType = Tov_MenuType.Lobby;
            startDeep = Tov_MenuType.None;
        }
    }

    /// <summary>Makes a menu from its template.</summary>
    public void LoadMenu(Tov_MenuType type)
    {
        if (MenuTemplates.Of(type) is { } template
            && Tov_AssetLoader.Instance.InstantiateFromFile("menuui", template)?.Get<Tov_MenuUI>() is { } menu)
        {
            menus[type] = menu;
            menu.Init();
        }
        else
        {
            LogMissing(type);
        }
    }

    private bool HasMenu(Tov_MenuType type) => type == Tov_MenuType.None || menus.ContainsKey(type) || MenuTemplates.Of(type) != null;

    private static void LogMissing(Tov_MenuType type) => Log.Error($"MenuUI Load Error {type}");

    /// <summary>Changes the menu, for every screen. Of two quick changes the later one counts.</summary>
    /// <param name="deep">Where the menu opens; see <see cref="Tov_MenuUI.SetMenu"/>.</param>
    public void ChangeMenu(Tov_MenuType type, int deep = 0)
    {
        if (!HasMenu(type))
        {
            HideStartLoading();
            LogMissing(type);
        }
        else if (CheckMayLeave())
        {
            // A new way ends an errand. GoOnErrand notes its own way back after this call.
            errand = null;
            StartRoutine(Change(type, deep, ++newestChange));
        }
    }

    /// <summary>Whether the menu that shows can be left now. If it can't, the player is told why.</summary>
    private bool CheckMayLeave()
    {
        bool mayLeave = curMenu is not { MayLeave: false };
        if (!mayLeave)
        {
            Popups.Toast(Tov_Language.STR(MessageKey.CollectionIsLoading));
        }

        return mayLeave;
    }

    /// <summary>Changes the menu, behind a curtain if one falls on this way.</summary>
    /// <param name="type">The menu to open.</param>
    /// <param name="deep">The page in it.</param>
    /// <param name="number">The number of this change.</param>
    private IEnumerator<Wait> Change(Tov_MenuType type, int deep, int number)
    {
        if (!IsLoading && menuLoading.Exists() && FallsCurtain(curMenuType, type))
        {
            yield return Wait.For(StartRoutine(menuLoading.LoadWL()));
            if (number != newestChange)
            {
                yield break;
            }
        }

        // A side panel belongs to the menu below it, so it closes too.
        mailboxWayBack = null;
        OpenedPanel?.Node.SetActive(false);
        curMenu?.HideMenu();
        doneChange = number;
        SetMenu(type, deep);
        if (IsLoading)
        {
            yield return Wait.Seconds(SettleTime);
            if (number == newestChange)
            {
                HideStartLoading();
            }
        }
    }

    /// <summary>Whether a curtain covers the screen on the way from one menu to another.</summary>
    private static bool FallsCurtain(Tov_MenuType from, Tov_MenuType to)
    {
        bool leadsToCollection = to is Tov_MenuType.HeroCollection or Tov_MenuType.EquipCollection;
        bool leadsFromLobbyToWorld = from == Tov_MenuType.Lobby && to == Tov_MenuType.World;
        bool leadsToPlaceInWorld = from == Tov_MenuType.World && to != Tov_MenuType.Lobby;
        return leadsToCollection || leadsFromLobbyToWorld || leadsToPlaceInWorld;
    }

    /// <summary>Opens a menu at once, without hiding the one that shows.</summary>
    /// <param name="type">The menu. <see cref="Tov_MenuType.None"/> opens nothing.</param>
    /// <param name="deep">A page, a tab or a menu inside it. Each menu has its own numbers.</param>
    public void SetMenu(Tov_MenuType type, int deep)
    {
        Tov_MenuUI? menu = null;
        if (type != Tov_MenuType.None)
        {
            if (!menus.ContainsKey(type))
            {
                LoadMenu(type);
            }

            if (!menus.TryGetValue(type, out menu))
            {
                return;
            }

            curMenu = menu;
        }

        if (type == Tov_MenuType.Lobby)
        {
            // No way back leads past the lobby.
            menuStack.Clear();
        }

        menuStack.Push(type);
        curMenuType = type;
        if (type == Tov_MenuType.Lobby && menus.GetValueOrDefault(Tov_MenuType.World) is Tov_WorldMenuUI world)
        {
            // Whichever way has led here, the next one into the world begins with its whole map.
            world.ShowWholeMap();
        }

        // The world menu may only be on the way to another, whose music begins now.
        bool leadsOn = type == Tov_MenuType.World && deep != 0;
        PlayMusic(leadsOn ? (Tov_MenuType)deep : type);
        menu?.SetMenu(deep);
        if (Tov_UserInfo.Instance.missionManager.CheckMissionClear())
        {
            redMark_mission.SetActive(true);
        }
    }

    /// <summary>Covers the way to the menu that the scene change has asked for.</summary>
    private void ShowStartLoading()
    {
        IsLoading = true;
        loadingSince = Stage.Clock.Frame;
        Tov_GameManager.Instance.KeepLoadingUI();
    }

    /// <summary>Takes the loading screen down once the menu that the scene change asked for has opened and can be used.</summary>
    public void HideStartLoading()
    {
        if (IsLoading)
        {
            loadingEnd ??= StartRoutine(EndStartLoading());
        }
    }

    /// <summary>Whether an answer is missing that the player would have to wait for, or that brings numbers for the menu.</summary>
    private bool IsMenuAsking => BusySign.IsShown || Tov_Network.Instance.openRequests.Exists(request => request.Screen == curMenu);

    /// <summary>
    /// Ends the loading screen when the menu has the answers to what it asks the server for at once. It must not hide a message, such as that the server can't
    /// be reached.
    /// </summary>
    private IEnumerator<Wait> EndStartLoading()
    {
        // The menu may ask the server only in its first frame.
        yield return Wait.Frame;
        double latest = Stage.Clock.Time + LongestLoading;
        yield return Wait.Until(() => !IsMenuAsking || Tov_MessageManager.Instance.IsPopupOpen || Stage.Clock.Time > latest);
        IsLoading = false;
        if (Stage.Input.LastPointerPress > Math.Max(loadingSince, Stage.Clock.Frame - PressPause))
        {
            // Whoever still presses "Next" must not press what now comes up at the same place, such as the start of another fight.
            Stage.Input.TakeBySurprise();
        }

        Tov_GameManager.Instance.EndLoadingUI();
    }

    // The rest is reserved: no button leads to it.

    /// <summary>Tells the player that the game doesn't have a feature.</summary>
    public static void ShowNotOpen() => Popups.Message(Tov_Language.STR("Text_not_open"));

    /// <summary>Resets the menu that shows.</summary>
    public void ResetCurMenu() => curMenu?.Reset();
}
