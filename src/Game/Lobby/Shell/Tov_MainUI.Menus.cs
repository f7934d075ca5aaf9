using Stagecraft;

namespace Hollin.TovRPG;

// Menus, and the way back through them.
public sealed partial class Tov_MainUI
{
    /// <summary>The seconds for which the first menu settles before the loading screen goes.</summary>
    private const float SettleTime = 0.2f;

    /// <summary>The menus that have been made. Some stand in the main UI's template, the others are added when they are first opened.</summary>
    public Dictionary<Tov_MenuType, Tov_MenuUI> menus = [];

    [State]
    public Tov_MenuType curMenuType;

    [State]
    public Tov_MenuUI? curMenu;

    /// <summary>The menus that were opened, the newest on top. Going back takes them off again.</summary>
    [State]
    public Stack<Tov_MenuType> menuStack = new();

    private Tov_MenuLoading? menuLoading;

    /// <summary>Whether the loading screen still covers the way to the menu that the scene change has asked for.</summary>
    private bool loadingShow;

    /// <summary>The number of the newest change of menus. An older one that still waits finds out by it that it is out of date.</summary>
    private int newestChange;

    /// <summary>The number of the last change that has opened its menu.</summary>
    private int doneChange;

    /// <summary>The menu from which an errand led to the shop or to the heroes, and the menu inside it. Going back leads there.</summary>
    private (Tov_MenuType Menu, int Deep)? errand;

    private bool IsChanging => doneChange != newestChange;

