namespace Hollin.TovRPG.Server;

/// <summary>The checks with which guild endpoints begin.</summary>
internal static class GuildCall
{
    /// <summary>For how long a player who has left a guild can't join or found another one.</summary>
    private static readonly TimeSpan Pause = TimeSpan.FromHours(24);

    /// <summary>The hall, and the guild and membership of the player who asks. The request is refused for somebody without a guild.</summary>
    public static (GuildHall Hall, Guild Guild, GuildMember Member) MyGuild(this Call call)
    {
        var hall = GuildHall.UpToDate(call);
        Guild guild = hall.GuildOf(call.UserKey) ?? throw new Refusal(Tov_NetErrorCode.OUT_OF_GUILD, "the player has no guild");
        return (hall, guild, guild.Find(call.UserKey)!);
    }

    /// <summary>Does the same, but the request is also refused for somebody below a certain grade. Higher grades have lower numbers.</summary>
    public static (GuildHall Hall, Guild Guild, GuildMember Member) LedGuild(this Call call, int lowestGrade)
    {
        (GuildHall hall, Guild guild, GuildMember member) = call.MyGuild();
        return member.grade <= lowestGrade ? (hall, guild, member) : throw Refusal.NotPossible("that is for the guild's leaders");
    }

    /// <summary>The time from which a player who has left a guild may join or found another one.</summary>
    public static DateTime WaitEnd(this Call call) => call.Get<Membership>().left + Pause;

    /// <summary>Whether the player has left a guild so lately that no other one may take them.</summary>
    public static bool MustWait(this Call call) => call.Now < call.WaitEnd();

    /// <summary>Refuses the request of somebody who can't join or found a guild now.</summary>
    public static void RequireNoGuild(this Call call, GuildHall hall)
    {
        if (hall.GuildOf(call.UserKey) != null)
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_GUILD_MEMBER, "the player has a guild");
        }

        if (call.Get<CampaignBook>().Won < UnlockStage.Guild)
        {
            throw new Refusal(Tov_NetErrorCode.NOT_ENOUGH_LEVEL, "guilds are still locked");
        }

        if (call.MustWait())
        {
            throw new Refusal(GuildErrorCode.MustWait, "the player has just left a guild");
        }
    }
}
