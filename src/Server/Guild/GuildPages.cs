namespace Hollin.TovRPG.Server;

/// <summary>The hub of somebody without a guild: nobody can found one yet.</summary>
[Page("user/guild/info")]
internal sealed class GuildInfo : Handler<NoData, Tov_NetGuildInfo.ResultInfo>
{
    private const int NoWar = -1;

    protected override Tov_NetGuildInfo.ResultInfo Answer(NoData body, Call call)
    {
        Tov_NetGuildInfo.ResultInfo answer = Wire.Blank<Tov_NetGuildInfo.ResultInfo>();
        answer.guild_war_status = NoWar;
        return answer;
    }
}

/// <summary>What happened in the guild; asked by players without one too.</summary>
[Page("user/guild/history")]
internal sealed class GuildHistory : Handler<NoData, Tov_NetGuildNoticeList.ResultInfo>
{
    protected override Tov_NetGuildNoticeList.ResultInfo Answer(NoData body, Call call) => new() { log_list = [] };
}

/// <summary>Invitations that wait.</summary>
[Page("user/guild/msg")]
internal sealed class GuildMessages : Handler<Tov_NetGuildInviteMessage.userData, Tov_NetGuildInviteMessage.ResultInfo>
{
    protected override Tov_NetGuildInviteMessage.ResultInfo Answer(Tov_NetGuildInviteMessage.userData body, Call call) => new() { Msg = [] };
}