    /// <summary>Opens a menu at once, without hiding the one that shows.</summary>
    /// <param name="type">The menu. <see cref="Tov_MenuType.None"/> opens nothing.</param>
    /// <param name="deep">A page, a tab or a menu inside it. Each menu has its own numbers.</param>
    public void SetMenu(Tov_MenuType type, int deep)
    {
        if (type != Tov_MenuType.None)
        {
            if (!menus.ContainsKey(type))
            {
                LoadMenu(type);
            }

            if (!menus.TryGetValue(type, out Tov_MenuUI? menu))
            {
                return;
            }

            curMenu = menu;
        }

        menuStack.Push(type);
        curMenuType = type;

        // The world menu may only be on the way to another, whose music begins now.
        PlayMusic(type == Tov_MenuType.World && deep != 0 ? (Tov_MenuType)deep : type);
        if (type != Tov_MenuType.None)
        {
            curMenu!.SetMenu(deep);
        }

        if (Tov_UserInfo.Instance.missionManager.CheckMissionClear())
        {
            redMark_mission.SetActive(true);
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

    /// <summary>Changes the menu, for every screen. Of two quick changes the later one counts.</summary>
    /// <param name="deep">Where the menu opens; see <see cref="Tov_MenuUI.SetMenu"/>.</param>
    public void ChangeMenu(Tov_MenuType type, int deep = 0)
    {
        if (!HasMenu(type))
        {
            HideStartLoading();
            LogMissing(type);
        }
        else if (curMenu is { MayLeave: false })
        {
            Popups.Toast(Tov_Language.STR(MessageKey.CollectionIsLoading));
        }
        else
        {
            errand = null;
            StartRoutine(Change(type, deep, ++newestChange));
        }
    }

    /// <summary>
    /// Leads to a menu for something that the player lacks in the present one. Going back then leads to the present one again if it has a
    /// <see cref="WayBack"/>, and to the lobby otherwise.
    /// </summary>
    public void GoOnErrand(Tov_MenuType type, int deep = 0)
    {
        // Somebody who is on such an errand already, and goes to another tab of the same menu, keeps the way back.
        (Tov_MenuType Menu, int Deep)? from = curMenuType == type ? errand : WayBack();
        ChangeMenu(type, deep);
        errand = from;
    }

    /// <summary>Resets the menu that shows. Nothing calls it at present.</summary>
    public void ResetCurMenu() => curMenu?.Reset();

    /// <summary>Goes back from the menu that shows. Menus whose pages need the back key themselves call it only when they have none left.</summary>
    public void BackMenu()
    {
        switch (curMenuType)
        {
            case Tov_MenuType.Shop or Tov_MenuType.Hero when errand is { } from:
                // What lies below that menu stays, since some menus lead back to it.
                while (menuStack.TryPop(out Tov_MenuType left) && left != from.Menu)
                {
                }

                ChangeMenu(from.Menu, from.Deep);
                break;
            case Tov_MenuType.None or Tov_MenuType.Lobby:
                ApplicationQuitMessage();
                break;
            case Tov_MenuType.World or Tov_MenuType.Hero or Tov_MenuType.Shop or Tov_MenuType.Equipment:
                menuStack.Clear();
                ChangeMenu(Tov_MenuType.Lobby);
                break;
            case Tov_MenuType.ScenarioMap or Tov_MenuType.Pvp or Tov_MenuType.Top or Tov_MenuType.Exploration:
                menuStack.Clear();
                ChangeMenu(Tov_MenuType.World);
                break;

            // The guild's menus, the books and the dungeons of the weekdays lead back to wherever the player came from.
            case var _ when menuStack.Count < 2:
                ChangeMenu(Tov_MenuType.Lobby);
                break;
            default:
                // The menu that shows comes off the stack, and the one before it too: the change puts that on again.
                menuStack.Pop();
                ChangeMenu(menuStack.Pop());
                break;
        }
    }

    public void BackToLobby()
    {
        if (curMenuType is Tov_MenuType.Guild or Tov_MenuType.GuildShop or Tov_MenuType.GuildWar)
        {
            // The guild's menus lie over the world menu. Its part for the guild closes too, so that the next visit begins with the whole world.
            curMenu?.HideMenu();
            menus.GetValueOrDefault(Tov_MenuType.World)?.BackButton();
        }

        ChangeMenu(Tov_MenuType.Lobby);
    }

    /// <summary>Prepares all menus, and hides them.</summary>
    private void PrepareMenus()
    {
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
            (startType, startDeep) = (Tov_MenuType.Lobby, Tov_MenuType.None);
        }
    }

    /// <summary>How an errand from the menu that shows leads back there: the menu to open, and the one inside it. Null if it doesn't.</summary>
    private (Tov_MenuType Menu, int Deep)? WayBack() => curMenuType switch
    {
        Tov_MenuType.ScenarioMap or Tov_MenuType.WeekDungeon or Tov_MenuType.Top or Tov_MenuType.Exploration => (Tov_MenuType.World, (int)curMenuType),
        Tov_MenuType.World or Tov_MenuType.Hero or Tov_MenuType.Equipment or Tov_MenuType.GuildShop => (curMenuType, 0),
        Tov_MenuType.Guild when curMenu is Tov_GuildUI guild => (curMenuType, (int)guild.curPageType),
        _ => null,
    };

    private bool HasMenu(Tov_MenuType type) => type == Tov_MenuType.None || menus.ContainsKey(type) || MenuTemplates.Of(type) != null;

    private static void LogMissing(Tov_MenuType type) => Log.Error($"MenuUI Load Error {type}");

    /// <summary>Changes the menu, behind a curtain if one falls on this way.</summary>
    /// <param name="type">The menu to open.</param>
    /// <param name="deep">The page in it.</param>
    /// <param name="number">The number of this change.</param>
    private IEnumerator<Wait> Change(Tov_MenuType type, int deep, int number)
    {
        if (!loadingShow && menuLoading.Exists() && FallsCurtain(curMenuType, type))
        {
            yield return Wait.For(StartRoutine(menuLoading.LoadWL()));
            if (number != newestChange)
            {
                yield break;
            }
        }

        // A panel belongs to the menu below it.
        OpenedPanel?.Node.SetActive(false);
        curMenu?.HideMenu();
        doneChange = number;
        SetMenu(type, deep);
        if (loadingShow)
        {
            yield return Wait.Seconds(SettleTime);
            if (number == newestChange)
            {
                HideStartLoading();
            }
        }
    }

    /// <summary>Whether a curtain covers the screen on the way from one menu to another.</summary>
    private static bool FallsCurtain(Tov_MenuType from, Tov_MenuType to) =>
        to is Tov_MenuType.HeroCollection or Tov_MenuType.EquipCollection
        || (from == Tov_MenuType.Lobby && to == Tov_MenuType.World)
        || (from == Tov_MenuType.World && to != Tov_MenuType.Lobby);

    /// <summary>Takes the loading screen down once the menu that the scene change asked for has opened.</summary>
    public void HideStartLoading()
    {
        if (loadingShow)
        {
            loadingShow = false;
            Tov_GameManager.Instance.EndLoadingUI();
        }
    }

    /// <summary>Tells the player that the game doesn't have this feature. A few buttons answer so.</summary>
    public static void ShowNotOpen() => Popups.Message(Tov_Language.STR("Text_not_open"));
}
