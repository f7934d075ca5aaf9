namespace Hollin.TovRPG.Server;

/// <summary>Tells all that the guilds' main page shows, also for somebody without a guild.</summary>
[Endpoint("user/guild/info")]
internal sealed class GuildInfo : Handler<NoData, Tov_NetGuildInfo.ResultInfo>
{
    /// <summary>Tells the client that the player has no result of a war to see.</summary>
    private const int NoResultWaits = 1;

    protected override Tov_NetGuildInfo.ResultInfo Answer(NoData body, Call call)
    {
        // Without a guild, most of the answer stays empty.
        Tov_NetGuildInfo.ResultInfo answer = Wire.Blank<Tov_NetGuildInfo.ResultInfo>();
        answer.guild_war_status = (int)Tov_GuildWarManager.WarState.NONE;
        answer.guild_war_reward = NoResultWaits;
        answer.end_date = Wire.WriteTime(GuildRaid.SeasonEnd(call));
        var hall = GuildHall.UpToDate(call);
        Membership membership = call.Get<Membership>();
        if (hall.GuildOf(call.UserKey) is not { } guild)
        {
            // Some time after the first look at the guilds, GuildMessages invites the player.
            membership.looked = membership.looked == default ? call.Now : membership.looked;
            return answer;
        }

        answer.guild = hall.Row(guild, call);
        answer.member_list = hall.Members(guild, call);
        answer.attend_reward = membership.attended == call.Today ? 0 : GuildAttend.Coins(guild, call);
        answer.raid_season_reward = membership.raidReward;
        bool hasSeasonToSee = membership.raidReward != null;
        answer.reward = hasSeasonToSee ? 1 : 0;
        var clock = WarClock.Of(guild, call);
        answer.guild_war = 1; // all guilds take part
        answer.guild_war_status = (int)clock.Phase;
        answer.guild_war_season_idx = clock.Season;
        answer.guild_war_start_dt = Wire.WriteTime(clock.Start);
        answer.guild_war_end_dt = Wire.WriteTime(clock.End);

        // If the war has just ended, this writes its result down.
        War.UpToDate(guild, call);
        answer.guild_war_reward = call.Get<Captain>().result == null ? NoResultWaits : 0;
        return answer;
    }
}

/// <summary>Pays the day's guild coins.</summary>
[Endpoint("user/guild/daily/attend/reward")]
internal sealed class GuildAttend : Handler<NoData, Tov_NetGuildRewardDaily.ResultInfo>
{
    /// <summary>What a visit pays, which grows with the guild's level.</summary>
    public static int Coins(Guild guild, Call call)
    {
        int level = guild.Level(call);
        return call.Table<GuildAttendance>().Rows().FindLast(row => row.level <= level)?.coins ?? 0;
    }

    protected override Tov_NetGuildRewardDaily.ResultInfo Answer(NoData body, Call call)
    {
        (_, Guild guild, _) = call.MyGuild();
        Membership membership = call.Get<Membership>();
        if (membership.attended == call.Today)
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_REWARD, "today's visit was paid");
        }

        membership.attended = call.Today;
        int coins = Coins(guild, call);
        Rewards.Give(Tov_Property.GuildPoint, coins, call);
        return new() { add_money = coins, now_money = call.Get<Bag>()[Tov_Property.GuildPoint] };
    }
}

/// <summary>Tells the guild's history. Players without a guild get an empty one.</summary>
[Endpoint("user/guild/history")]
internal sealed class GuildHistory : Handler<NoData, Tov_NetGuildNoticeList.ResultInfo>
{
    protected override Tov_NetGuildNoticeList.ResultInfo Answer(NoData body, Call call) =>
        new() { log_list = [.. GuildHall.UpToDate(call).GuildOf(call.UserKey)?.log ?? []] };
}

