/*
 * Checks the campaign map through a CampaignRun, whose cleared and played values say how many
 * stages are won and where the player fought last. A test opens the map, taps its nodes or calls
 * the menu's methods, lets the game run until a state is reached, and then reads the chapter, the
 * airship and the open squad. Where the server matters, Answer sets its reply before the request
 * is made. A chapter has 8 stages, so stage n lies in chapter (n - 1) / 8, rounded down, and the
 * expected chapters below follow from that.
 */
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Campaign;

/// <summary>The campaign's map. Chapters and the stages of a page count from 0 here, and players see them from 1.</summary>
public sealed class MapTests
{
    /// <summary>
    /// The end of the log line for a refused request. Tests that know which request will fail put
    /// its name in front, and the wild tapping uses it alone.
    /// </summary>
    private static readonly string RefusalInLog = $"Error {CampaignRun.Refused}";

    [Fact]
    public void The_map_opens_where_the_player_was_and_shows_what_is_open()
    {
        using var run = new CampaignRun(cleared: 38, played: 36);
        run.Open();
        // Stage 36 lies in chapter 35 / 8 = 4, which players see as 5.
        Assert.Equal(("5", "Red Orchard"), (run.Map.chapterNumber.Value, run.Map.landName.Value));
        // The page holds stages 33 to 40. With 38 won, six are done, 39 is open and 40 is locked.
        Assert.Equal("done done done done done done open locked", string.Join(' ', run.Page.stages.Select(State)));
        // The trail reaches as far as the open stage 39, so seven parts show and the last one
        // doesn't.
        Assert.Equal([true, true, true, true, true, true, true, false], run.Page.line.Select(static trail => trail.ActiveSelf));

        // The airship lies at stage 36, the fourth of its chapter.
        Assert.Equal("at3", run.Map.shipAnim!.State);

        run.Tap(run.Page.stages[7].Node);
        // Place 7 is stage 40. A press on it opens no squad and only names the stage that has to
        // be won before.
        Assert.Null(run.Squad);
        Assert.NotNull(NodeFinder.Find(run.Stage, "\"Clear stage 39 to unlock this.\""));
        run.Tap(run.Page.stages[0].Node);
        Assert.Equal("Stage 33", run.Squad?.stageNum.Value);

        // The lock is asked first, so only an unlocked stage is told apart as done or open by its
        // clear mark.
        static string State(Tov_StageUI stage) => stage.isLock ? "locked" : stage.clearObject.ActiveSelf ? "done" : "open";
    }

    [Fact]
    public void After_the_last_victory_in_a_land_the_airship_takes_the_map_to_the_next_one()
    {
        using var run = new CampaignRun(cleared: 40, played: 40);
        run.Open();
        // Stage 40 is the last one of chapter 4, and the map still begins there, because the
        // airship has yet to leave.
        Assert.Equal(4, run.Map.curChapter);
        run.Until(() => run.Map.curChapter == 5);
        // The airship must have arrived and the page must have stopped turning before the position
        // is compared.
        run.Until(() => run.Map.shipAnim!.State == "at0" && !run.Map.bScroll);
        Assert.Equal(5 * run.Map.deltaX, run.Map.ship.LocalPosition.X);
    }

    [Fact]
    public void A_new_land_is_celebrated_once_and_not_while_a_squad_is_open()
    {
        using var run = new CampaignRun(cleared: 40, played: 40);
        // A value of 1 means that a celebration is still due. Closing it sets the value back to 0,
        // as the end of this test shows.
        run.Stage.Preferences.Set(PreferenceKey.ChapterCleared, 1);
        run.Open();
        run.Map.OpenNextStage();
        // The celebration would have time to come in these seconds, so its absence shows that the
        // open squad holds it back.
        run.Stage.RunSeconds(6);
        Assert.False(run.Map.chapterClear.IsActive);
        run.Page.SlotClose();
        run.Until(() => run.Map.chapterClear.IsActive);
        // 40 won stages fill five chapters, so the new land is chapter 5, shown as 6.
        Assert.Equal("Land 6 is open!", run.Map.chapterClear.Get<Tov_ChapterClearEffect>()!.explain.Value);
        run.Map.OnChapterClearClose();
        Assert.Equal(0, run.Stage.Preferences.GetInt(PreferenceKey.ChapterCleared));
    }

