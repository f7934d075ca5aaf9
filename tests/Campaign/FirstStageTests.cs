/*
 * Plays a newcomer's first battle by a script of taps and waits, and then reads on the map what
 * the victory has changed. OpenMap runs before and after the battle, and each time waits for the
 * menu, the loaded campaign and the first chapter's land, in this order.
 */
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Campaign;

public sealed class FirstStageTests
{
    [Fact]
    public async Task A_new_player_wins_the_first_stage_and_finds_the_next_one_open()
    {
        await using GameRun run = GameRun.Join();
        OpenMap();
        run.Play("""
            tap stage0
            wait start
            sleep 1
            tap start
            wait pause 20
            wait next 240
            sleep 4
            tap next
            wait MenuUI 30
            """);
        OpenMap();
        Tov_StageUI[] stages = ((Tov_MapMenuUI)Tov_MainUI.Instance.curMenu!).chapterUI[0].stages;
        Assert.True(stages[0].clearObject.ActiveSelf);
        // Stage 0 is won and has opened stage 1. Stage 2 must still be locked, so one victory
        // opens just one stage.
        Assert.Equal([false, false, true], stages.Take(3).Select(static stage => stage.isLock));

        // The lobby and the map need some seconds each until everything stands still.
        void OpenMap()
        {
            Assert.True(run.Stage.RunUntil(static () => Tov_MainUI.InstanceOrNone is { curMenu: not null }));
            run.Stage.RunSeconds(2);
            Tov_MainUI.Instance.ChangeMenu(Tov_MenuType.ScenarioMap);
            Assert.True(run.Stage.RunUntil(static () => Tov_MainUI.Instance.curMenu is Tov_MapMenuUI { bLoadScenario: true }));
            Assert.True(run.Stage.RunUntil(static () => ((Tov_MapMenuUI)Tov_MainUI.Instance.curMenu!).chapterUI[0].land.Exists()));
            run.Stage.RunSeconds(4);
        }
    }
}
