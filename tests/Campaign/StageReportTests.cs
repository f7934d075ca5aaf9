using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;

namespace Tests.Campaign;

/// <summary>A stage from its squad to its report, against the real server.</summary>
public sealed class StageReportTests
{
    private const int FramesInMinute = 60 * 60;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    [Fact]
    public async Task Repeat_fights_until_the_tickets_are_gone_and_then_the_price_is_red()
    {
        await using GameRun game = GameRun.Grown();
        int price = Tov_Data.Instance.GetScenarioData(Player.scenarioManager.CurOpenChapter - 1, stage: 0)!.ticket;
        game.Change(call => call.Get<Tickets>().count = 2 * price);
        game.Reload();
        Array.ForEach([PreferenceKey.AutoRepeat, PreferenceKey.AutoSkill], key => game.Stage.Preferences.Set(key, 1));
        OpenSquad(game);
        game.Play("""
            tap start
            wait pause 20
            """);

        // Without tickets the repeating goes off, and the last result stays.
        Assert.True(game.Stage.RunUntil(
            static () => Tov_SceneController.InstanceOrNone is { AutoLoop: false, ScenarioUI.resultUI.IsActive: true },
            frames: 10 * FramesInMinute));
        Assert.InRange(Player.ticket, 0, price - 1);

        // While the player looks at it, tickets come back.
        int left = Player.ticket;
        game.Play($"wait \"{left + 1}/{Player.maxTicket}\" 185");
        game.Play("""
            tap next
            wait MenuUI 30
            gone busy
            """);
        game.AssertMatchesServer();

        Tov_Popup_ScenarioSlot squad = OpenSquad(game);
        Assert.Equal(PriceButton.ShortStyle, squad.btnOk!.Get<PriceButton>()!.priceText.Style);
        squad.btnOk!.Press();
        game.Play("wait \"Not enough tickets.\"");
    }

    [Theory]
    [InlineData("tap ok")]
    [InlineData("key back")]
    public async Task A_login_that_ends_during_the_battle_leads_to_the_title_without_a_report(string close)
    {
        await using GameRun game = GameRun.Grown();
        OpenSquad(game);
        game.Play("""
            tap start
            wait pause 20
            sleep 3
            """);

        // The player signs in on another device, which ends the login here.
        game.Change(static call => call.Accounts.Enter(call.UserKey));
        var rules = (Tov_ScenarioScene)Tov_SceneController.Instance.gameScene!;
        Tov_SceneController.Instance.ScenarioUI!.GiveUp();
        game.Play($"""
            wait ok
            sleep 1
            {close}
            """);
        Assert.True(game.Stage.RunUntil(() => game.Scene == Tov_GameManager.Scene.Title));
        Assert.Null(rules.Report);
    }

    [Fact]
    public async Task A_battle_stands_still_until_both_questions_about_leaving_it_are_answered()
    {
        await using GameRun game = GameRun.Grown();
        OpenSquad(game);
        game.Play("""
            tap start
            wait pause 20
            sleep 3
            tap pause
            tap leave
            wait "Leave the battle?"
            """);
        PausableUI screen = Tov_SceneController.Instance.ScenarioUI!;
        Assert.False(screen.TryClose());
        Assert.False(screen.TryClose());
        game.Play("""
            wait "Close the game?"
            sleep 1.1
            """);

        // Who closes the window again after reading the question needn't press the button.
        Assert.True(screen.TryClose());
        game.Play("""
            tap cancel
            gone "Close the game?"
            """);
        Assert.True(screen.bPaused);
        game.Play("""
            sleep 1
            tap cancel
            gone "Leave the battle?"
            """);
        Assert.False(screen.bPaused);
    }

    [Fact]
    public async Task Whoever_closes_the_window_at_the_moment_of_victory_keeps_it()
    {
        // The player hasn't heard the stage's story, so it would go on after the victory.
        await using GameRun game = GameRun.Grown(
            prepare: static call => call.Get<PlayerProgress>().tutorial &= (1 << Tov_TutorialManager.StoryShift) - 1);
        game.Stage.Preferences.Set(PreferenceKey.AutoSkill, 1);
        OpenSquad(game);
        game.Play("""
            tap start
            wait skip 20
            tap skip
            wait pause 20
            """);
        Assert.True(game.Stage.RunUntil(static () => Tov_SceneController.Instance.SceneEnd, frames: 5 * FramesInMinute));
        var rules = (Tov_ScenarioScene)Tov_SceneController.Instance.gameScene!;
        bool hasQuit = false;
        game.Stage.Device.QuitAsked += () => hasQuit = true;
        Assert.False(Tov_SceneController.Instance.ScenarioUI!.TryClose());
        Assert.True(game.Stage.RunUntil(() => hasQuit, frames: FramesInMinute));
        Assert.NotNull(rules.Report);
    }

