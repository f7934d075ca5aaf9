using Phase = Hollin.TovRPG.Tov_GuildWarManager.WarState;

namespace Hollin.TovRPG.Server;

/// <summary>What the lobby tells of the guild's war when the program starts: who has attacked the player's ship, or else that a war is coming or has begun.</summary>
internal static class WarBulletin
{
    /// <summary>How many attacks are told, each of them once even if it came again. The war's log has all of them.</summary>
    private const int MostVisits = 2;

    /// <summary>
    /// Gives the news, or null if there are none. Attacks are told once. The guild also gets its enemy here, so a war begins even if nobody looks at it.
    /// </summary>
    public static string? TakeNews(Call call)
    {
        if (GuildHall.OwnGuild(call) is not { } guild)
        {
            return null;
        }

        War? war = War.UpToDate(guild, call);
        var clock = WarClock.Of(guild, call);
        var captain = Captain.Of(clock.Season, call);

        // The lobby has already told something at this login.
        if (captain.newsLogin == call.Account.UniqueKey)
        {
            return null;
        }

        List<WarVisit> shipsVisits = war?.ours.Find(call.UserKey)?.visits ?? [];
        WarVisit[] visits = [.. captain.visits, .. shipsVisits];
        captain.visits.Clear();
        shipsVisits.Clear();
        return visits.Length > 0 ? string.Join(' ', visits.Select(Words).Distinct().TakeLast(MostVisits)) : clock.Phase switch
        {
            Phase.setting when !captain.sawReady => call.Text("value_chat_guild_510"),
            Phase.ready => call.Text("notice_war_soon"),
            Phase.war when !captain.sawStart => call.Text("notice_war"),
            _ => null,
        };

        string Words(WarVisit visit) => call.Text(visit.sank ? "notice_war_sunk" : "notice_war_held", visit.attacker);
    }
}
