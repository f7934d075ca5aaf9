namespace Hollin.TovRPG.Server;

/// <summary>Tells how the raid stands. Whoever asks has come back to its page, and so has left a raid that wasn't reported.</summary>
[Endpoint("user/guild_raid/info")]
internal sealed class RaidInfo : Handler<NoData, Tov_NetGuildRaidInfo.ResultInfo>
{
    protected override Tov_NetGuildRaidInfo.ResultInfo Answer(NoData body, Call call)
    {
        (GuildHall hall, Guild guild, GuildMember member) = call.MyGuild();
        call.Get<Battle>().Leave(GuildRaid.Start, call);
        int left = call.Get<RaidTickets>().Left(call);
        return new()
        {
            season_idx = GuildRaid.Season(call),
            ticket = left,
            ticket_dt = Wire.WriteTime(left >= GuildRaid.TicketsADay ? call.Now : call.Today.AddDays(1)),
            season_end_dt = Wire.WriteTime(GuildRaid.SeasonEnd(call)),
            guild_rank = hall.Ranking().IndexOf(guild) + 1,
            guild_score = guild.Score(),
            my_rank = RaidRank.Rows(guild, call).First(row => row.user_key == call.UserKey).rank,

            // The battle takes this as the score to beat.
            my_score = member.bestScore,
        };
    }
}

[Endpoint("user/guild_raid/member/rank")]
internal sealed class RaidRank : Handler<NoData, Tov_NetGuildRaidRank.ResultInfo>
{
    public static Tov_NetGuildRaidRank.RaidRank[] Rows(Guild guild, Call call) =>
    [
        .. guild.members.OrderByDescending(static member => member.raidScore).Select((member, place) => new Tov_NetGuildRaidRank.RaidRank
        {
            rank = place + 1,
            score = member.raidScore,
            user_key = member.key,
            name = PublicProfile.Of(member.key, call)?.Name ?? "",
        }),
    ];

    protected override Tov_NetGuildRaidRank.ResultInfo Answer(NoData body, Call call)
    {
        (_, Guild guild, _) = call.MyGuild();
        Tov_NetGuildRaidRank.RaidRank[] rows = Rows(guild, call);
        return new() { my_rank = rows.First(row => row.user_key == call.UserKey).rank, rank_list = rows };
    }
}

[Endpoint(GuildRaid.Start)]
internal sealed class RaidStart : Handler<NoData, Tov_NetGuildRaidStart.ResultInfo>
{
    protected override Tov_NetGuildRaidStart.ResultInfo Answer(NoData body, Call call)
    {
        _ = call.MyGuild(); // refuses somebody without a guild
        if (call.Get<SquadBook>().Power(SquadNumber.GuildRaid, call) < Tov_GuildRaidPage.EnterPowerScore)
        {
            throw Refusal.NotPossible("the squad is too weak for a raid");
        }

        // Whoever leaves a raid comes to its page, where RaidInfo gives it up. If one is still open here, the answer to its start was lost.
        if (!call.Get<Battle>().IsAlreadyPaid(GuildRaid.Start, place: GuildRaid.Season(call), call))
        {
            call.Get<RaidTickets>().Take(call);
        }

        var battle = Battle.Begin(GuildRaid.Start, place: GuildRaid.Season(call), SquadNumber.GuildRaid, call);
        battle.tickets = 1; // the price that comes back if the program breaks off
        return new() { time = battle.time };
    }
}

/// <summary>Takes the score of a raid, as far as the squad can have reached it, and pays the highest step that it reaches.</summary>
[Endpoint("user/guild_raid/battle/end")]
internal sealed class RaidEnd() : BattleReport<Tov_NetGuildRaidEnd.userData, Tov_NetGuildRaidEnd.ResultInfo>(GuildRaid.Start)
{
    /// <summary>
    /// The most that a squad can score for each point of its strength. A good squad at the campaign's end makes about a fifth of it. All scores of raids
    /// are hundredths of the points that players see.
    /// </summary>
    private const int MostForPower = 60;

    protected override Tov_NetGuildRaidEnd.ResultInfo Take(Tov_NetGuildRaidEnd.userData body, Battle battle, Call call)
    {
        (_, Guild guild, GuildMember member) = call.MyGuild();
        call.Count(MissionEvent.RaidFought);
        long most = (long)MostForPower * call.Get<SquadBook>().Power(battle.squad, call);
        int score = (int)Math.Clamp(body.score, 0, Math.Min(most, int.MaxValue));
        if (score > 0)
        {
            battle.CheckVictory(body.code, call);
            member.AddRaid(score);
        }

        RaidReward.Param reward = call.Table<RaidReward>().Rows().FindLast(row => row.score <= score)
            ?? throw new InvalidDataException("Raids have no rewards.");
        foreach ((int item, int count) in reward.reward.Zip(reward.rewardCount))
        {
            Rewards.Give((Tov_Property)item, count, call);
        }

        return new()
        {
            score = score,
            best_score = member.bestScore,
            total_score = guild.Score(),
            ticket = call.Get<RaidTickets>().Left(call),
            ticket_dt = Wire.WriteTime(call.Today.AddDays(1)),
            reward_type1 = reward.reward[0],
            reward_cnt1 = reward.rewardCount[0],
            reward_type2 = reward.reward.ElementAtOrDefault(1),
            reward_cnt2 = reward.rewardCount.ElementAtOrDefault(1),
            mission = MissionBook.UpToDate(call).CountsOf(body.mission, call),
        };
    }
}

/// <summary>Notes that the player has seen how the season ended.</summary>
[Endpoint("user/guild_raid/popup/confirm")]
internal sealed class RaidSeasonSeen : Handler<Tov_NetGuildSeasonReward.userData, NoData>
{
    protected override NoData Answer(Tov_NetGuildSeasonReward.userData body, Call call)
    {
        call.Get<Membership>().raidReward = null;
        return new();
    }
}
