/*
 * Drives the lobby's main UI through its menus and checks where the player ends up. Tests put
 * menus on the stage with AddMenu, change them with ChangeMenu, SetMenu, GoOnErrand or the back
 * key, and then let simulated seconds pass, because some changes wait behind a curtain, the node
 * called "toWorld". What happened is read from the menus' Opened lists, which hold the page of
 * each opening, and from UI.menuStack, which lists the newest menu first. The Open helper skips
 * the curtain when a test only needs a starting place. Two tests on the loading screen build a
 * second stage that has not opened its lobby yet.
 */
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Lobby;

public sealed class MenuTests : IDisposable
{
    /// <summary>Seconds in which a curtain is still falling, and those in which it has fallen and opened again.</summary>
    private const float CurtainFalls = 0.3f, CurtainFallsAndOpens = 2;

    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so each one starts with its own
    /// lobby, and Dispose ends it afterwards.
    /// </summary>
    private readonly LobbyStage lobby = new();

    private Tov_MainUI UI => lobby.UI;

    /// <summary>Whether the curtain shows, on its way or closed.</summary>
    private bool IsCurtainDown => lobby.Stage.FindNode("toWorld") != null;

    public void Dispose() => lobby.Dispose();

    /// <summary>The way to the world waits for a curtain. The way to the heroes has none.</summary>
    [Fact]
    public void A_change_without_a_curtain_replaces_one_that_waits_for_it()
    {
        const int HeroPage = 3;
        TestMenu world = lobby.AddMenu(Tov_MenuType.World);
        TestMenu hero = lobby.AddMenu(Tov_MenuType.Hero);
        UI.ChangeMenu(Tov_MenuType.World);
        // After 0.3 seconds the curtain is still on its way down, so the world menu is only
        // pending. Waiting longer could open it and defeat the test.
        lobby.Stage.RunSeconds(CurtainFalls);
        Assert.True(IsCurtainDown);
        UI.ChangeMenu(Tov_MenuType.Hero, HeroPage);
        lobby.Stage.RunSeconds(CurtainFallsAndOpens);
        // The two seconds would have been enough for the first change to finish. An empty list
        // therefore shows that it was dropped, not merely delayed.
        Assert.Empty(world.Opened);
        Assert.Equal([HeroPage], hero.Opened);
        Assert.False(IsCurtainDown);
        Assert.Equal([Tov_MenuType.Hero, Tov_MenuType.Lobby], UI.menuStack);
    }

    [Fact]
    public void Of_two_changes_behind_a_curtain_the_later_one_counts_and_the_curtain_falls_anew()
    {
        const int FirstPage = 1, LaterPage = 2;
        TestMenu world = lobby.AddMenu(Tov_MenuType.World);
        UI.ChangeMenu(Tov_MenuType.World, FirstPage);
        lobby.Stage.RunSeconds(CurtainFalls);
        UI.ChangeMenu(Tov_MenuType.World, LaterPage);
        lobby.Stage.RunSeconds(CurtainFalls);
        // By now 0.6 seconds have passed since the first change but only 0.3 since the second.
        // Neither page has opened, and from here only the later one may.
        Assert.Empty(world.Opened);
        lobby.Stage.RunSeconds(CurtainFallsAndOpens);
        Assert.Equal([LaterPage], world.Opened);
        Assert.False(IsCurtainDown);
        // World is on the stack once, although it was asked for twice.
        Assert.Equal([Tov_MenuType.World, Tov_MenuType.Lobby], UI.menuStack);
    }

    /// <summary>
    /// The direction counts: Lobby to World has a curtain, World to Lobby has none. The last row
    /// shows that a menu opened from another one doesn't need a curtain either.
    /// </summary>
    [Theory]
    [InlineData(Tov_MenuType.Lobby, Tov_MenuType.World, true)]
    [InlineData(Tov_MenuType.World, Tov_MenuType.Lobby, false)]
    [InlineData(Tov_MenuType.Lobby, Tov_MenuType.Hero, false)]
    [InlineData(Tov_MenuType.World, Tov_MenuType.ScenarioMap, true)]
    [InlineData(Tov_MenuType.Hero, Tov_MenuType.HeroCollection, true)]
    [InlineData(Tov_MenuType.Guild, Tov_MenuType.GuildShop, false)]
    public void The_curtain_falls_on_the_way_to_the_world_to_its_modes_and_to_the_books(Tov_MenuType from, Tov_MenuType to, bool falls)
    {
        // The seconds in which the curtain falls and the menus change behind it, and those until it has begun to open.
        const float Falling = 0.9f, Opening = 0.15f;
        // Opening the starting place at once keeps its own curtain, if it has one, out of the
        // measurement below.
        Open(from);
        TestMenu next = lobby.AddMenu(to);
        UI.ChangeMenu(to);
        // Checked before any time passes: either the curtain has begun to fall and the next menu
        // is still hidden, or there is no curtain and the menu shows immediately.
        Assert.Equal((falls, !falls), (IsCurtainDown, next.IsShown));
        lobby.Stage.RunSeconds(Falling);
        Assert.True(next.IsShown);
        Assert.Equal(falls, IsCurtainDown);
        if (falls)
        {
            // The opening curtain lets presses through to what it already shows.
            ClearArea cover = lobby.Stage.FindNode("toWorld")!.Get<ClearArea>()!;
            // At 0.9 seconds the menu has already changed, but the cover still catches presses. At
            // 1.05 seconds it must let them through, although the curtain can still be found.
            Assert.True(cover.TakesPointer);
            lobby.Stage.RunSeconds(Opening);
            Assert.True(IsCurtainDown);
            Assert.False(cover.TakesPointer);
        }

        lobby.Stage.RunSeconds(1);
        Assert.False(IsCurtainDown);
    }

