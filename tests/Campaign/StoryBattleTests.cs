/*
 * Checks what a battle does while its story is told and once that story is over. xUnit builds the
 * class anew for each test case, so the battle field starts a fresh battle that has already run up
 * to its first story, where the clock's scale is 0. The tests then press keys, minimise the window
 * or report a win, and mostly use SkipStory to get from the story to the fight or to the result.
 */
using Hollin.TovRPG;
using Tests.Battle;
using Xunit;

namespace Tests.Campaign;

/// <summary>A battle with a story before it and one after it. The tests begin while the first one is told, for which the clock stands still.</summary>
public sealed class StoryBattleTests : IDisposable
{
    /// <summary>
    /// Counted from 1, whereas StoryCheck counts from 0, so the story of stage 8 is asked for as 7.
    /// </summary>
    private const int StageWithStory = 8;

    /// <summary>
    /// The condition is simply false as long as there is no scene controller or another scene is
    /// open.
    /// </summary>
    private readonly RunningBattle battle = new(
        new BattleTrial { Stage = StageWithStory, Auto = false, Story = true },
        until: static () => Tov_SceneController.InstanceOrNone?.gameScene is Tov_ScenarioScene { IsTellingStory: true });

    public void Dispose() => battle.Dispose();

    [Fact]
    public void The_back_key_opens_no_pause_behind_a_story()
    {
        battle.Play("key back");
        // The scale is 0 in a story and in a pause alike, so only bPaused tells them apart.
        Assert.Equal((false, 0), (battle.Screen.bPaused, battle.Stage.Clock.Scale));
        SkipStory();
        battle.Play("key back");
        Assert.Equal((true, 0), (battle.Screen.bPaused, battle.Stage.Clock.Scale));
    }

    [Fact]
    public void A_battle_that_begins_in_a_minimised_window_waits_for_the_player()
    {
        battle.Stage.SetBackground(true);
        SkipStory();
        // No key is pressed after the story, so the pause has to come from the window's state,
        // which was set while the story was told.
        battle.RunUntil(() => battle.Screen.bPaused);
    }

    [Theory]
    [InlineData("space")]
    [InlineData("enter")]
    public void A_key_goes_on_to_the_end_of_the_story(string key)
    {
        // The limit of 30 presses lets a key that does nothing end in the failed assertion below
        // instead of an endless loop.
        for (int presses = 0; presses < 30 && battle.Rules.IsTellingStory; presses++)
        {
            battle.Play($"""
                key {key}
                sleep 0.3
                """);
        }

        Assert.False(battle.Rules.IsTellingStory);
    }

    [Fact]
    public void A_won_stage_shows_its_result_at_the_normal_speed_and_does_not_tell_its_story_again()
    {
        // The button for the speed counts as soon as the story is over.
        battle.Screen.OnSeepButton();
        Assert.Equal(0, battle.Stage.Clock.Scale);
        SkipStory();
        Assert.Equal(Tov_GameScene.FastSpeed, battle.Stage.Clock.Scale);

        battle.Conductor.GameResult(true);
        SkipStory();
        battle.RunUntil(() => battle.Screen.resultUI!.IsActive);
        Assert.Equal(1, battle.Stage.Clock.Scale);

        // Stories count the stages from 0.
        Assert.False(new Tov_StageStoryManager().StoryCheck(StageWithStory - 1));
    }

    private void SkipStory()
    {
        // The story after the fight need not have begun when this is called, and a skip before its
        // start would leave it to be told.
        battle.RunUntil(() => battle.Rules.IsTellingStory);
        Tov_TutorialManager.Instance.OnBtnSkip();
        battle.RunUntil(() => !battle.Rules.IsTellingStory);
    }
}