    [Fact]
    public void Whoever_leaves_the_map_before_the_guide_missions_are_announced_hears_of_them_at_the_next_visit()
    {
        using var run = new CampaignRun();
        Tov_TutorialManager tutorial = Tov_TutorialManager.Instance;
        (tutorial.tutorialEnable, tutorial.curTutorialType) = (true, TutorialType.Guide_2);
        run.LeaveAndReturn();
        Assert.True(run.Map.IsAnnouncingMissions);
        // The announcement was still under way when the player left, so the panel must stay hidden
        // until it has been made in full.
        run.LeaveAndReturn();
        Assert.False(run.Map.guideMissionPanel.Node.ActiveSelf);

        // The popup about the guide's gifts comes first.
        run.Until(() => tutorial.tutorialEndPopup.Exists());
        tutorial.CloseEndPopup();
        run.Until(() => run.Map.openContents.Exists());
        run.Map.openContents!.Close();
        // The panel appears after both popups are closed. From then on the missions count as
        // announced, and the visit below doesn't start it again.
        Assert.True(run.Map.guideMissionPanel.Node.ActiveSelf);
        run.LeaveAndReturn();
        Assert.False(run.Map.IsAnnouncingMissions);
    }

    [Theory]
    [InlineData(40)]
    [InlineData(3)]
    public void Later_visits_begin_at_the_next_stage(int played)
    {
        using var run = new CampaignRun(cleared: 40, played);
        run.Open();
        // The first visit begins where the player fought last: stage 40 gives 39 / 8 = 4, and
        // stage 3 gives 2 / 8 = 0.
        Assert.Equal((played - 1) / Tov_Data.StagesInChapter, run.Map.curChapter);
        run.LeaveAndReturn();
        run.Open();
        // On the second visit the airship already waits at stage 41, the first of chapter 5, and
        // has no voyage left to make.
        Assert.Equal((5, false, "at0"), (run.Map.curChapter, run.Page.moveShip, run.Map.shipAnim!.State));
        run.Tap(run.Page.stages[0].Node);
        Assert.Equal("Stage 41", run.Squad?.stageNum.Value);
    }

    [Fact]
    public void News_that_the_player_has_followed_are_not_told_again_at_the_next_visit()
    {
        using var run = new CampaignRun();
        run.Open();
        run.Map.ViewBanner(Tov_MapMenuUI.Expeditions);
        // Makes sure that the banner is up before the player leaves, since its absence afterwards
        // would prove nothing otherwise.
        Assert.True(run.Map.exploreEndBanner.Node.IsActive);
        run.LeaveAndReturn();
        Assert.False(run.Map.exploreEndBanner.Node.IsActive);
    }

    [Fact]
    public void After_a_defeat_the_squad_that_has_lost_can_be_changed_even_if_the_stage_was_won_before()
    {
        // Squads count from 0 in the player's data and in the popup.
        const int SecondSquad = 1;
        // Stage 40 ends its land, so without the open squad the airship would take the map to
        // chapter 5.
        using var run = new CampaignRun(cleared: 40, played: 40);
        // With this flag the map opens the squad of the last played stage by itself. No stage is
        // tapped before the squad is read.
        run.Campaign.opensSquad = true;
        Tov_UserInfo.Instance.scenarioSquad = SecondSquad;
        run.Open();
        Assert.Equal(("Stage 40", SecondSquad), (run.Squad?.stageNum.Value, run.Squad?.selectSquad));

        // The airship doesn't turn the map to the next land meanwhile.
        run.Stage.RunSeconds(4);
        Assert.Equal(4, run.Map.curChapter);
    }

    [Fact]
    public void A_late_celebration_names_the_land_that_the_cleared_chapter_has_opened()
    {
        // The player has fought in the new land before the celebration came.
        using var run = new CampaignRun(cleared: 41, played: 41);
        run.Stage.Preferences.Set(PreferenceKey.ChapterCleared, 1);
        run.Open();
        run.Until(() => run.Map.chapterClear.IsActive);
        // Stage 41 already belongs to the new land, but only five chapters are complete, so the
        // name is the same as right after stage 40.
        Assert.Equal("Land 6 is open!", run.Map.chapterClear.Get<Tov_ChapterClearEffect>()!.explain.Value);
    }

    [Fact]
    public void The_map_stays_with_the_next_stage_while_the_airship_follows()
    {
        using var run = new CampaignRun(cleared: 40, played: 40);
        run.Open();
        run.Stage.RunSeconds(1);
        // This turns the map to chapter 5 and opens stage 41 while the airship is still on its
        // way.
        run.Map.OpenNextStage();
        Assert.Equal("Stage 41", run.Squad?.stageNum.Value);
        run.Until(() => run.Map.shipAnim!.State == "at0");
        // The panel moves against the chapters, so chapter 5 is in view at minus five widths. The
        // airship's arrival must not turn the page any further.
        Assert.Equal((5, -5 * run.Map.deltaX), (run.Map.curChapter, run.Map.chapterPanel.LocalPosition.X));
    }