    [Theory]
    [InlineData(1024, 768)]
    [InlineData(1280, 720)]
    [InlineData(2560, 1080)]
    public void The_halves_of_the_curtain_meet_in_the_middle_of_every_window(int width, int height)
    {
        // Long enough for both halves to come to rest, and too short for the curtain to open
        // again.
        const float Closed = 0.6f;
        lobby.Stage.Screen.Resize(width, height);
        lobby.AddMenu(Tov_MenuType.World);
        UI.ChangeMenu(Tov_MenuType.World);
        lobby.Stage.RunSeconds(Closed);
        Node curtain = lobby.Stage.FindNode("toWorld")!;
        (float start, float end) = Sides(curtain);
        (float left, float middleOfLeft) = Sides(curtain.Find("left")!);
        (float middleOfRight, float right) = Sides(curtain.Find("right")!);
        // The middle is taken from the curtain's own sides, so the check holds for any window. If
        // the curtain reached from 0 to 1280, the right half would have to begin at exactly 640
        // and the left one to end between 640 and 642.
        float middle = (start + end) / 2;

        // The left half reaches a little under the right one.
        Assert.Equal((start, middle, end), (left, middleOfRight, right));
        Assert.InRange(middleOfLeft - middle, 0, 2);

        // Areas are in each node's own coordinates. Only after the change to world coordinates can
        // the sides of the curtain and of its halves be compared.
        static (float Left, float Right) Sides(Node node) => (node.ToWorld(node.Place!.Area.Min).X, node.ToWorld(node.Place.Area.Max).X);
    }

    /// <summary>
    /// Each press takes the newest menu off the stack: Guild, World, Lobby becomes World, Lobby and
    /// then Lobby alone.
    /// </summary>
    [Fact]
    public void The_back_key_leads_to_where_the_player_came_from()
    {
        Open(Tov_MenuType.World);
        Open(Tov_MenuType.Guild);
        lobby.Back();
        Assert.Equal([Tov_MenuType.World, Tov_MenuType.Lobby], UI.menuStack);
        lobby.Back();
        Assert.Equal([Tov_MenuType.Lobby], UI.menuStack);
    }

    [Fact]
    public void Whoever_came_from_nowhere_gets_to_the_lobby()
    {
        // Without this the lobby would lie beneath the guild shop, and the back key would get
        // there by the ordinary way.
        UI.menuStack.Clear();
        Open(Tov_MenuType.GuildShop);
        lobby.Back();
        Assert.Equal(Tov_MenuType.Lobby, UI.curMenuType);
    }

    [Fact]
    public void The_arena_is_a_place_of_the_world_and_always_leads_back_there()
    {
        Open(Tov_MenuType.Pvp);
        lobby.Back();
        lobby.Stage.RunSeconds(CurtainFallsAndOpens);
        // World stands alone: neither the arena nor the lobby from which it was opened stays on
        // the stack.
        Assert.Equal([Tov_MenuType.World], UI.menuStack);
    }

    /// <summary>
    /// Left by itself, the arena leads back to the world. An errand overrides that: from the shop
    /// the key leads to the heroes, and from there to the arena where the first errand began.
    /// </summary>
    [Fact]
    public void An_errand_within_an_errand_leads_back_to_both()
    {
        // From the arena somebody is led to the heroes, and lacks gold there.
        lobby.AddMenu(Tov_MenuType.Hero);
        lobby.AddMenu(Tov_MenuType.Shop);
        Open(Tov_MenuType.Pvp);
        UI.GoOnErrand(Tov_MenuType.Hero);
        // Each step gets time for a curtain to fall and open, so that the next one starts from a
        // menu that has really changed.
        lobby.Stage.RunSeconds(CurtainFallsAndOpens);
        UI.GoOnErrand(Tov_MenuType.Shop);
        lobby.Stage.RunSeconds(CurtainFallsAndOpens);
        lobby.Back();
        lobby.Stage.RunSeconds(CurtainFallsAndOpens);
        Assert.Equal(Tov_MenuType.Hero, UI.curMenuType);
        lobby.Back();
        lobby.Stage.RunSeconds(CurtainFallsAndOpens);
        Assert.Equal(Tov_MenuType.Pvp, UI.curMenuType);
    }

