using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Tests.Server;
using Xunit;

namespace Tests.Missions;

public sealed class ContinuingMissionTests
{
    /// <summary>The numbers of the missions for the floors of the Paper tower and of the first tower of an element. The other elements follow.</summary>
    private const int PaperTower = 13, FirstElementTower = 14;

    /// <summary>Each mission pays this many times.</summary>
    private const int Steps = 10;

    /// <summary>More than any step takes. The longest ones wait for a draw of the highest rank.</summary>
    private const int MostTries = 500;

    /// <summary>
    /// Does for each mission what it says, by the game's own requests. Before each step its count is set to one below the goal, so that little is left to do.
    /// Only the towers are climbed floor by floor, which shows that each has enough floors for the last step.
    /// </summary>
    [Fact]
    public void Every_step_can_be_finished_by_doing_what_the_mission_says()
    {
        using var server = new TestServer(withContent: true);
        var play = new MissionPlayer(server);

        // The account comes with a history, and here each mission begins at its first step.
        play.Touch(static (book, _) => book.levels = []);

        // In the order of the missions' numbers, which count from 1.
        Action[] acts =
        [
            // Heroes beaten, bosses beaten, and stages, arena fights and dungeons won.
            play.WinStage, play.WinStage, play.WinStage, play.WinInArena, play.WinInDungeon,

            // Heroes drawn and retired, equipment drawn, levels, promotions, overpowers and expeditions.
            play.DrawHeroes, play.RetireHeroes, play.DrawEquipment, play.LevelUp, play.Promote, play.Overpower, play.CollectExpedition,
            .. Enumerable.Range(0, TowerBook.Towers).Select<int, Action>(tower => () => play.ClimbFloor(tower)),
            play.Raid, play.UpgradeEquipment, play.CombineHeroes, play.CombineEquipment,

            // Heroes and equipment of the highest rank.
            play.DrawHeroes, play.DrawEquipment,
        ];
        foreach ((int place, Action act) in acts.Index())
        {
            int id = place + 1;
            bool isTower = id is >= PaperTower and < PaperTower + TowerBook.Towers;
            for (int step = 0; step < Steps; step++)
            {
                int goal = RowOf(id, step).count;
                if (!isTower)
                {
                    play.Touch((book, _) => book.counts[id] = goal - 1);
                }

                for (int tries = 0; CountOf(id) < goal; tries++)
                {
                    Assert.True(tries < MostTries, $"Mission {id} doesn't count what it asks for.");
                    act();
                }

                play.Ask(new Tov_NetMissionReward { data = { type = MissionBook.ContinuingList, idx = id, lv = step } });
                Assert.Equal(RowOf(id, step).rewardCount, play.Touch(static (_, call) => call.Get<Mailbox>().letters[^1].gifts[0].Count));
            }
        }

        Assert.All(play.Ask(new Tov_NetMissionList()).USerMissionByContinue, static mission => Assert.Equal(Steps, mission.level));

        MissionData.Param RowOf(int mission, int step) => play.Touch((_, call) => call.Data.GetMissionDataId(MissionSheet.Continuing, mission, step)!);

        int CountOf(int mission) => play.Touch((book, call) => book.Progress(MissionBook.ContinuingList, mission, call));
    }

    [Theory]
    [InlineData(1, Label = "fire")]
    [InlineData(2, Label = "light")]
    [InlineData(3, Label = "water")]
    [InlineData(4, Label = "dark")]
    public async Task A_floor_of_an_element_tower_counts_for_that_towers_mission_alone(int tower)
    {
        const int ElementTowers = 4;
        await using GameRun game = GameRun.Grown(days: 7, call => call.JoinTower(tower, heroLevel: 100));

        // The towers of light and dark are open in the first week, those of fire and water in the next one.
        bool opensNextWeek = tower % 2 == 1;
        game.Now += TimeSpan.FromDays(opensNextWeek ? 7 : 0);
        game.Reload();
        game.Play($"""
            tap world
            wait tower
            gone toWorld
            tap tower
            wait tower0
            tap tower{tower}
            wait climb 30
            gone toWorld
            tap climb
            # The battle.
            wait enemy0 30
            gone loading
            tap auto
            wait won/exit 120
            sleep 1
            tap exit
            wait climb 30
            gone loading
            # The missions are asked for when the menu stands.
            sleep 1
            """);
        IEnumerable<Tov_MissionData> towers =
            Tov_UserInfo.Instance.missionManager.GeMissionData(MissionSheet.Continuing)!.Skip(FirstElementTower - 1).Take(ElementTowers);
        Assert.Equal(
            Enumerable.Range(1, ElementTowers).Select(other => other == tower ? 1 : 0),
            towers.Select(static mission => mission.curCount));
    }
}
