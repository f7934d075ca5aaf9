namespace Hollin.TovRPG.Server;

/// <summary>Lists the won stages with their stars, and tells how near the next box for stars is.</summary>
[Endpoint("user/stage/list")]
internal sealed class StageList : Handler<NoData, Tov_NetStageList.ResultInfo>
{
    protected override Tov_NetStageList.ResultInfo Answer(NoData body, Call call)
    {
        CampaignBook campaign = call.Get<CampaignBook>();

        // How often a stage was won isn't counted, so each counts as won once.
        return new()
        {
            last_stage_tid = campaign.last,
            stage_list =
            [
                .. campaign.stars.Select(static (stars, place) =>
                    new Tov_NetStageList.StagData { stage_tid = place + 1, clear_cnt = 1, clear_star = stars }),
            ],
            total_star = campaign.AllStars,
            reward_max_star = campaign.NextBox,
            is_reward = campaign.IsBoxReady ? 1 : 0,
        };
    }
}

/// <summary>Opens the box that the player's stars have earned.</summary>
[Endpoint("user/stage/reward")]
internal sealed class StageStarReward : Handler<NoData, Tov_NetStageStarReward.ResultInfo>
{
    protected override Tov_NetStageStarReward.ResultInfo Answer(NoData body, Call call)
    {
        CampaignBook campaign = call.Get<CampaignBook>();
        int gems = campaign.OpenBox(call);

        // The rest is about the box that comes next.
        return new()
        {
            reward_cnt = gems,
            total_star = campaign.AllStars,
            reward_max_star = campaign.NextBox,
            is_reward = campaign.IsBoxReady ? 1 : 0,
        };
    }
}

/// <summary>Reserved: no screen asks for a reward of the day, and there is none, since the campaign pays for each stage.</summary>
[Endpoint("user/scenario/daily/reward")]
internal sealed class DailyScenarioReward : Handler<NoData, Tov_NetDailyScenarioReward.ResultInfo>
{
    protected override Tov_NetDailyScenarioReward.ResultInfo Answer(NoData body, Call call) =>
        throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, "there is no reward of the day");
}

/// <summary>Tells the tickets of all modes of play, the places in the rankings, and whether arena and raid are open.</summary>
[Endpoint("user/ticket/total")]
internal sealed class TicketTotal : Handler<NoData, Tov_NetTicketTotal.ResultInfo>
{
    protected override Tov_NetTicketTotal.ResultInfo Answer(NoData body, Call call)
    {
        Tickets tickets = call.Get<Tickets>();
        tickets.Refresh(call);
        TowerBook towers = call.Get<TowerBook>();
        bool isArenaOpen = call.Get<CampaignBook>().Won >= UnlockStage.Arena;
        Guild? guild = GuildHall.OwnGuild(call);

        // All element towers share their plays, so any of them can tell their number.
        const int FirstTower = 0, AnyElementTower = 1;
        return new()
        {
            stage = tickets.count,
            daily_dungeon = call.Get<DungeonTickets>().Left(call),
            pvp = isArenaOpen ? call.Get<ArenaTickets>().Left(call) : 0,
            pvp_open = isArenaOpen ? 1 : 0,
            pvp_rank = isArenaOpen ? ArenaRank(call) : 0,
            top_normal = towers.PlaysLeft(FirstTower, call),
            top_element = towers.PlaysLeft(AnyElementTower, call),
            raid = guild == null ? 0 : call.Get<RaidTickets>().Left(call),
            raid_open = guild == null ? 0 : 1,
            raid_rank = guild == null ? 0 : GuildHall.UpToDate(call).Ranking().IndexOf(guild) + 1,
        };
    }

    /// <summary>The player's place in the arena, after the attacks of others since the last look.</summary>
    private static int ArenaRank(Call call)
    {
        var arena = ArenaMode.UpToDate(call);
        arena.Defend();
        return arena.Rank();
    }
}