    [Theory]
    [InlineData(Tov_MenuType.Lobby)]
    [InlineData(Tov_MenuType.World)]
    public void The_guide_leads_to_the_land_of_the_next_stage(Tov_MenuType from)
    {
        // The number of a guide mission that is done in the campaign.
        const int WinStage = 1;

        // The player has gone back to stage 3, and stage 42 is the next one to win.
        using var run = new CampaignRun(cleared: 41, played: 3);
        run.Open();
        run.UI.ChangeMenu(from);
        run.Until(() => run.UI.curMenuType == from);
        GuideMissionWay.Go(WinStage);
        run.Until(() => run.UI.curMenuType == Tov_MenuType.ScenarioMap);
        run.Stage.RunSeconds(0.1f);
        // Stage 42 lies in chapter 41 / 8 = 5. The last played stage would have led to chapter 0
        // instead.
        Assert.Equal(5, run.Map.curChapter);
    }

    /// <summary>After stage 37 the airship stays in its land. After stage 40 it leaves for the next one, and takes the map along.</summary>
    [Theory]
    [InlineData(37)]
    [InlineData(40)]
    public void A_stage_that_is_pressed_while_the_airship_sails_opens_at_once(int played)
    {
        using var run = new CampaignRun(cleared: played, played);
        run.Open();
        // The press below only tests something if a voyage is due at this moment.
        Assert.True(run.Page.moveShip);
        run.Tap(run.Page.stages[2].Node);
        // Place 2 on the page that begins with stage 33 is stage 35.
        Assert.Equal("Stage 35", run.Squad?.stageNum.Value);
        run.Stage.RunSeconds(5);
        // In these seconds the airship would have brought chapter 5 after stage 40, but the open
        // squad keeps the page where it is.
        Assert.Equal(4, run.Map.curChapter);
    }

    [Fact]
    public void A_press_on_open_ground_brings_the_next_land_at_once()
    {
        using var run = new CampaignRun(cleared: 40, played: 40);
        run.Open();
        run.Tap(run.Page.view);
        // There is no waiting between the press and this check, unlike in the test where the
        // airship leaves by its own time.
        Assert.Equal(5, run.Map.curChapter);
        run.Until(() => run.Map.shipAnim!.State == "at0" && !run.Map.bScroll);
        run.Tap(run.Page.stages[0].Node);
        Assert.Equal("Stage 41", run.Squad?.stageNum.Value);
    }

    [Theory]
    [InlineData("next", 5)]
    [InlineData("previous", 3)]
    public void The_airship_comes_to_the_next_land_even_if_the_player_turns_the_page_before_it_has_left(string arrow, int chapter)
    {
        using var run = new CampaignRun(cleared: 40, played: 40);
        run.Open();
        run.Stage.RunSeconds(1);
        run.Tap(arrow);
        run.Stage.RunSeconds(5);
        // Only the page depends on the arrow. The airship ends at the first stage of chapter 5 in
        // both cases, even when the player looks at chapter 3.
        Assert.Equal((chapter, "at0", 5 * run.Map.deltaX), (run.Map.curChapter, run.Map.shipAnim!.State, run.Map.ship.LocalPosition.X));
    }

    [Fact]
    public void Whoever_has_turned_back_to_the_land_that_the_airship_was_leaving_stays_there()
    {
        using var run = new CampaignRun(cleared: 40, played: 40);
        run.Open();
        run.Tap("next");
        run.Until(() => !run.Map.bScroll);
        run.Tap("previous");
        run.Stage.RunSeconds(0.5f);
        // The press on open ground has to fall into the turn back to chapter 4. If the turn were
        // over by now, the test would check something else.
        Assert.True(run.Map.bScroll);
        run.Tap(run.Page.view);
        run.Until(() => !run.Map.bScroll);
        Assert.Equal(4, run.Map.curChapter);
    }

    [Fact]
    public void Arrows_turn_the_pages_and_a_turn_during_another_goes_on_from_the_page_that_was_on_its_way()
    {
        using var run = new CampaignRun(cleared: 7, played: 3);
        run.Open();
        run.Tap("next");
        // The second press comes while the page turns from 0 to 1, and counts from 1, so the map
        // ends at 2.
        run.Tap("next");
        run.Until(() => !run.Map.bScroll);
        Assert.Equal((2, -2 * run.Map.deltaX), (run.Map.curChapter, run.Map.chapterPanel.LocalPosition.X));
    }

