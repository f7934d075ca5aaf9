using System.Numerics;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Tests.Server;
using Xunit;

namespace Tests.Tutorial;

public sealed class GuideTests
{
    /// <summary>The three heroes of a new player, and the one whom the guide gives.</summary>
    private static readonly int[] FirstHeroes = [1001, 3001, 2005, Tov_TutorialManager.RewardHero];

    private static Tov_TutorialManager Tutorial => Tov_TutorialManager.Instance;

    [Fact]
    public async Task The_guide_circles_what_to_press_and_darkens_the_rest()
    {
        // While the guide leads, the back key asks nothing.
        await using GameRun game = GameRun.Register();
        game.Play("""
            key back
            sleep 0.5
            gone Popup_Message 0
            """);

        // After its first line the guide circles the button for the campaign, also in a window of another shape.
        Assert.Equal([1], game.ReadLines());
        game.Play("wait circle");
        game.Resize(1000, 760);
        game.Play("sleep 0.2");
        Vector2 button = NodeFinder.PointOf(Tov_MainUI.Instance.startButton!), circle = Tutorial.StoryUI!.tutorialMask.maskCircle.Position;
        Assert.InRange(Vector2.Distance(button, circle), 0, 1);

        // Anything else lies in the dark, and a press there says so.
        Press(game, NodeFinder.Find(game.Stage, "mailbox")!);
        game.Play($"""wait "{Tov_Language.STR("value_guide_press")}" """);
    }

    [Fact]
    public async Task The_main_guide_leads_to_the_first_stage_and_ends_with_its_gifts()
    {
        await using GameRun game = GameRun.Register();
        Assert.Equal((int)TutorialType.Guide_1, StoredWord(game));
        Assert.Equal(FirstHeroes[..3], Tov_UserInfo.Instance.heroInven.GetItems().Select(static hero => hero.heroId));
        game.ReadLines();
        game.Play("""
            tap circle
            wait setOff
            # The panel comes in, and then the circle goes there.
            sleep 1.5
            tap circle
            wait panel/page 60
            gone loading
            gone toWorld
            tap panel/page
            """);

        // Whoever presses the stage that the line is about needn't press it twice.
        Press(game, ((Tov_MapMenuUI)Tov_MainUI.Instance.curMenu!).oneStageButton!);
        game.Play("""
            wait start
            sleep 1
            tap start
            wait pause 20
            """);
        Assert.Equal((int)TutorialType.Guide_2, StoredWord(game));

        game.Play("""
            wait next 240
            # The rewards are counted.
            sleep 4
            tap next
            wait Popup_TutorialEnd 30
            gone loading
            tap Popup_TutorialEnd/ok
            wait Popup_OpenContents 6
            sleep 1
            key back
            wait guideMission
            wait newbie
            """);
        Assert.Equal(Word(TutorialType.End, story: 1), StoredWord(game));
        IEnumerable<int> squad = Tov_UserInfo.Instance.scenarioHeroSlot.slotGroup[0].Select(static slot => slot.heroId);
        Assert.Equal(FirstHeroes, squad.Where(static hero => hero > 0));
        game.AssertMatchesServer();

        // The guide has talked in the overlay that also tells the stories. The next stage's story can use it again.
        game.Play("""
            tap stage1
            wait start
            sleep 1
            tap start
            wait haste/skip 30
            gone loading
            tap haste/skip
            gone haste
            """);
    }

    /// <summary>One number holds the main guide's step, a flag for each mode that was explained, and the last stage whose story was told.</summary>
    [Fact]
    public async Task Skipping_the_main_guide_keeps_the_flags_and_the_story()
    {
        const int Story = 5;
        int rest = Word(TutorialType.pvp_End, Story) | (int)TutorialType.WeekDungeon_End;
        await using GameRun game = GameRun.Grown(days: 0);
        game.Change(call => call.Get<PlayerProgress>().tutorial = rest);
        game.Restart("en");
        game.Play("""
            wait leaveGuide 30
            gone loading
            """);
        Assert.Equal((TutorialType.Guide_1, Story), (Tutorial.curTutorialType, Tutorial.GetStoryStage()));
        Assert.True(Tutorial.CheckContentsTutorial((int)TutorialType.WeekDungeon_End));
        Assert.False(Tutorial.CheckContentsTutorial((int)TutorialType.Guild_End));

        // The back key closes the question, and then does nothing while the guide goes on.
        game.Play("""
            tap leaveGuide
            wait Popup_End
            key back
            gone Popup_End
            key back
            sleep 0.5
            gone Popup_End 0
            # Now the player leaves the guide. After that the back key asks whether to quit, as ever.
            tap leaveGuide
            tap Popup_End/ok
            wait Popup_TutorialEnd
            key back
            wait guideMission
            key back
            wait Popup_End
            """);
        Assert.Equal(rest + (int)TutorialType.End, StoredWord(game));
    }

    [Fact]
    public async Task A_lost_server_in_the_middle_of_the_guide_leaves_the_title_free()
    {
        await using GameRun game = GameRun.Register();
        game.ReadLines();
        Errors.Allow($"{Tov_NetErrorCode.CONNECTION_ERROR}");
        game.Stage.Device.Network = static () => Reach.None;
        game.Play("""
            tap mask/circle
            wait Popup_Message
            sleep 0.5
            tap Popup_Message/ok
            wait TitleScene 20
            """);
        Assert.False(Tutorial.tutorialStart || Tutorial.StoryUI!.Node.IsActive);
    }

