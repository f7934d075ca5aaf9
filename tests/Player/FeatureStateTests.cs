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
        const int TopFloor = 7;
        Tov_TopManager towers = stage.Player.topManager;
        towers.SetTowerInfoData(0, cleared);
        towers.playFloor = cleared + 1;
        Assert.Equal(floors, towers.TowerInfo().floorData.Select(static floor => floor.floor));
        Assert.Equal(cleared < TopFloor, towers.PlayFloorData() != null);
    }

    [Fact]
    public void The_campaign_opens_the_stage_after_the_cleared_ones()
    {
        Tov_ScenarioManager campaign = stage.Player.scenarioManager;
        Tov_NetStageList.StagData[] cleared = [new() { stage_tid = 1, clear_star = 3 }, new() { stage_tid = 2, clear_star = 1 }];
        campaign.SetStageList(new() { stage_list = cleared, last_stage_tid = 2 }, select: true);
        Assert.Equal((2, 1, 0), (campaign.CurOpenStage, campaign.CurSelectStage, campaign.CurSelectChapter));
        Assert.Equal(1, campaign.GetSelectedStageInfo()!.clearStar);
        Assert.Equal([false, false, false, true], campaign.scenarioInfos.stageInfos.Take(4).Select(static stage => stage.isLock));

        campaign.SetStageList(new() { stage_list = [new() { stage_tid = 120 }], last_stage_tid = 120 }, select: true);
        Assert.Equal((120, 14, 15), (campaign.CurOpenStage, campaign.CurSelectChapter, campaign.MaxChapter));
        campaign.SetStageList(new() { stage_list = [] }, select: true);
        Assert.Equal((0, 0, -1), (campaign.CurOpenStage, campaign.CurSelectStage, campaign.lastPlayStage));
    }

    [Fact]
    public void The_war_map_keeps_its_members_while_they_come_and_go()
    {
        Tov_GuildWarManager war = stage.Player.guildWarManager;
        stage.Player.userKey = 2;
        war.SetField(Field(Member(1, 4), Member(2, 5, [new() { x = 6, y = 7 }])), afresh: true);
        Tov_GuildWarUser me = war.myInfo!;
        Assert.Equal((2, 1, new Vector2(5, 0)), (me.userKey, me.index, me.startCell));

        war.SetField(Field(Member(2, 6), Member(3, 9)), afresh: false);
        Assert.Same(me, war.ourGuild.members[0]);
        Assert.Equal((0, new Vector2(6, 0), new Vector2(6, 7)), (me.index, me.startCell, me.route![0]));
        Assert.Equal(3, war.ourGuild.members[1].userKey);

        war.SetField(Field(Member(2, 6)), afresh: true);
        Assert.NotSame(me, war.myInfo);
        Assert.Null(war.myInfo!.route);
    }

    private static Tov_NetGuildWarFieldInfo.PlayerData Member(int key, int column, Tov_NetGuildWarFieldInfo.PathData[]? path = null) =>
        new() { user_key = key, name = "", pos_x = column, move_path = path };

    private static Tov_NetGuildWarFieldInfo.ResultInfo Field(params Tov_NetGuildWarFieldInfo.PlayerData[] members)
    {
        Tov_NetGuildWarFieldInfo.ResultInfo field = Wire.Blank<Tov_NetGuildWarFieldInfo.ResultInfo>();
        field.player_list = members;
        return field;
    }
}