    [Fact]
    public void A_chapter_ahead_is_locked_and_says_what_opens_it()
    {
        using var run = new CampaignRun(cleared: 7, played: 3);
        run.Open();
        run.Map.NextChapter();
        run.Map.NextChapter();
        Assert.True(run.Map.chapterLock.IsActive);
        // Two turns from chapter 0 lead to chapter 2, which begins with stage 17, so stage 16 has
        // to be won first.
        Assert.Equal("Clear stage 16", run.Map.lockText!.Value);
        run.Map.PrevChapter();
        run.Map.PrevChapter();
        Assert.False(run.Map.chapterLock.IsActive);
    }

    [Fact]
    public void The_map_stops_at_the_first_and_at_the_last_of_its_fifteen_chapters()
    {
        const string ArrowAtAnEnd = "UI_Arrow01";
        using var run = new CampaignRun(cleared: 7, played: 3);
        run.Open();
        run.Map.PrevChapter();
        // At the first chapter a step back starts no turn at all.
        Assert.Equal((0, false), (run.Map.curChapter, run.Map.bScroll));
        // 14 steps lead from the first chapter to the last, so the other six must change nothing.
        for (int i = 0; i < 20; i++)
        {
            run.Map.NextChapter();
        }

        run.Until(() => !run.Map.bScroll);
        Assert.Equal((14, ArrowAtAnEnd), (run.Map.curChapter, run.Map.nextButton.Sprite!.Name));
    }

    [Fact]
    public void Two_touches_on_a_star_box_make_one_request_and_a_refusal_leaves_it_ready()
    {
        // The place of the box's look in that state.
        const int Ready = 1;
        Errors.Expect($"Tov_NetStageStarReward {RefusalInLog}");
        using var run = new CampaignRun();
        run.Open();
        int gems = Tov_UserInfo.Instance.cash;
        run.Answer("user/stage/reward", new { }, CampaignRun.Refused);
        run.Map.OnStarReward();
        // No frame passes between the two calls, so the second one meets a request that has no
        // answer yet.
        run.Map.OnStarReward();
        run.Until(() => !BusySign.IsShown);
        Assert.Single(run.Asked, static path => path == "user/stage/reward");
        // After the refusal no gems have been added, and the box still has its ready look for
        // another try.
        Assert.Equal((true, gems), (run.Map.reward[Ready].ActiveSelf, Tov_UserInfo.Instance.cash));
    }

    [Fact]
    public void A_second_star_box_can_be_claimed_while_the_first_one_opens_and_leaving_closes_both()
    {
        using var run = new CampaignRun();
        run.Open();
        int gems = Tov_UserInfo.Instance.cash;

        // Each box pays 20 gems. The first one needs 96 stars. The player's 104 are enough for the second one, and not for the third.
        run.Answer("user/stage/reward", new { reward_cnt = 20, total_star = 104, reward_max_star = 102, is_reward = 1 });
        run.Map.OnStarReward();
        run.Until(() => run.Map.rewardAnim);
        // The second box took 102 stars, and the 104 that the player has don't reach 108, so this
        // answer offers no further box.
        run.Answer("user/stage/reward", new { reward_cnt = 20, total_star = 104, reward_max_star = 108, is_reward = 0 });
        run.Map.OnStarReward();
        run.Until(() => run.Map.rewardAnim);
        // The player leaves while a box is still opening, so the menu has to end that animation
        // itself.
        run.UI.ChangeMenu(Tov_MenuType.Lobby);
        run.Stage.RunSeconds(0.5f);
        Assert.Equal((gems + (2 * 20), "104/108"), (Tov_UserInfo.Instance.cash, run.Map.starRewardCount.Value));
        Assert.False(run.Map.rewardAnim);
        // Just the first of the four looks remains, the one for a box that can't be claimed yet.
        Assert.Equal([true, false, false, false], run.Map.reward.Select(static box => box.ActiveSelf));
    }

