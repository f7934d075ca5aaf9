/*
 * Drives the hero and equipment books through scripted taps, key presses and waits, then checks
 * the open menu or the letters that arrive. Every test starts a GameRun of its own, so none relies
 * on the progress of another. What a script can't express is read from
 * Tov_MainUI.Instance.curMenu, cast to the book that must be open at that moment. Payments are
 * checked in the mailbox by AssertMailed, since rewards come as gifts of letters.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Tests.Equipment;
using Xunit;

namespace Tests.Collection;

public sealed class CollectionTests
{
    /// <summary>
    /// Put in front of a script by interpolation, so the game must stand where heroBook can be
    /// tapped. The raw string strips the indentation here, and these lines come out flush with the
    /// ones that follow them.
    /// </summary>
    private const string ToHeroBook = """
        tap heroBook
        wait watchSkill 10
        sleep 1
        """;

    [Fact]
    public async Task A_hero_pays_once()
    {
        await using GameRun game = EquipGame.Open(place: "heroes");
        // The count falls from 4 to 3 for the one claim that pays. The claim before it and the
        // second one for entry1001 are answered with a message only, so bookMark must still show 3
        // outside the book.
        game.Play($"""
            {ToHeroBook}
            wait "Rewards waiting: 4"
            tap claim
            wait "Not in your collection yet."
            tap fire
            tap entry1001
            tap claim
            wait "Rewards waiting: 3"
            # The next reward shows by now, and the tab begins with the first hero again.
            tap water
            tap fire
            tap entry1001
            tap claim
            wait "You've already collected this reward."
            key back
            expect bookMark 3
            """);
        // A second payment would appear as a second gift and fail here, even if the script had
        // seen the right messages.
        AssertMailed(game, Tov_Property.Upgrade_1, 50);
    }

    [Fact]
    public async Task The_arrows_stay_within_the_tab_of_an_element()
    {
        await using GameRun game = EquipGame.Open(place: "heroes");
        game.Play($"""
            {ToHeroBook}
            tap water
            tap previous
            """);

        // From the first hero of water the arrow leads to the last of the twenty, and not to those of fire.
        const int WaterHeroes = 20;
        // The cast fails if the tap has opened another menu. Positions count from 0, so the last
        // of 20 heroes is 19.
        var book = (Tov_HeroCollectionUI)Tov_MainUI.Instance.curMenu!;
        Assert.Equal((WaterHeroes, WaterHeroes - 1), (book.colllectionItems.Count, book.curSelectItem));
        // Going on from 19 wraps round to 0 within the same tab.
        game.Play("tap next");
        Assert.Equal(0, book.curSelectItem);
    }

    [Fact]
    public async Task The_back_key_leads_from_a_skill_to_the_book_and_from_there_to_the_heroes()
    {
        await using GameRun game = EquipGame.Open(place: "heroes");
        game.Play($"""
            {ToHeroBook}
            tap watchSkill
            """);
        // The book is fetched while it is still the current menu, because the script below leaves
        // it. The flag is then read from this same object.
        var book = (Tov_HeroCollectionUI)Tov_MainUI.Instance.curMenu!;
        game.Play("""
            key back
            wait watchSkill
            key back
            wait heroBook
            """);
        Assert.False(book.backPanel.viewSkill);
    }

    [Fact]
    public async Task The_town_marks_waiting_rewards_at_every_entry()
    {
        await using GameRun game = GameRun.Grown(7);
        // The first pass looks at the marks of the fresh run, the second at those after a reload.
        for (int entry = 0; entry < 2; entry++)
        {
            game.Play("""
                wait heroes/mark
                wait equipment/mark
                """);
            game.Reload();
        }
    }

    [Fact]
    public async Task The_waiting_reward_is_found_on_its_tab_and_pays_only_while_it_is_selected()
    {
        // The one piece given here is what makes exactly one reward wait in the book.
        await using GameRun game = EquipGame.Open(static call => call.GivePiece(EquipGame.PaperTunic));

        // The claim without a choice must leave the count at 1, and the claim with entry20001
        // chosen brings it to 0. Only then can the last tap on waiting find nothing.
        game.Play("""
            tap equipBook
            wait claim 10
            sleep 1
            tap waiting
            sleep 0.5
            # A tap on the free space beside the pieces takes the choice away, so there is nothing to claim.
            tap beside
            tap claim
            sleep 0.5
            wait "Rewards waiting: 1"
            # This is the paper tunic.
            tap entry20001
            tap claim
            wait "Rewards waiting: 0"
            tap waiting
            wait "No reward is waiting."
            """);

        var book = (Tov_EquipCollectionUI)Tov_MainUI.Instance.curMenu!;
        Assert.Equal(ItemIcon.Sprite(Tov_Property.GoldCoin), book.equipStat.reward.rewardIcon.Sprite);
        AssertMailed(game, Tov_Property.GoldCoin, 300);
        game.Play("""
            key back
            wait equipBook
            sleep 0.3
            gone bookMark
            """);
    }

    [Fact]
    public async Task Every_skill_plays_and_ends_without_a_battle()
    {
        // What a skill sends off may show only after the hero's own clip has ended, so each one is watched for a while at least.
        const int LeastFrames = 150, MostFrames = 12 * 60;
        // No battle is started in this run, which is why the checks at the end can demand that no
        // battle objects exist.
        await using GameRun game = EquipGame.Open(place: "heroes");
        game.Play($"""
            {ToHeroBook}
            tap watchSkill
            """);
        Tov_CollectionHeroSkillView view = ((Tov_HeroCollectionUI)Tov_MainUI.Instance.curMenu!).backPanel.skillView!;
        // Counted with the view already open, so that anything a skill leaves behind at the root
        // shows up as a difference at the end.
        int roots = game.Stage.Roots.Count();

        // The arrow leads through all heroes and back to the first one.
        var watched = new HashSet<string>();
        var unseen = new List<string>();
        // Add returns false for a name seen before, which ends the loop once the arrow has come
        // round.
        while (watched.Add(view.heroName.Value))
        {
            Node skill = view.soldier!.skillMan!.ActiveSkill()!.Node;
            int atRest = Sprites(skill), most = 0;
            // Both conditions must be met to stop: with the buttons back at frame 90 the loop
            // still runs to 150, and with the buttons back at frame 400 it stops there.
            for (int frame = 0; !view.buttonPanel.ActiveSelf || frame < LeastFrames; frame++)
            {
                Assert.True(frame < MostFrames, $"The skill of {view.heroName.Value} doesn't end.");
                game.Stage.RunFrame();
                most = Math.Max(most, Sprites(skill));
            }

            // Whatever the skill shows is made of sprites.
            if (most == atRest)
            {
                // Names are gathered rather than asserted at once, so one run reports every hero
                // whose skill shows nothing.
                unseen.Add(view.heroName.Value);
            }

            bool isFirst = watched.Count == 1;
            if (isFirst)
            {
                game.Play("""
                    tap replay
                    gone replay
                    wait replay 12
                    """);
            }
            else
            {
                game.Play("sleep 1");
            }

            game.Play("tap next");
        }

        // An arrow that skipped heroes or turned back early would leave fewer names than the book
        // has entries.
        Assert.Equal(Tov_Data.Instance.GetCollectionBookData(CollectionBookData.Heroes).Length, watched.Count);
        Assert.Empty(unseen);
        Assert.Null(Tov_SceneController.InstanceOrNone);
        Assert.Null(Tov_UnitManager.InstanceOrNone);
        Assert.Equal(roots, game.Stage.Roots.Count());

        static int Sprites(Node node) => node.GetAllBelow<SpriteView>().Count();
    }

    /// <summary>
    /// Only letters titled "letter_book" count, and their gifts are joined into one list. That list
    /// must hold this single gift, so both a missing and an extra one fail.
    /// </summary>
    private static void AssertMailed(GameRun game, Tov_Property item, int count) => game.Change(call =>
    {
        IEnumerable<Letter> fromBooks = call.Get<Mailbox>().letters.Where(static letter => letter.title == "letter_book");
        Assert.Equal([new Gift(item, count)], fromBooks.SelectMany(static letter => letter.gifts));
    });
}