/// <summary>
/// Tells the news that wait for the player. Somebody who has looked at the guilds without joining one is invited now and then. A request with a
/// guild's key gets the invitations of the player's guild that haven't been read yet.
/// </summary>
[Endpoint("user/guild/msg")]
internal sealed class GuildMessages : Handler<Tov_NetGuildInviteMessage.userData, Tov_NetGuildInviteMessage.ResultInfo>
{
    private static readonly TimeSpan FirstInvitation = TimeSpan.FromMinutes(30), BetweenInvitations = TimeSpan.FromDays(3);

    protected override Tov_NetGuildInviteMessage.ResultInfo Answer(Tov_NetGuildInviteMessage.userData body, Call call)
    {
        // Reserved: no screen shows a guild whom it has invited.
        if (body.guild_key > 0)
        {
            (GuildHall guilds, Guild own, _) = call.MyGuild();
            return new() { Msg = [.. guilds.InvitationsOf(own)] };
        }

        if (call.Get<CampaignBook>().Won < UnlockStage.Guild)
        {
            return new() { Msg = [] };
        }

        InviteIfDue(call);
        return new() { Msg = [.. GuildHall.UpToDate(call).NewsFor(call.UserKey, call)] };
    }

    /// <summary>Lets a guild invite the player, if some time has passed since the first look at the guilds and since the last invitation.</summary>
    private static void InviteIfDue(Call call)
    {
        var hall = GuildHall.UpToDate(call);
        Membership membership = call.Get<Membership>();
        bool isDue = membership.looked != default
            && call.Now >= membership.looked + FirstInvitation
            && call.Today >= membership.invited + BetweenInvitations;
        bool canJoin = !call.MustWait() && hall.GuildOf(call.UserKey) == null;
        if (isDue && canJoin
            && hall.Recommend(call).FirstOrDefault(static guild => guild.Master.IsResident()) is { } inviting)
        {
            hall.Invite(call.UserKey, inviting, call);
        }
    }
}

/// <summary>Notes that the player has seen the news.</summary>
[Endpoint("user/guild/invite/response")]
internal sealed class GuildMessagesSeen : Handler<Tov_NetGuildInviteGetMessage.userData, NoData>
{
    protected override NoData Answer(Tov_NetGuildInviteGetMessage.userData body, Call call)
    {
        GuildHall.UpToDate(call).messages.Remove(call.UserKey);
        return new();
    }
}

[Endpoint("user/guild/rank")]
internal sealed class GuildRank : Handler<Tov_NetGuildRanking.userData, Tov_NetGuildRanking.ResultInfo>
{
    private const int OnPage = 10;

    protected override Tov_NetGuildRanking.ResultInfo Answer(Tov_NetGuildRanking.userData body, Call call)
    {
        var hall = GuildHall.UpToDate(call);
        int page = Math.Max(1, body.page);
        return new() { page = page, rank_list = [.. hall.Ranking().Skip((page - 1) * OnPage).Take(OnPage).Select(guild => hall.Row(guild, call))] };
    }
}

[Endpoint("user/guild/member/list")]
internal sealed class GuildMembers : Handler<NoData, Tov_NetGuildMemberList.ResultInfo>
{
    protected override Tov_NetGuildMemberList.ResultInfo Answer(NoData body, Call call)
    {
        (GuildHall hall, Guild guild, _) = call.MyGuild();
        return new() { member_list = hall.Members(guild, call) };
    }
}

/// <summary>Tells a member's squad.</summary>
[Endpoint("user/guild/member/info")]
internal sealed class GuildMemberInfo : Handler<Tov_NetGuildMemberIfno.userData, Tov_NetGuildMemberIfno.ResultInfo>
{
    protected override Tov_NetGuildMemberIfno.ResultInfo Answer(Tov_NetGuildMemberIfno.userData body, Call call)
    {
        (GuildHall hall, Guild guild, _) = call.MyGuild();
        UserGuildMemberData row = Array.Find(hall.Members(guild, call), row => row.user_key == body.target)
            ?? throw new Refusal(Tov_NetErrorCode.NOT_GUILD_MEMBER, $"{body.target} is no member");
        return new() { member_info = row, general_list = SquadProfile.Of(body.target, SquadNumber.Arena, call)?.Rows(call) ?? [] };
    }
}
