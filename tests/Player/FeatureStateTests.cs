/*
 * Checks how the player's managers turn server data into what the screens show: towers, campaign,
 * guild and guild war. A PlayerStage supplies the player, and each test feeds one manager through
 * its setters and reads the result at once, without running frames. Many expected numbers rest on
 * a shift by one between the server's ids, which count from 1, and positions, which count from 0.
 * Field and Member build the answers for the war map.
 */
using System.Numerics;
using Hollin.TovRPG;
using Xunit;

namespace Tests.Player;

public sealed class FeatureStateTests : IDisposable
{
    private readonly PlayerStage stage = new();

    public void Dispose() => stage.Dispose();

    /// <summary>Five floors show, if the tower has so many: from the one below the last cleared floor up.</summary>
    [Theory]
    [InlineData(0, new[] { 1, 2, 3, 4, 5 })]
    [InlineData(3, new[] { 2, 3, 4, 5, 6 })]
    [InlineData(7, new[] { 6, 7 })]
    public void A_tower_shows_the_floors_around_the_player(int cleared, int[] floors)
    {
        // With 3 floors cleared, the list starts at 2 and ends at 6. With 7 cleared it starts at 6
        // and is cut off at the top, which leaves two. The floor to play would then be 8, which
        // doesn't exist, so PlayFloorData gives null.
        const int TopFloor = 7;
        Tov_TopManager towers = stage.Player.topManager;
        towers.SetTowerInfoData(0, cleared);
        towers.playFloor = cleared + 1;
        Assert.Equal(floors, towers.TowerInfo().floorData.Select(static floor => floor.floor));
        Assert.Equal(cleared < TopFloor, towers.PlayFloorData() != null);
    }

    [Fact]
    public void A_victory_that_could_not_be_shown_is_not_shown_in_another_tower_or_to_another_player()
    {
        Tov_TopManager towers = stage.Player.topManager;
        towers.clearFloor = true;
        // Choosing the normal tower keeps the flag; only the change to another type below clears
        // it.
        towers.SelectTowerType = Tov_TopManager.NormalTower;
        Assert.True(towers.clearFloor);
        towers.SelectTowerType = Tov_TopManager.NormalTower + 1;
        Assert.False(towers.clearFloor);

        towers.clearFloor = true;
        towers.Init();
        Assert.False(towers.clearFloor);
    }

    /// <summary>Stages and chapters count from 0 here, but a stage's id counts from 1.</summary>
    [Fact]
    public void The_campaign_opens_the_stage_after_the_cleared_ones()
    {
        const int Stages = 120, Chapters = 15;
        Tov_ScenarioManager campaign = stage.Player.scenarioManager;
        // The ids 1 and 2 are the positions 0 and 1, so the stage at position 2 is open and the
        // one at position 3 is the first that is locked.
        Tov_NetStageList.StagData[] cleared = [new() { stage_tid = 1, clear_star = 3 }, new() { stage_tid = 2, clear_star = 1 }];
        campaign.SetStageList(new() { stage_list = cleared, last_stage_tid = 2 }, chooseLastPlayed: true);

        // The third stage is the newest that is open, and the second one was played last.
        Assert.Equal((2, 1, 0), (campaign.CurOpenStage, campaign.CurSelectStage, campaign.CurSelectChapter));
        Assert.Equal(1, campaign.GetSelectedStageInfo()!.clearStar);
        Assert.Equal([false, false, false, true], campaign.scenarioInfos.stageInfos.Take(4).Select(static stage => stage.isLock));

        // The last stage is cleared, and so all are.
        campaign.SetStageList(new() { stage_list = [new() { stage_tid = Stages }], last_stage_tid = Stages }, chooseLastPlayed: true);
        // With all 120 stages cleared, the open stage is 120, one past the last position, 119. The
        // chapter is a position, 14, but MaxChapter is a count, 15.
        Assert.Equal((Stages, Chapters - 1, Chapters), (campaign.CurOpenStage, campaign.CurSelectChapter, campaign.MaxChapter));

        // None is cleared.
        campaign.SetStageList(new() { stage_list = [] }, chooseLastPlayed: true);
        // Without a last stage, lastPlayStage is -1, while the selection stays at 0, so that it
        // still points to a stage.
        Assert.Equal((0, 0, -1), (campaign.CurOpenStage, campaign.CurSelectStage, campaign.lastPlayStage));
    }

    [Fact]
    public void Only_members_have_the_buff_of_their_guild()
    {
        const Tov_GuildBuff.GUILDBUFF Buff = Tov_GuildBuff.GUILDBUFF.Blood_Health;
        Tov_GuildManager guild = stage.Player.guildManager;
        guild.SetGuild(new() { guild_key = 7, name = "Lantern" });
        // The buff's id is one more than its enum value. It runs for another day, so when HasBuff
        // turns false below, leaving the guild is the reason and not the time.
        guild.SetBuff((int)Buff + 1, Wire.WriteTime(stage.Stage.Clock.Now.AddDays(1)));
        Assert.True(guild.HasBuff(Buff));
        guild.SetGuild(null);
        Assert.False(guild.HasBuff(Buff));
    }

    [Fact]
    public void The_war_map_keeps_its_members_while_they_come_and_go()
    {
        const int Other = 1, Player = 2, Latecomer = 3;
        Tov_GuildWarManager war = stage.Player.guildWarManager;
        stage.Player.userKey = Player;
        war.SetField(Field(Member(Other, column: 4), Member(Player, column: 5, [new() { x = 6, y = 7 }])), afresh: true);
        Tov_GuildWarUser me = war.myInfo!;
        Assert.Equal((Player, 1, new Vector2(5, 0)), (me.userKey, me.index, me.startCell));

        // The other one has left and somebody has come. An answer without a way leaves the player's way as it was.
        war.SetField(Field(Member(Player, column: 6), Member(Latecomer, column: 9)), afresh: false);
        // Members are matched by their key: the player moves from position 1 to 0 but remains the
        // same object. Whoever holds on to it sees the new cell.
        Assert.Same(me, war.ourGuild.members[0]);
        Assert.Equal((0, new Vector2(6, 0), new Vector2(6, 7)), (me.index, me.startCell, me.route![0]));
        Assert.Equal(Latecomer, war.ourGuild.members[1].userKey);

        // A map that is read afresh knows nobody from before.
        war.SetField(Field(Member(Player, column: 6)), afresh: true);
        Assert.NotSame(me, war.myInfo);
        Assert.Null(war.myInfo!.route);
    }

    /// <summary>
    /// Without a path, move_path is null, which keeps a known member's route as it was. The row
    /// isn't set, so the start cells have 0 as their second number.
    /// </summary>
    private static Tov_NetGuildWarFieldInfo.PlayerData Member(int key, int column, Tov_NetGuildWarFieldInfo.PathData[]? path = null) =>
        new() { user_key = key, name = "", pos_x = column, move_path = path };

    private static Tov_NetGuildWarFieldInfo.ResultInfo Field(params Tov_NetGuildWarFieldInfo.PlayerData[] members)
    {
        Tov_NetGuildWarFieldInfo.ResultInfo field = Wire.Blank<Tov_NetGuildWarFieldInfo.ResultInfo>();
        field.player_list = members;
        return field;
    }
}