    [Fact]
    public async Task Watching_the_opening_again_starts_no_guide_and_counts_no_new_account()
    {
        // Without a provider the title doesn't sign in by itself, so the player can choose the opening there.
        await using GameRun game = GameRun.Join();
        game.Stage.Preferences.Delete(PreferenceKey.Provider);
        game.Stage.Preferences.Set(PreferenceKey.LastProvider, (int)Tov_SNS.GUEST);
        game.Stage.Preferences.Save();
        game.Restart("en");
        var log = new List<string>();
        game.Stage.Logged += (_, line, _) => log.Add(line);
        game.Play("""
            wait guest
            sleep 2
            tap intro
            wait skip 20
            """);
        game.SkipOpeningAndTypeName("Wren");
        game.Play("""
            tap ok
            wait guideMission 30
            """);
        Assert.Equal((int)TutorialType.End, StoredWord(game));
        Assert.False(Tutorial.tutorialStart);

        // The publisher's event for a new account is misspelt in this way.
        Assert.DoesNotContain(log, static line => line.Contains("af_create_acconunt", StringComparison.Ordinal));
    }

    [Fact]
    public async Task Only_a_guest_is_offered_the_opening_again()
    {
        // The opening signs in as a guest, and would begin a second game for somebody whose game belongs to another provider.
        await using var game = new GameRun();
        game.StartServer();
        game.Restart("en");
        game.Change(static call =>
        {
            Account account = call.Accounts.Make("Cinder", call.Now);
            call.Accounts.Link(new Login(Member: "5", (int)Tov_SNS.GOOGLE, account.UserKey));
        });
        game.Play("""
            wait agree
            tap agree
            wait lastTime 60
            gone intro 1
            """);
    }

    [Fact]
    public void The_gifts_come_once_even_when_their_requests_were_lost()
    {
        // The guide ends twice here, since the client has gone back to its beginning.
        using var server = new TestServer();
        int player = server.Register("7", "Cinder");
        foreach (TutorialType step in (TutorialType[])[TutorialType.Guide_2, TutorialType.End, TutorialType.Guide_1, TutorialType.End])
        {
            server.Ask(new Tov_NetTutorialSetting { data = { tutorial = (int)step } }, player);
        }

        Assert.Equal(FirstHeroes, server.Load(player).UserGeneral.Select(static hero => hero.general_key));
        Assert.Equal(Tov_NetErrorCode.ALREADY_REWARD, server.Ask(new Tov_NetTutorialReward(), player).Result);
        var heroAgain = new Tov_NetTutorialGotcha { data = { general_key = Tov_TutorialManager.RewardHero } };
        Assert.Equal(Tov_NetErrorCode.ALREADY_REWARD, server.Ask(heroAgain, player).Result);
    }

    [Fact]
    public async Task A_mode_is_explained_once_and_the_back_key_skips_nothing_of_it()
    {
        await using GameRun game = GameRun.Grown(days: 0);
        game.Stage.Preferences.Set(PreferenceKey.GuideSeen(TutorialType.Pvp), 0);

        // The guide talks above a popup. Meanwhile the back key closes neither that nor a line, however often it is pressed.
        Popups.Message("Below the guide");
        Tutorial.OfferContentsGuide(TutorialType.Pvp);
        game.Play("""
            key back
            sleep 0.5
            key back
            sleep 0.5
            wait Popup_Message 0
            """);
        Assert.Equal([1, 2, 3, 4, 5, 6], game.ReadLines());

        // The second offer is declined, since the player has seen it.
        Tutorial.OfferContentsGuide(TutorialType.Pvp);
        Assert.False(Tutorial.tutorialStart);
    }

    [Fact]
    public async Task Every_guide_can_be_read_to_its_end_and_then_leaves_the_screen_free()
    {
        // The guides' sheets follow each other in the enumeration. The one before them is empty, and must not hold the screen either.
        await using GameRun game = GameRun.Grown(days: 0);
        for (TutorialType type = TutorialType.Guide_End; type <= TutorialType.tower_3; type++)
        {
            Tutorial.StartContentsGuide(type);
            Assert.Equal(Tutorial.GetDialogData((int)type).Count, Tutorial.tutorialStart ? game.ReadLines().Count : 0);
            Assert.False(Tutorial.tutorialStart || Tutorial.StoryUI!.Node.IsActive, $"{type} holds the screen");
        }
    }

    /// <summary>Presses an object's place, whatever lies over it.</summary>
    private static void Press(GameRun game, Node target)
    {
        Vector2 point = NodeFinder.PointOf(target);
        game.Stage.Input.PointerDown(point);
        game.Stage.Input.PointerUp(point);
    }

    /// <summary>The tutorial word of a step or a flag, for a player who has seen the stories up to a stage.</summary>
    private static int Word(TutorialType type, int story) => (int)type | (story << Tov_TutorialManager.StoryShift);

    /// <summary>The tutorial word that the server has, once the client's last report has arrived.</summary>
    private static int StoredWord(GameRun game)
    {
        game.Play("sleep 0.5");
        return game.Read(static call => call.Get<PlayerProgress>().tutorial);
    }
}
