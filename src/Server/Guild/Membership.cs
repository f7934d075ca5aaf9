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

    public void WriteTo(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call)
    {
        if (GuildHall.OwnGuild(call) is not { } guild)
        {
            return;
        }

        answer.guild = GuildHall.LobbyRow(guild, call);
        user.guild_key = guild.key;
        character.guild_buff_tid = guild.RunningBuff(call);
        character.guild_buff_end_dt = Wire.WriteTime(guild.buffEnd);
    }
}
