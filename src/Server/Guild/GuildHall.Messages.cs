namespace Hollin.TovRPG.Server;

// What guilds tell single players, who read it in the lobby.
internal sealed partial class GuildHall
{
    /// <summary>The news that wait for players, by their keys.</summary>
    public Dictionary<int, List<Tov_NetGuildInviteMessage.GuildMessageData>> messages = [];

    /// <summary>Invites a player, who can then join without asking the guild's master.</summary>
    public void Invite(int player, Guild guild, Call call)
    {
        Membership membership = call.Of<Membership>(player);
        membership.invitedBy = guild.key;
        membership.invited = call.Today;
        Tell(player, GuildMessage.Invitation, guild, call);
    }

    /// <summary>The invitations of a guild that the invited players haven't read yet.</summary>
    public IEnumerable<Tov_NetGuildInviteMessage.GuildMessageData> InvitationsOf(Guild guild) =>
        messages.Values.SelectMany(static list => list)
            .Where(message => message.guild_key == guild.key && message.msg_type == (int)GuildMessage.Invitation);

    /// <summary>What a player hasn't read yet. The news of a buff wait only as long as it runs.</summary>
    public IEnumerable<Tov_NetGuildInviteMessage.GuildMessageData> NewsFor(int player, Call call)
    {
        bool hasBuff = GuildOf(player)?.RunningBuff(call) > 0;
        return (messages.GetValueOrDefault(player) ?? []).Where(message => hasBuff || message.msg_type != (int)GuildMessage.Buff);
    }

    /// <summary>Leaves a note for a real player. It takes the place of an older one of the same type. All notes about the player's grade count as one type.</summary>
    public void Tell(int player, GuildMessage type, Guild guild, Call call)
    {
        if (Town.IsResident(player))
        {
            return;
        }

        if (!messages.TryGetValue(player, out List<Tov_NetGuildInviteMessage.GuildMessageData>? list))
        {
            messages[player] = list = [];
        }

        list.RemoveAll(message => message.msg_type == (int)type || (TellsGrade(type) && TellsGrade((GuildMessage)message.msg_type)));
        list.Add(new() { user_key = player, guild_key = guild.key, guild_name = guild.name, guild_lv = guild.Level(call), msg_type = (int)type });
    }

    private static bool TellsGrade(GuildMessage type) => type is GuildMessage.Master or GuildMessage.Appointed or GuildMessage.Dismissed;

    /// <summary>Forgets what a player hasn't read of a guild, except that the guild has sent them away.</summary>
    private void DropNews(int player, Guild guild) =>
        messages.GetValueOrDefault(player)?.RemoveAll(message => message.guild_key == guild.key && message.msg_type != (int)GuildMessage.Removed);
}