    [Fact]
    public async Task A_first_victory_after_a_defeat_tells_the_end_of_the_story_and_all_that_it_has_brought()
    {
        // The player has lost the second stage, and so heard the opening of its story. The guide asks for this victory, which also leads to the last level.
        await using GameRun game = GameRun.Grown(prepare: static call =>
        {
            call.Get<CampaignBook>().stars = [3];
            call.Get<MissionBook>().guide = 1;
            PlayerProgress progress = call.Get<PlayerProgress>();
            progress.tutorial &= (1 << Tov_TutorialManager.StoryShift) - 1;
            progress.NoteStory(2);
            progress.level = call.Data.GetUserLevelData().Length - 2;
            progress.exp = (long)call.Data.GetUserLevelData(progress.level)!.totalexp - 1;
        });
        game.Stage.Preferences.Set(PreferenceKey.AutoSkill, 1);
        OpenSquad(game, chapter: 0, stage: 1);
        game.Play("""
            tap start
            wait pause 20
            wait skip 240
            tap skip
            wait "Guide mission complete!"
            """);

        // It is told once: a second time would begin within the first second.
        Assert.False(game.Stage.RunUntil(() => NodeFinder.Find(game.Stage, "\"Guide mission complete!\"") == null, frames: 60));
        game.Play("wait next 20");
        Assert.Equal(1, game.Stage.Preferences.GetInt(PreferenceKey.LevelGained));

        // The report went out after the story, so the stage counts as won.
        Assert.Equal(2, Player.scenarioManager.CurOpenStage);
    }

    [Fact]
    public async Task A_lost_stage_can_be_played_again_at_once()
    {
        // Beginners have no chance in the last land, so the battle is lost without help.
        const int LastLand = Tov_Data.Chapters - 1, Tickets = 30;
        await using GameRun game = GameRun.Grown(days: 0, static call =>
        {
            call.Get<CampaignBook>().stars = [.. Enumerable.Repeat(3, LastLand * Tov_Data.StagesInChapter)];
            call.SetAmount(Tov_Property.Ticket, Tickets);
        });
        OpenSquad(game, chapter: LastLand, stage: 0);
        game.Play("""
            tap start
            wait skip 20
            tap skip
            wait advice 240
            sleep 2
            """);
        Tov_SceneController lost = Tov_SceneController.Instance;
        int left = Player.ticket;
        game.Play("tap again");
        Assert.True(game.Stage.RunUntil(() => Tov_SceneController.InstanceOrNone is { bStart: true } next && next != lost, FramesInMinute));
        Assert.Equal(left - Player.scenarioManager.SelectedTickets, Player.ticket);
    }

    /// <summary>Opens the first stage of the chapter before the one that the player has reached.</summary>
    private static Tov_Popup_ScenarioSlot OpenSquad(GameRun game) => OpenSquad(game, Player.scenarioManager.CurOpenChapter - 1, stage: 0);

    /// <param name="game">The game, in which any menu may show.</param>
    /// <param name="chapter">The chapter, from 0.</param>
    /// <param name="stage">The stage within it, from 0.</param>
    private static Tov_Popup_ScenarioSlot OpenSquad(GameRun game, int chapter, int stage)
    {
        Tov_MainUI.Instance.ChangeMenu(Tov_MenuType.ScenarioMap);
        Assert.True(game.Stage.RunUntil(static () => Tov_MainUI.Instance.curMenu is Tov_MapMenuUI { bLoadScenario: true }));
        Tov_ChapterUI page = ((Tov_MapMenuUI)Tov_MainUI.Instance.curMenu!).chapterUI[chapter];
        page.SelectStage(stage);
        Assert.True(game.Stage.RunUntil(() => page.scenarioSlotPopup.Exists()));
        return page.scenarioSlotPopup!;
    }
}