    [Fact]
    public void A_map_that_does_not_come_can_be_asked_for_again_even_from_a_locked_chapter()
    {
        Errors.Expect($"Tov_NetStageList {RefusalInLog}");
        using var run = new CampaignRun();
        run.Answer("user/stage/list", new { }, CampaignRun.Refused);
        run.Until(() => run.Map.retry!.IsActive);
        // Goes on to a locked chapter, so that the new request is made from a page that the player
        // can't play.
        while (!run.Map.chapterLock.IsActive)
        {
            run.Map.NextChapter();
        }

        run.Answer("user/stage/list", new CampaignSample().Stages());
        run.Tap("retry");
        run.Open();
        // The loaded map goes back to the chapter of the player's last fight, and both the lock
        // and the retry button are gone.
        Assert.Equal((4, false, false), (run.Map.curChapter, run.Map.chapterLock.IsActive, run.Map.retry!.IsActive));
    }

    [Fact]
    public void Wild_tapping_against_a_moody_server_never_locks_the_player_out()
    {
        // The dice decide which requests are refused, so no single log line can be expected by
        // name.
        Errors.Allow(RefusalInLog);
        using var run = new CampaignRun();
        run.Open();

        TapWildly(run);
        // The last random answer for the stage list may have been a refusal, so a good one is set
        // before the player returns.
        run.Answer("user/stage/list", new CampaignSample { Played = 36 }.Stages());
        run.UI.ChangeMenu(Tov_MenuType.ScenarioMap);

        // All that was asked for is answered first, and the world menu tells its news a little later.
        Assert.True(run.Stage.RunUntil(static () => Tov_Network.Instance.netQueue.Count == 0));
        run.Stage.RunSeconds(8);

        // This closes all popups, one in each frame.
        run.Until(static () => !Tov_MessageManager.Instance.BackKey());
        // A start that was refused must have given the screen free again, or the last tap below
        // couldn't open a squad.
        run.Until(() => !run.UI.indicatorShow && !run.UI.gameStart);

        // The map may stand at any chapter by now. The arrows still turn it, and lead back to the last one that is open.
        int lastOpen = run.Campaign.CurOpenChapter;
        run.Map.NextChapter();
        // Chapters up to lastOpen have an unlocked first stage, so the tap at the end works on
        // whichever of them the map stands.
        while (run.Map.curChapter > lastOpen)
        {
            run.Map.PrevChapter();
        }

        run.Stage.RunSeconds(2);
        run.Tap(run.Page.stages[0].Node);
        Assert.NotNull(run.Squad);
    }

    /// <summary>Presses random buttons of the map, while the server now and then begins or stops to refuse one of its pages.</summary>
    private static void TapWildly(CampaignRun run)
    {
        // The options have ways out of the game, so they stay closed.
        run.UI.setup = null;
        // The fixed seed gives the same row of numbers in each run, so a failure can be repeated.
        var dice = new Random(7);
        string[] pages = ["user/stage/list", "user/stage/reward", "user/slot/setup", "user/scenario/explore/info"];
        run.Answer("user/stage/start", new { }, CampaignRun.Refused);
        for (int taps = 0; taps < 250; taps++)
        {
            // 250 taps bring 13 such changes, at 0, 20 and so on up to 240. Each gives one page an
            // even chance of success or refusal.
            if (taps % 20 == 0)
            {
                string page = pages[dice.Next(pages.Length)];
                int result = dice.Next(2) == 0 ? Tov_NetErrorCode.SUCCESS : CampaignRun.Refused;
                run.Answer(page, new CampaignSample().Stages(), result);
            }

            // While a page opens, nothing can be pressed yet.
            run.Stage.RunUntil(() => Buttons().Length > 0, frames: 60);

            // Whoever has left the map soon comes back to it.
            if (run.UI.curMenuType != Tov_MenuType.ScenarioMap && taps % 5 == 0)
            {
                run.UI.ChangeMenu(Tov_MenuType.ScenarioMap);
                run.Stage.RunUntil(() => Buttons().Length > 0, frames: 60);
            }

            // Mostly a button is pressed, and sometimes the back key.
            Button[] buttons = Buttons();
            // The wait above gives up after 60 frames, so there may be no button at all, and then
            // the back key is pressed. Otherwise a button is chosen 11 times out of 12.
            if (buttons.Length > 0 && dice.Next(12) > 0)
            {
                run.Tap(buttons[dice.Next(buttons.Length)].Node);
            }
            else
            {
                run.Stage.Input.PressBack();
                run.Stage.RunSeconds(Clock.FrameTime);
            }
        }

        // Only buttons that nothing blocks count, as a player couldn't press the others. The list
        // is made anew at each call, because a tap may change the menu.
        Button[] Buttons() =>
            [.. run.Stage.Roots.SelectMany(static root => root.GetAllBelow<Button>()).Where(button => NodeFinder.ObstacleTo(run.Stage, button.Node) == null)];
    }
}
