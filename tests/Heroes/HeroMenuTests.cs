/*
 * Plays the hero menu by script, as a player would, and checks what the screen shows and what the
 * user's data holds afterwards. A test first starts a game, as a rule through Open, whose callback
 * prepares the account with heroes, goods or gauge steps. Then come scripts of tap, wait, gone and
 * expect lines. A later script goes on from the screen on which the one before it ended, so their
 * order matters. Several tests end with AssertMatchesServer, which compares the game's data with
 * the server's after something was spent or gained.
 */
using System.Numerics;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;
using static Tests.Heroes.HeroGame;

namespace Tests.Heroes;

public sealed class HeroMenuTests
{
    /// <summary>
    /// The same path can stand here five times because a chosen hero is then found under
    /// picks/picked, so the next tap lands on another one. Put into a longer script, the text gives
    /// five steps of its own.
    /// </summary>
    private const string PickFive = """
        tap picks/unpicked
        tap picks/unpicked
        tap picks/unpicked
        tap picks/unpicked
        tap picks/unpicked
        """;

    [Fact]
    public async Task The_page_of_a_hero_walks_through_the_filtered_list()
    {
        // With Colby there are five heroes, two of them of fire. The book has a reward for each.
        await using GameRun game = Open(static call => call.GiveHero(Colby));
        // The filter leaves Colby (hero1005) and Cinder. The arrows lead from Colby to Cinder,
        // back to Colby, and to Cinder again, so at least one press must wrap round an end of the
        // list. The shop is a detour that must return to the same hero's page.
        game.Play("""
            expect bookMark 5
            tap fire
            expect slots 2/60
            tap hero1005
            tap nextHero
            expect heroName Cinder
            tap previousHero
            tap previousHero
            expect heroName Cinder
            tap gold/plus
            wait Shop
            sleep 1
            key back
            expect heroName Cinder
            key back
            wait heroList
            sleep 0.2
            """);
        // Colby was tapped, but the arrows ended at Cinder. The list must have followed the page.
        Assert.Equal(Cinder, Menu.inventory.selectItem!.HeroID);
    }

    [Fact]
    public async Task Whoever_leaves_the_heroes_has_seen_the_new_ones_and_finds_no_filter_the_next_time()
    {
        await using GameRun game = Open(static call => call.GiveHero(Colby));
        // Guards the premise: with no new hero to begin with, the search for isNew below would
        // pass and prove nothing.
        Assert.NotEqual(0, HeroRedMarks.NewHeroes);
        // The menu is left from another tab with the filter still on, so leaving must clean up for
        // the list too.
        game.Play("""
            tap fire
            expect slots 2/60
            tap combineTab
            key back
            wait guideMission
            sleep 0.2
            """);
        // Asks the server's book, not the screen, so the game must have reported the heroes as
        // seen.
        Assert.False(game.Read(static call => call.Get<HeroBook>().list.Exists(static copy => copy.isNew)));
        // A filter that was still on would show 2/60 here.
        game.Play("""
            tap heroes
            expect slots 5/60
            """);
    }

    [Fact]
    public async Task A_mark_shows_who_can_be_overpowered()
    {
        await using GameRun game = Open(static call =>
        {
            call.GiveHero(Cinder);
            call.GiveHero(Rill).isLocked = true;
        });
        game.Play("tap markCopies");
        // Both Cinder and Rill now have a second copy, but Rill's is locked and can't be used up.
        // Of the two Cinders only the one in use gets the mark, which the next check confirms.
        Tov_HeroInvenItem marked = Assert.Single(Menu.inventory.items, static cell => cell.overPowerImage.ActiveSelf);
        Assert.Equal((Cinder, true), (marked.HeroID, marked.heroData!.isEquiped));

        // Without a free copy there is nobody to mark.
        Tov_UserInfo.Instance.heroInven.BestFirst().Last(static hero => hero.heroId == Cinder).isLock = true;
        // The marks are still on from the press above. The first tap takes them off, and the
        // second looks for copies again, now that the last free one is locked.
        game.Play("""
            tap markCopies
            tap markCopies
            wait "None of these heroes has a spare copy"
            """);
    }

