namespace Hollin.TovRPG.Server;

/// <summary>When the player left his last guild: he has to wait for the next one.</summary>
[Stored("membership")]
internal sealed class Membership : IPlayerState
{
    public DateTime left;

    /// <summary>The day of the last visit that was paid.</summary>
    public DateTime attended;

    /// <summary>Of a raid season that has ended, until the player has seen it.</summary>
    public Tov_NetGuildInfo.SeasonReward? raidReward;

    public void Show(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call)
    {
        if (GuildHall.GuildOf(call) is not { } guild)
        {
            return;
        }

        answer.guild = GuildHall.Card(guild, call);
        user.guild_key = guild.key;
        character.guild_buff_tid = guild.HasBuff(guild.buff, call) ? guild.buff : 0;
        character.guild_buff_end_dt = Wire.WriteTime(guild.buffEnd);
    }
}

/// <summary>What guild endpoints ask first.</summary>
internal static class GuildCall
{
    private static readonly TimeSpan Pause = TimeSpan.FromHours(24);

    /// <summary>The hall, and the guild and place of the player who asks. Refused for somebody without one.</summary>
    public static (GuildHall Hall, Guild Guild, GuildMember Member) MyGuild(this Call call)
    {
        var hall = GuildHall.Of(call);
        Guild guild = hall.GuildOf(call.UserKey) ?? throw new Refusal(Tov_NetErrorCode.NOT_GUILD_MEMBER, "the player has no guild");
        return (hall, guild, guild.Find(call.UserKey)!);
    }

    /// <summary>The same for somebody who may decide: the master, or also the deputy.</summary>
    public static (GuildHall Hall, Guild Guild, GuildMember Member) LedGuild(this Call call, int lowestGrade = GuildGrade.Master)
    {
        (GuildHall hall, Guild guild, GuildMember member) = call.MyGuild();
        return member.grade <= lowestGrade ? (hall, guild, member) : throw new Refusal(Tov_NetErrorCode.NOT_GUILD_MEMBER, "that is for the guild's leaders");
    }

    /// <summary>Refuses somebody who can't join or found a guild now.</summary>
    public static void RequireNoGuild(this Call call, GuildHall hall)
    {
        const int Refused = -513;
        if (hall.GuildOf(call.UserKey) != null)
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_GUILD_MEMBER, "the player has a guild");
        }

        if (call.Get<CampaignBook>().Won < UnlockStage.Guild || call.Now < call.Get<Membership>().left + Pause)
        {
            throw new Refusal(Refused, "the player can't join a guild yet");
        }
    }
}
