using Stagecraft;

namespace Hollin.TovRPG;

// The back key, and the way back through the menus.
public sealed partial class Tov_MainUI
{
    /// <summary>
    /// The errand on which the player is, such as one to the shop for gold. Going back leads to where it began. Without an errand it is null.
    /// </summary>
    private Errand? errand;

    /// <summary>The question whether to quit.</summary>
    private Tov_Popup_Message? messagePopup;

    /// <summary>Hands the back key to the popups, and then to the menus. While a guide is talking the key does nothing.</summary>
    private void PressBack()
    {
        if (!Tov_TutorialManager.Instance.tutorialStart && !Tov_MessageManager.Instance.BackKey())
        {
            BackButton();
        }
    }

    /// <summary>Acts on the back key when there is no popup that it closes.</summary>
    public void BackButton()
    {
        // There is no menu and no chat yet while the scene is still loading, and a menu on its way isn't left before it is there.
        if (IsLoading || indicatorShow || curMenu == null || IsChanging)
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

    /// <summary>Goes back from the menu that shows. Menus whose pages need the back key themselves call it only when they have none left.</summary>
    public void BackMenu()
    {
        if (!CheckMayLeave())
        {
            return;
        }

        switch (curMenuType)
        {
            case not Tov_MenuType.Lobby when errand is { } from:
                // Everything down to that menu comes off the stack, and the menu itself too: the change puts it on again. What lies below it stays, since some
                // menus lead back there.
                while (menuStack.TryPop(out Tov_MenuType left) && left != from.Menu)
                {
                }

                ChangeMenu(from.Menu, from.Deep);

                // That menu may itself have been the end of an errand, which goes on now.
                errand = from.Outer;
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
            default:
                Tov_MenuType previous = Tov_MenuType.Lobby;
                if (menuStack.Count > 1)
                {
                    // The menu that shows comes off the stack, and the one before it too: the change puts that on again.
                    menuStack.Pop();
                    previous = menuStack.Pop();
                }

                ChangeMenu(previous);
                break;
        }
    }

    /// <summary>Goes to the lobby at once, past all menus on the way.</summary>
    public void BackToLobby() => ChangeMenu(Tov_MenuType.Lobby);

    /// <summary>
    /// Leads to a menu for something that the player lacks in the present one. Going back then leads to the present one again if it has a
    /// <see cref="WayBack"/>, and to the lobby otherwise.
    /// </summary>
    public void GoOnErrand(Tov_MenuType type, int deep = 0)
    {
        // Somebody who is on such an errand already, and goes to another tab of the same menu, keeps the way back.
        Errand? from = curMenuType == type ? errand : WayBack();
        ChangeMenu(type, deep);

        // Every change of the menu ends the present errand, so this one is noted after it.
        errand = from;
    }

    /// <summary>Goes on from the world's map to the menu for which somebody was led there. The way back stays that of the errand.</summary>
    public void PassOn(Tov_MenuType type, int deep = 0)
    {
        Errand? from = errand;
        ChangeMenu(type, deep);
        errand = from;
    }

    /// <summary>An errand from the menu that shows, which leads back there. Null if it doesn't.</summary>
    private Errand? WayBack() => curMenuType switch
    {
        // These open from the world's map, which goes on to the menu that it is given.
        Tov_MenuType.ScenarioMap or Tov_MenuType.WeekDungeon or Tov_MenuType.Top or Tov_MenuType.Exploration =>
            new(Tov_MenuType.World, (int)curMenuType, Outer: null),
        Tov_MenuType.World or Tov_MenuType.Pvp or Tov_MenuType.Guild or Tov_MenuType.GuildShop => new(curMenuType, curMenu!.Deep, Outer: null),

        // Errands lead to these, and others begin there.
        Tov_MenuType.Hero or Tov_MenuType.Equipment or Tov_MenuType.Shop => new(curMenuType, curMenu!.Deep, errand),
        _ => null,
    };

    /// <summary>Asks whether the player wants to quit.</summary>
    public void ApplicationQuitMessage() =>
        messagePopup = Popups.ConfirmEnd(Tov_Language.STR(MessageKey.QuitGame), "Text_title_quit", ApplicationQuit);

    public void ApplicationQuit()
    {
        PopupClose();
        Stage.Device.Quit();
    }

    /// <summary>Closes the question whether to quit.</summary>
    public void PopupClose() => Tov_MessageManager.Instance.ClosePopup(messagePopup);

    /// <param name="Menu">The menu from which the errand led to another one.</param>
    /// <param name="Deep">The menu or the page inside it.</param>
    /// <param name="Outer">The errand that had led there, if one had.</param>
    private sealed record Errand(Tov_MenuType Menu, int Deep, Errand? Outer);
}