    [Fact]
    public async Task Marks_show_where_a_hero_fights_and_lead_to_unlocked_modes()
    {
        const int Nobody = -1;
        await using GameRun game = Open(static call =>
            call.Get<SquadBook>().Set(SquadNumber.Tower, [1, Nobody, Nobody, Nobody, Nobody], call));
        // The tower shows its mark although the mode is locked, and pressing it brings only a
        // message. The menu stays open, so the campaign's mark can be tapped right after it.
        game.Play("""
            tap markModes
            tap tower/on
            wait "Still locked"
            tap campaign/on
            wait stage0 10
            gone busy
            # The way back leads past the world's map.
            key back
            wait markModes
            """);
    }

    [Fact]
    public async Task Retiring_gives_what_it_previews()
    {
        await using GameRun game = Open(static call =>
        {
            call.GiveHeroes(Rill, 2);
            call.GiveHero(Rill).isLocked = true;
            call.GiveHero(Rill).overpower = 1;
        });
        game.Play("""
            tap retireTab
            tap retireButton
            wait "Choose more heroes first."
            """);
        // Of eight heroes only the two plain Rills may be picked. The locked one, the overpowered
        // one and the four from the start are left out.
        Assert.Equal(2, Listed("picks"));

        // A hero of rank C without stars leaves 12 elixir and a stone. Of the eight heroes six stay.
        int elixir = User.Amount(Tov_Property.Upgrade_1);
        game.Play("""
            tap picks/unpicked/hero3001
            expect gifts/elixir 12

            # With a hero of the rank picked, its button puts all of them back. The next press picks them all.
            tap rankC
            expect chosen 0
            tap rankC
            expect gifts/elixir 24
            expect gifts/tide 2
            tap retireButton
            wait "Retire 2 of"
            tap ok
            expect Popup_DecompResult/elixir +24
            tap ok
            tap listTab
            expect slots 6/60
            """);
        // The elixir is compared with the amount noted before, but the stones are counted from
        // zero, so the account must start without any.
        Assert.Equal((elixir + 24, 2), (User.Amount(Tov_Property.Upgrade_1), User.Amount(Tov_Property.Promotion_3)));
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task Retiring_warns_of_everything_that_heroes_in_use_would_lose()
    {
        // Hobbin is a friend of Brasswell, and Colby one of Cinder. Of Colby a beginner stays, who helps less.
        const int Hobbin = 1007;
        await using GameRun game = Open(static call =>
        {
            call.GiveHero(Cinder);
            call.GiveHero(Hobbin);
            call.GiveHero(Colby, level: 30);
            call.GiveHero(Colby).isLocked = true;
            call.GiveHero(Rill);
        });
        // Once Rill has gone, three free heroes are left for the two rank buttons: the second
        // Cinder, Hobbin and the Colby of level 30.
        game.Play("""
            # After a first farewell the menu loads all heroes anew. The warnings must know them again.
            tap retireTab
            tap picks/unpicked/hero3001
            tap retireButton
            tap ok
            wait Popup_DecompResult/elixir
            tap ok
            gone busy
            tap rankC
            tap rankD
            tap retireButton
            wait "Retire 3 of"
            wait "Brasswell and Cinder will be weaker without the friendship of Hobbin and Colby. That costs"
            wait "is left for ascending."
            """);
    }

    [Fact]
    public async Task The_bench_takes_five_heroes_of_a_rank_and_gives_them_back()
    {
        await using GameRun game = Open(static call =>
        {
            call.GiveHeroes(Colby, 10);
            call.GiveHero(Rill);
        });
        game.Play($"""
            tap combineTab
            {PickFive}
            # There is no room for a sixth hero.
            tap picks/unpicked
            expect bench/count 5/5
            """);
        // Rill is of another rank and has left the list, while the five picked Colbys still count
        // as listed: 10, not 5 or 11.
        Assert.Equal(10, Listed("picks"));

        // One hero goes back by a tap on the bench and one by a tap in the list, so 5 - 2 = 3
        // remain, too few to combine.
        game.Play("""
            tap slot2/hero1005
            tap picks/picked
            expect bench/count 3/5
            tap combine
            wait "Choose more heroes first."
            """);
    }

    [Fact]
    public async Task A_double_click_on_a_hero_picks_nobody_else()
    {
        // Rill has a higher rank and so comes first. When a Colby is picked, she leaves the list, and the Colbys move up under the mouse.
        await using GameRun game = Open(static call =>
        {
            call.GiveHero(Rill);
            call.GiveHeroes(Colby, 2);
        });
        game.Play("tap combineTab");
        // Cell 0 is Rill, so this is the first Colby. After the pick the second Colby lies at the
        // same point, and a second click that counted would make two picks.
        DoubleClick(cell: 1);
        Assert.Equal(Colby, Assert.Single(Menu.compositionUI.compSelect).heroId);

        // When the pick is taken back, she comes back under the mouse.
        DoubleClick(cell: 0);
        // A second click that counted would have picked Rill.
        Assert.Empty(Menu.compositionUI.compSelect);

        void DoubleClick(int cell)
        {
            game.Stage.RunSeconds(1);
            // The point is worked out once, before the first press, so both clicks hit the same
            // place even when the list moves beneath it.
            Vector2 point = NodeFinder.PointOf(Menu.compositionUI.inventory.Cells<Tov_HeroInvenItem>().ElementAt(cell).Node);
            for (int i = 0; i < 2; i++)
            {
                game.Stage.Input.PointerDown(point);
                game.Stage.RunSeconds(0.05f);
                game.Stage.Input.PointerUp(point);
                game.Stage.RunSeconds(0.05f);
            }
        }
    }

    [Fact]
    public async Task Combining_fills_the_gauge_and_a_full_one_makes_the_next_rank_sure()
    {
        // The gauge of rank D lacks one step.
        await using GameRun game = Open(static call =>
        {
            call.GiveHeroes(Colby, 10);
            call.Get<Composition>().heroes[0] = 3;
        });
        game.Play($"""
            tap combineTab
            {PickFive}
            expect gauge 3/4
            tap combine
            expect outcome D~C-rank
            sleep 0.3
            """);

        // A second press in the same moment changes nothing.
        Menu.compositionUI.DoComposition();
        // If this call sent a request too, the data would no longer agree with the counts checked
        // below.
        Menu.compositionUI.DoComposition();
        game.Play($"""
            wait prize
            tap ok
            expect gauge 4/4
            {PickFive}
            tap combine
            tap ok
            expect prize/line C-rank
            tap ok
            expect gauge 0/4
            """);

        // The four with which the account began, and the two that have come out.
        Assert.Equal(4 + 2, User.heroInven.Count);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task A_combined_hero_of_rank_S_makes_an_entrance_first()
    {
        // With the hero who is drawn here there are five of rank S, which fill the bench. Nothing higher can come out, so there is no gauge.
        await using GameRun game = Open(static call =>
        {
            int hero = RandomRewards.GiveHero(HeroParting.LastRankToLeave, element: 0, call).hero;
            call.GiveHeroes(hero, 4);
        });
        game.Play("tap combineTab");
        // Higher ranks come first in the list, so the first five cells are those of rank S,
        // whichever hero was drawn.
        foreach (Tov_HeroInvenItem cell in Menu.compositionUI.inventory.Cells<Tov_HeroInvenItem>().Take(5))
        {
            game.Stage.Tap(cell.Node);
        }

        // The prize must not show during the entrance. The back key ends the entrance, and only
        // then does the prize appear.
        game.Play("""
            gone mileage
            tap combine
            expect outcome S-rank
            tap ok
            wait GachaSpecial
            gone prize 0.1
            key back
            expect prize/line S-rank
            """);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task Ten_more_slots_cost_fifty_gems()
    {
        await using GameRun game = Open(static call => call.SetAmount(Tov_Property.Gem, 60));
        // Sixty gems pay for one purchase: 60 - 50 = 10. The second is refused and must leave
        // those ten alone.
        game.Play("""
            tap moreSlots
            expect ok 50
            tap ok
            wait "70 slots"
            tap ok
            expect slots 4/70
            tap moreSlots
            tap ok
            wait "Not enough gems."
            gone Popup_InventroyUp
            """);
        Assert.Equal(10, User.cash);
        game.AssertMatchesServer();
    }

    /// <summary>No screen opens this popup at present, since the result of a lost battle gives its own advice.</summary>
    [Fact]
    public async Task The_popup_with_advice_after_a_defeat_leads_to_the_heroes()
    {
        await using GameRun game = GameRun.Grown(7);
        Popups.Open<Tov_Popup_GameOver>();
        // The path names the popup because the button that opens the menu elsewhere is called
        // heroes as well.
        game.Play("""
            tap Popup_GameOver/heroes
            wait heroList
            gone Popup_GameOver
            """);
    }
}