    [Fact]
    public void The_back_key_asks_popups_then_side_panels_then_the_menu()
    {
        // A bare panel stands in the mailbox's place. It starts out inactive, so that it is
        // OnBtnMailBox that shows it.
        var panel = (Tov_SidePanel)lobby.Stage.Create("Panel").Add(new Tov_SidePanel());
        panel.Node.SetActive(false);
        UI.mailBox = panel;
        UI.OnBtnMailBox();
        UI.ShowIndicator();
        lobby.Messages.SetMessagePopup("Question");

        // While the busy sign shows, only popups hear the key.
        lobby.Back();
        Assert.Empty(lobby.ReadPopups());
        lobby.Back();
        // The popup is gone since the first press. The second one finds only the panel, which must
        // stay because the busy sign is still up.
        Assert.True(panel.Node.ActiveSelf);
        UI.HideIndicator();
        lobby.Back();
        Assert.False(panel.Node.ActiveSelf);
        // The press that closed the panel went no further. Had it reached the lobby menu too, the
        // question whether to quit would be open now.
        Assert.Empty(lobby.ReadPopups());
    }

    [Fact]
    public void While_a_guide_leads_the_back_key_does_not_ask_whether_to_quit()
    {
        // The only difference from a plain press of the key in the lobby, which opens the
        // question.
        Tov_TutorialManager.Instance.tutorialStart = true;
        lobby.Back();
        Assert.Empty(lobby.ReadPopups());
    }

    [Fact]
    public void In_the_lobby_the_back_key_asks_whether_to_quit()
    {
        lobby.Back();
        Assert.Equal(["Quit the game? Quit Cancel"], lobby.ReadPopups());
        bool quits = false;
        // Listening begins before the first answer, so a Cancel that quits would be noticed as
        // well.
        lobby.Stage.Device.QuitAsked += () => quits = true;
        lobby.LetArrive();
        lobby.Tap("\"Cancel\"");
        Assert.False(quits);
        Assert.Empty(lobby.ReadPopups());
        lobby.Back();
        lobby.LetArrive();
        lobby.Tap("\"Quit\"");
        Assert.True(quits);
    }

    [Fact]
    public void A_menu_without_a_template_is_logged_and_changes_nothing()
    {
        // No AddMenu call has provided Formation. The error has to be announced before the change
        // that logs it.
        Errors.Expect("MenuUI Load Error Formation");
        UI.ChangeMenu(Tov_MenuType.Formation);
        Assert.Equal(Tov_MenuType.Lobby, UI.curMenuType);
    }

    [Fact]
    public void A_menu_that_is_busy_stays_and_the_player_is_told_why()
    {
        TestMenu book = Open(Tov_MenuType.HeroCollection);
        book.IsBusy = true;
        UI.ChangeMenu(Tov_MenuType.Lobby);
        Assert.True(book.IsShown);
        // One toast for the one refused change. The menu must also still be showing, not just be
        // named as the current one.
        Assert.Single(lobby.Messages.toastList);

        // The way back isn't lost by trying it too early.
        lobby.Back();
        Assert.Equal([Tov_MenuType.HeroCollection, Tov_MenuType.Lobby], UI.menuStack);
    }

