namespace Hollin.TovRPG.Server;

[Endpoint("user/guild_raid/info")]
internal sealed class RaidInfo : Handler<NoData, Tov_NetGuildRaidInfo.ResultInfo>
{
    protected override Tov_NetGuildRaidInfo.ResultInfo Answer(NoData body, Call call)
    {
        (GuildHall hall, Guild guild, GuildMember member) = call.MyGuild();
        hall.EndSeason(call);
        int left = call.Get<RaidTickets>().Left(call);
        return new()
        {
            season_idx = GuildRaid.Season(call),
            ticket = left,
            ticket_dt = Wire.WriteTime(left >= GuildRaid.TicketsADay ? call.Now : call.Today.AddDays(1)),
            season_end_dt = Wire.WriteTime(GuildRaid.End(call)),
            guild_rank = hall.RaidRanking(call).IndexOf(guild) + 1,
            guild_score = guild.members.Sum(other => GuildHall.RaidScore(other, call)),
            my_rank = RaidRank.Rows(guild, call).First(row => row.user_key == call.UserKey).rank,
            my_score = member.raidScore,
        };
    }
}

[Endpoint("user/guild_raid/member/rank")]
internal sealed class RaidRank : Handler<NoData, Tov_NetGuildRaidRank.ResultInfo>
{
    public static Tov_NetGuildRaidRank.RaidRank[] Rows(Guild guild, Call call) =>
    [
        .. guild.members.Select(member => (member.key, Score: GuildHall.RaidScore(member, call))).OrderByDescending(static row => row.Score)
            .Select((row, place) =>
                new Tov_NetGuildRaidRank.RaidRank { rank = place + 1, score = row.Score, user_key = row.key, name = PublicProfile.Of(row.key, call)?.Name ?? "" }),
    ];

    protected override Tov_NetGuildRaidRank.ResultInfo Answer(NoData body, Call call)
    {
        (GuildHall hall, Guild guild, _) = call.MyGuild();
        hall.EndSeason(call);
        Tov_NetGuildRaidRank.RaidRank[] rows = Rows(guild, call);
        return new() { my_rank = rows.First(row => row.user_key == call.UserKey).rank, rank_list = rows };
    }
}

[Endpoint(GuildRaid.Start)]
internal sealed class RaidStart : Handler<NoData, Tov_NetGuildRaidStart.ResultInfo>
{
    protected override Tov_NetGuildRaidStart.ResultInfo Answer(NoData body, Call call)
    {
        (GuildHall hall, _, _) = call.MyGuild();
        hall.EndSeason(call);
        call.Get<RaidTickets>().Take(call);
        call.Count(MissionEvent.RaidFought);
        return new() { time = Battle.Begin(GuildRaid.Start, GuildRaid.Season(call), SquadBook.GuildRaid, call).time };
    }
}

/// <summary>A score pays its highest step. More than the squad can have done is cut off.</summary>
[Endpoint("user/guild_raid/battle/end")]
internal sealed class RaidEnd() : BattleReport<Tov_NetGuildRaidEnd.userData, Tov_NetGuildRaidEnd.ResultInfo>(GuildRaid.Start)
{
    /// <summary>Hundredths for a battle point. A squad makes about a third of it.</summary>
    private const int MostForPower = 20;

    protected override bool IsAbout(Battle battle, Tov_NetGuildRaidEnd.userData body) => true;

    protected override Tov_NetGuildRaidEnd.ResultInfo Take(Tov_NetGuildRaidEnd.userData body, Battle battle, Call call)
    {
        (GuildHall hall, Guild guild, GuildMember member) = call.MyGuild();
        hall.EndSeason(call);
        int score = (int)Math.Clamp(body.score, 0, Math.Min(int.MaxValue, (long)MostForPower * call.Get<SquadBook>().Power(battle.squad, call)));
        if (score > 0)
        {
            battle.CheckVictory(body.code, call);
            member.raidScore = (int)Math.Min((long)member.raidScore + score, int.MaxValue);
        }

        RaidReward.Param reward = call.Table<RaidReward>().Rows(0).FindLast(row => row.score <= score) ?? throw new InvalidDataException("Raids have no rewards.");
        foreach ((int item, int count) in reward.reward.Zip(reward.rewardCount))
        {
            Rewards.Give((Tov_Property)item, count, call);
        }

        return new()
        {
            score = score,
            best_score = member.raidScore,
            total_score = guild.members.Sum(other => GuildHall.RaidScore(other, call)),
            ticket = call.Get<RaidTickets>().Left(call),
            ticket_dt = Wire.WriteTime(call.Today.AddDays(1)),
            reward_type1 = reward.reward[0],
            reward_cnt1 = reward.rewardCount[0],
            reward_type2 = reward.reward.ElementAtOrDefault(1),
            reward_cnt2 = reward.rewardCount.ElementAtOrDefault(1),
            mission = call.Get<MissionBook>().Credited(body.mission, call),
        };
    }
}

/// <summary>The player has seen how the season ended.</summary>
[Endpoint("user/guild_raid/popup/confirm")]
internal sealed class RaidSeasonSeen : Handler<Tov_NetGuildSeasonReward.userData, NoData>
{
    protected override NoData Answer(Tov_NetGuildSeasonReward.userData body, Call call)
    {
        call.Get<Membership>().raidReward = null;
        return new();
    }
}

/// <summary>Guilds compete in raids and wars; there is no contest beside them.</summary>
[Endpoint("user/guild/competition/info")]
internal sealed class GuildContest : Handler<Tov_NetGuildBattleInfo.userData, Tov_NetGuildBattleInfo.ResultInfo>
{
    private const int None = 4;

    protected override Tov_NetGuildBattleInfo.ResultInfo Answer(Tov_NetGuildBattleInfo.userData body, Call call)
    {
        Tov_NetGuildBattleInfo.ResultInfo answer = Wire.Blank<Tov_NetGuildBattleInfo.ResultInfo>();
        answer.competition_status = None;
        return answer;
    }
}

[Endpoint("user/guild/competition/match_list")]
internal sealed class GuildContestMatches : Handler<Tov_NetGuildBattleMatchList.userData, Tov_NetGuildBattleMatchList.ResultInfo>
{
    protected override Tov_NetGuildBattleMatchList.ResultInfo Answer(Tov_NetGuildBattleMatchList.userData body, Call call) => new();
}

[Endpoint("user/guild/competition/reward")]
internal sealed class GuildContestReward : Handler<Tov_NetGuildBattleReward.userData, Tov_NetGuildBattleReward.ResultInfo>
{
    protected override Tov_NetGuildBattleReward.ResultInfo Answer(Tov_NetGuildBattleReward.userData body, Call call) =>
        throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, "there is no contest");
}
