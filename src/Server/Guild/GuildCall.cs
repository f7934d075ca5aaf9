namespace Hollin.TovRPG.Server;

/// <summary>What the server remembers of a player's life in guilds, whichever guild they are in.</summary>
[Stored("membership")]
internal sealed class Membership : IPlayerState
{
    /// <summary>The time at which the player has left their last guild. They have to wait before they can join the next one.</summary>
    public DateTime left;

    /// <summary>The time at which the player first looked at the guilds without having one, and the day of the last invitation.</summary>
    public DateTime looked, invited;

    /// <summary>The key of the guild that has invited the player.</summary>
    public int invitedBy;

    /// <summary>Today's purchases in the guild shop, of which the first brings a gift.</summary>
    public Daily purchases = new();

    /// <summary>The result of the last contest, until the player has seen it.</summary>
    public Tov_NetGuildBattleReward.ResultInfo? contestResult;

    /// <summary>The day on which the player last got coins for a visit.</summary>
    public DateTime attended;

    /// <summary>The reward of the last raid season, until the player has seen it.</summary>
    public Tov_NetGuildInfo.SeasonReward? raidReward;

    public void Show(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call)
    {
        if (GuildHall.GuildOf(call) is not { } guild)
        {
            return;
        }

        answer.guild = GuildHall.Card(guild, call);
        user.guild_key = guild.key;
        character.guild_buff_tid = guild.RunningBuff(call);
        character.guild_buff_end_dt = Wire.WriteTime(guild.buffEnd);
    }
}

/// <summary>The checks with which guild endpoints begin.</summary>
internal static class GuildCall
{
    /// <summary>For how long a player who has left a guild can't join another one.</summary>
    private static readonly TimeSpan Pause = TimeSpan.FromHours(24);

    /// <summary>The hall, and the guild and membership of the player who asks. The request is refused for somebody without a guild.</summary>
    public static (GuildHall Hall, Guild Guild, GuildMember Member) MyGuild(this Call call)
    {
        var hall = GuildHall.Of(call);
        Guild guild = hall.GuildOf(call.UserKey) ?? throw new Refusal(Tov_NetErrorCode.OUT_OF_GUILD, "the player has no guild");
        return (hall, guild, guild.Find(call.UserKey)!);
    }

    /// <summary>Does the same, but the request is also refused for somebody below a certain grade.</summary>
    public static (GuildHall Hall, Guild Guild, GuildMember Member) LedGuild(this Call call, int lowestGrade = GuildGrade.Master)
    {
        (GuildHall hall, Guild guild, GuildMember member) = call.MyGuild();
        return member.grade <= lowestGrade ? (hall, guild, member) : throw Refusal.NotPossible("that is for the guild's leaders");
    }

    public static bool MustWait(this Call call) => call.Now < call.Get<Membership>().left + Pause;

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