    [Fact]
    public void After_a_battle_the_way_leads_through_the_world_menu_under_the_loading_screen()
    {
        // This stage doesn't open its lobby by itself, so the start values and menus can be set
        // before Init reads them.
        using var back = new LobbyStage(opens: false);
        Tov_GameManager manager = Tov_GameManager.Instance;
        manager.loadingUI = Tov_AssetLoader.Instance.InstantiateFromFile("interface", "LoadingUI")!.Get<Tov_LoadingUI>();
        manager.loadingUI!.Node.SetActive(false);
        TestMenu map = back.AddMenu(Tov_MenuType.ScenarioMap);
        TestMenu world = back.AddMenu(Tov_MenuType.World);
        // The world is opened first, with the number of the deeper menu as its page. That is how
        // it knows where to lead on to.
        back.UI.startType = Tov_MenuType.World;
        back.UI.startDeep = Tov_MenuType.ScenarioMap;

        // The world menu asks the server first, which takes half a second here. Then it opens the menu whose number it was given as its page.
        const float Answer = 0.5f;
        world.WhenOpened = () => world.After(Answer, () => back.UI.ChangeMenu((Tov_MenuType)world.Opened[0], 0));
        back.UI.Init();
        // At 0.4 seconds the answer is still 0.1 away. At 0.8 seconds, after the next run, the
        // answer and the 0.2 seconds of rest are both over, with 0.1 to spare.
        back.Stage.RunSeconds(Answer - 0.1f);
        Assert.True(manager.loadingUI.Node.IsActive);

        // The back key does nothing until the player sees where they are.
        back.Back();

        // The loading screen stays for another 0.2 seconds, in which the map comes to rest.
        back.Stage.RunSeconds(0.4f);
        Assert.True(map.IsShown);
        Assert.False(world.IsShown);
        Assert.False(manager.loadingUI.Node.IsActive);
    }

    [Fact]
    public void The_loading_screen_waits_for_the_servers_answers_but_hides_no_message()
    {
        using var back = new LobbyStage(opens: false);
        Tov_GameManager manager = Tov_GameManager.Instance;
        manager.loadingUI = Tov_AssetLoader.Instance.InstantiateFromFile("interface", "LoadingUI")!.Get<Tov_LoadingUI>();
        // The map takes hold of the busy sign and nothing here lets go of it, like an answer that
        // never comes. The world leads on without a wait, so after a second only the sign can be
        // keeping the loading screen up.
        back.AddMenu(Tov_MenuType.ScenarioMap).WhenOpened = static () => BusySign.Hold();
        TestMenu world = back.AddMenu(Tov_MenuType.World);
        world.WhenOpened = () => back.UI.ChangeMenu(Tov_MenuType.ScenarioMap);
        back.UI.startType = Tov_MenuType.World;
        back.UI.startDeep = Tov_MenuType.ScenarioMap;
        back.UI.Init();
        back.Stage.RunSeconds(1);
        Assert.True(manager.loadingUI!.Node.IsActive);
        Popups.Message("The server can't be reached.");
        back.Stage.RunSeconds(0.1f);
        Assert.False(manager.loadingUI.Node.IsActive);
    }

    /// <summary>
    /// Opened holds the shop's type as the page: the gold shop is missing because its press came at
    /// once after the first, while the item shop counts although the shop is already open.
    /// </summary>
    [Fact]
    public void Two_presses_open_the_shop_once()
    {
        TestMenu shop = lobby.AddMenu(Tov_MenuType.Shop);
        UI.ShopMenu((int)Tov_ShopType.GemShop);
        UI.ShopMenu((int)Tov_ShopType.GoldShop);

        // After half a second a press counts again.
        lobby.Stage.RunSeconds(0.6f);
        UI.ShopMenu((int)Tov_ShopType.ItemShop);
        Assert.Equal([(int)Tov_ShopType.GemShop, (int)Tov_ShopType.ItemShop], shop.Opened);
    }

    [Fact]
    public void Each_place_has_its_music_and_the_way_to_the_campaigns_map_has_none()
    {
        const string Lobby = "bg02", LobbyAtNight = "bg02-night", Shop = "bg26";
        Assert.Equal(Lobby, Tune());
        // The clock is set to 22:00 before Init, which chooses the tune anew. The world then
        // shares the lobby's night tune, while the shop plays bg26 at this hour too.
        lobby.Stage.Clock.Calendar = static () => new DateTime(2026, 5, 4, 22, 0, 0);
        lobby.AddMenu(Tov_MenuType.Shop);
        lobby.AddMenu(Tov_MenuType.World);
        UI.Init();
        Assert.Equal(LobbyAtNight, Tune());
        UI.SetMenu(Tov_MenuType.Shop, 0);

        // The world menu brings no music of its own when it only leads on to the map, so that of the shop goes on.
        UI.SetMenu(Tov_MenuType.World, (int)Tov_MenuType.ScenarioMap);
        Assert.Equal(Shop, Tune());
        UI.SetMenu(Tov_MenuType.World, 0);
        Assert.Equal(LobbyAtNight, Tune());

        static string Tune() => Tov_SoundManager.Instance.musicPlayer!.Clip!.Name;
    }

    /// <summary>Changes at once to a menu without content.</summary>
    private TestMenu Open(Tov_MenuType type)
    {
        TestMenu menu = lobby.AddMenu(type);
        // SetMenu is called directly, without ChangeMenu, so the current menu is hidden here
        // first. There must be a current menu. The new one gets page 0.
        UI.curMenu!.HideMenu();
        UI.SetMenu(type, 0);
        return menu;
    }
}
