namespace Hollin.TovRPG.Server;

/// <summary>
/// Tells about the contest, the weekly match of two guilds: the result of the last one if the player hasn't seen it yet, or else the running one.
/// </summary>
[Endpoint("user/guild/competition/info")]
internal sealed class GuildContest : Handler<Tov_NetGuildBattleInfo.userData, Tov_NetGuildBattleInfo.ResultInfo>
{
    private const int FirstField = 1;

    /// <summary>The matches of a field, as a guild sees them. A field is a page of the contest's view.</summary>
    public static Tov_NetGuildBattleInfo.GuildMatchData[] Field(int field, GuildHall hall, Guild viewer, Call call) =>
    [
        .. hall.matches
            .Where(match => match.field == field)
            .Select(match => match.Row(viewer, hall, call))
            .OfType<Tov_NetGuildBattleInfo.GuildMatchData>(),
    ];

    protected override Tov_NetGuildBattleInfo.ResultInfo Answer(Tov_NetGuildBattleInfo.userData body, Call call)
    {
        (GuildHall hall, Guild guild, _) = call.MyGuild();
        Tov_NetGuildBattleInfo.GuildMatchData? result = call.Get<Membership>().contestResult?.my_guild_match;
        Tov_NetGuildBattleInfo.GuildMatchData? running = hall.matches.Find(match => match.Has(guild))?.Row(guild, hall, call);

        // Contests have no numbers of their own, since each lasts as long as a season of the raid.
        int contest = hall.raidSeason;
        int status = ContestStatus.NoData;
        if (result != null)
        {
            status = ContestStatus.Over;
        }
        else if (running != null)
        {
            status = ContestStatus.Running;
        }
        else if (guild.founded >= Cycles.FirstDay(Cycles.Week, contest))
        {
            status = ContestStatus.NewGuild;
        }

        return new()
        {
            competition_key = contest,
            competition_date = Wire.WriteTime(GuildRaid.SeasonEnd(call)),
            competition_status = status,
            my_guild_match = result ?? running,
            match_list = Field(FirstField, hall, guild, call),
            member_list = ContestMatch.Scores(guild, call),
        };
    }
}

[Endpoint("user/guild/competition/match_list")]
internal sealed class GuildContestMatches : Handler<Tov_NetGuildBattleMatchList.userData, Tov_NetGuildBattleMatchList.ResultInfo>
{
    protected override Tov_NetGuildBattleMatchList.ResultInfo Answer(Tov_NetGuildBattleMatchList.userData body, Call call)
    {
        (GuildHall hall, Guild guild, _) = call.MyGuild();
        if (body.competition_key != hall.raidSeason)
        {
            throw new Refusal(Tov_NetErrorCode.PVP_SEASON_END, $"contest {body.competition_key} is over");
        }

        // Without a list, the client knows that it has seen the last field.
        bool hasField = hall.matches.Exists(match => match.field == body.page);
        return new() { match_list = hasField ? GuildContest.Field(body.page, hall, guild, call) : null };
    }
}

/// <summary>Shows the result once. Its rewards were mailed when the contest ended.</summary>
[Endpoint("user/guild/competition/reward")]
internal sealed class GuildContestReward : Handler<Tov_NetGuildBattleReward.userData, Tov_NetGuildBattleReward.ResultInfo>
{
    protected override Tov_NetGuildBattleReward.ResultInfo Answer(Tov_NetGuildBattleReward.userData body, Call call)
    {
        Membership membership = call.Get<Membership>();
        Tov_NetGuildBattleReward.ResultInfo result = membership.contestResult ?? throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, "no result waits");
        membership.contestResult = null;
        return result;
    }
}
