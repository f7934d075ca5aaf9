using Hollin.TovRPG;
using Playtest;
using Stagecraft;

namespace Bench.Month;

/// <summary>Leads the player from any screen to the one that it wants.</summary>
internal sealed class Ways(Hands hands)
{
    private static Tov_MenuUI? Menu => Tov_MainUI.InstanceOrNone?.curMenu;

    /// <summary>Goes home and closes everything that lies over the lobby.</summary>
    public Tov_LobbyUI ToLobby()
    {
        hands.Repeat("the lobby", IsLobbyFree, StepHome);
        return (Tov_LobbyUI)Menu!;
    }

    /// <summary>Whether the lobby shows and nothing lies over it.</summary>
    private bool IsLobbyFree() => Menu is Tov_LobbyUI && hands.TopPopup == null && hands.CanTouch(hands.Find("world"));

    /// <summary>Does one thing that leads towards the lobby: closes what is in the way, or touches "home", or else goes back.</summary>
    private void StepHome()
    {
        PlaytestException.ThrowUnless(hands.Scene != Tov_GameManager.Scene.Title, "The player was logged out.");
        if (hands.Dismiss() || hands.TouchFirst(hands.Find("home")))
        {
            return;
        }

        // In the free lobby, going back would ask whether to end the game.
        bool isSomethingOpen = Menu is not Tov_LobbyUI || hands.Stage.Find<Tov_SidePanel>() != null;
        if (isSomethingOpen)
        {
            hands.PressBack();
        }
    }

    /// <summary>Opens a menu, a side panel or a popup by its button in the lobby, unless it is open.</summary>
    public TScreen FromLobby<TScreen>(string button)
        where TScreen : Component
    {
        if (hands.Stage.Find<TScreen>() == null)
        {
            ToLobby();
        }

        return Open<TScreen>(button);
    }

    /// <summary>Opens a place on the world's map, unless it is open.</summary>
    public TScreen FromWorld<TScreen>(string button)
        where TScreen : Component
    {
        if (hands.Stage.Find<TScreen>() == null)
        {
            ToLobby();
            Open<Tov_WorldMenuUI>("world");
        }

        return Open<TScreen>(button);
    }

    /// <summary>Taps a button of the present screen and waits for the screen that it opens.</summary>
    public TScreen Open<TScreen>(string button)
        where TScreen : Component
    {
        hands.TapUntil(button, () => hands.Stage.Find<TScreen>() != null);
        hands.HearOut();
        return hands.Stage.Find<TScreen>() ?? throw hands.DeadEnd($"saw {typeof(TScreen).Name} close by itself");
    }

    /// <summary>Opens a hero's page. The list loads all heroes anew on the way, so from here on the page's own record of the hero counts.</summary>
    public Tov_HeroMenuInfoUI ToHero(Tov_InvenHeroData hero)
    {
        hands.Repeat("the list of heroes", () => hands.Stage.Find<Tov_HeroMenuInfoUI>() == null, hands.PressBack);
        Tov_HeroMenuUI menu = FromLobby<Tov_HeroMenuUI>("heroes");
        Select(menu.tabs, (int)Tov_HeroMenuUI.TapType.Hero);
        hands.TapCell<Tov_HeroInvenItem>(menu.inventory.scrollView, cell => !cell.emptySlot && cell.invenId == hero.invenKey);
        hands.Await("the hero's page", () => hands.Stage.Find<Tov_HeroMenuInfoUI>() != null);
        return hands.Stage.Find<Tov_HeroMenuInfoUI>()!;
    }

    public void Select(TabGroup tabs, int tab)
    {
        hands.TapUntil($"tab {tab} of {tabs.Node.Path}", () => tabs.Tabs[tab].Node, () => tabs.Selected == tab);
        hands.Settle();
    }

    /// <summary>Makes a squad consist of these heroes.</summary>
    public void Arrange(SquadEditor editor, Tov_InvenHeroData[] heroes)
    {
        // First those leave whom the player doesn't want.
        const int EmptySlot = 0;
        int[] wanted = [.. heroes.Select(static hero => hero.invenKey)];
        foreach ((int slot, int key) in editor.Squad.Keys.Index())
        {
            if (key != EmptySlot && !wanted.Contains(key))
            {
                // In some editors a tap on the slot removes its hero, and in others a button beside it does.
                Node place = editor.heroSlot[slot].Node;
                hands.TapUntil(place.Path, () => editor.tapRemoves ? place : place.FindBelow("remove"), () => !editor.Squad.Keys.Contains(key));
            }
        }

        foreach (Tov_InvenHeroData hero in heroes)
        {
            hands.TapUntil(
                $"hero {hero.heroId} in the squad's list",
                () => editor.inventory.GetInvenItem(hero.invenKey)?.heroIcon?.Node,
                () => editor.Squad.Keys.Contains(hero.invenKey));
        }
    }
}
