using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Tests.App;
using Tests.Events;
using Xunit;

namespace Tests.Missions;

public sealed class MissionPanelTests
{
    private static Tov_MissionManager Missions => Tov_UserInfo.Instance.missionManager;

    [Fact]
    public async Task A_daily_mission_pays_once_and_an_unfinished_one_not_at_all()
    {
        await using GameRun game = EventPlay.Begin();
        game.Play("tap missions\nexpect missionCount 0/8");
        Assert.Equal((3, 1), (Missions.GetMissionData(0, 7)!.curCount, Missions.GetMissionData(1, 7)!.curCount));

        game.Change(static call => call.Count(MissionEvent.StageWon, 5));
        game.Play("tap closeMissions\ntap missions\nwait dailyTab/mark");
        Claim(game, 1);
        game.Play("expect missionCount Today's missions 1/8\ngone dailyTab/mark\ngone missions/mark");
        Claim(game, 1);
        game.Play("wait \"already collected\"");
        Claim(game, 2);
        game.Play("wait \"isn't complete yet\"");
        Assert.Equal([(2, 10)], game.Letters());
        game.Play("tap toMailbox\nwait MailBox\ngone Mission");
    }

    [Fact]
    public async Task A_continuing_mission_pays_level_after_level()
    {
        await using GameRun game = EventPlay.Begin(static call => call.Count(MissionEvent.StageWon, 45));
        game.Play("tap missions\ngone busy\ntap continueTab\nwait \"45/20\"");
        Claim(game, 3);
        game.Play("wait \"45/40\"\nwait continueTab/mark\nwait missions/mark");
        Claim(game, 3);
        game.Play("wait \"45/80\"\ngone continueTab/mark");
        Assert.Equal([(2, 10), (2, 10)], game.Letters());
    }

    [Fact]
    public async Task An_open_list_is_renewed_when_its_time_is_over_and_pays_nothing_of_the_old_one()
    {
        await using GameRun game = EventPlay.Begin(static call => call.Count(MissionEvent.StageWon, 60));
        game.Play("tap missions\nwait \"5/5\"");

        // The press is on its way before the panel has noticed midnight.
        game.Now += TimeSpan.FromDays(1);
        game.Stage.Find<Tov_MissionUI>()!.OnGetReward(1);
        game.Play("gone \"5/5\"\ngone busy\ngone Popup_Message\ntap weeklyTab\nwait \"60/60\"");
        game.Now += TimeSpan.FromDays(6);
        game.Play("gone \"60/60\"\nwait \"0/60\"");
        Assert.Empty(game.Letters());
    }

    private static void Claim(GameRun game, int mission) => game.TapCell<Tov_MissionUIItem>("rows", mission - 1, "claim");
}
