namespace Hollin.TovRPG.Server;

// Guilds as clients read them.
internal sealed partial class GuildHall
{
    /// <summary>How strong a member is. For a real player it is the power of the squad that defends them in the arena.</summary>
    public static int PowerOf(int player, Call call) =>
        Town.UpToDate(call).Find(player)?.Power(call) ?? SquadProfile.Of(player, SquadNumber.Arena, call)?.Power ?? 0;

    /// <summary>
    /// About how strong a member is: for a resident the usual power of somebody who is as far in the game. That is worked out quickly, for whoever compares many.
    /// </summary>
    public static int UsualPowerOf(int player, Call call) => Town.UpToDate(call).Find(player)?.UsualPower(call) ?? PowerOf(player, call);

    /// <summary>A guild as the lobby shows it. Its rank, its power and its score would take longer to work out, and are left out.</summary>
    public static UserGuildData LobbyRow(Guild guild, Call call) => new()
    {
        guild_key = guild.key,
        name = guild.name,
        msg = guild.noticeKey.Length > 0 ? call.Text(guild.noticeKey) : guild.notice,
        mark = guild.mark,
        flag = guild.flag,
        open = guild.open,
        lv = guild.Level(call),
        exp = guild.AllPoints(call),
        member_cnt = guild.members.Count,
        master_user_key = guild.Master.key,
    };

    public UserGuildData Row(Guild guild, Call call)
    {
        UserGuildData row = LobbyRow(guild, call);
        row.rank = Ranking().IndexOf(guild) + 1;
        row.battle_point = guild.members.Sum(member => UsualPowerOf(member.key, call));
        row.total_score = guild.Score();
        return row;
    }

    /// <summary>The members, the master first.</summary>
    public UserGuildMemberData[] Members(Guild guild, Call call)
    {
        PublicProfile.UpdateSeen(call);
        return [.. guild.members.OrderBy(static member => member.grade).ThenBy(static member => member.joined).Select(member => Row(member, call))];
    }

    private static UserGuildMemberData Row(GuildMember member, Call call)
    {
        PublicProfile? person = PublicProfile.Of(member.key, call);

        // Of the real players, only the one who asks counts as present.
        bool isOnline = member.key == call.UserKey || (Town.IsResident(member.key) && person?.Seen == call.Now);
        return new UserGuildMemberData
        {
            user_key = member.key,
            name = person?.Name ?? "",
            profile = person?.Picture ?? 0,
            lv = person?.Level ?? 1,
            grade = member.grade,
            point = Guild.PointsOf(member, call),
            battle_point = PowerOf(member.key, call),
            score = member.raidScore,
            is_connect = isOnline ? 1 : 0,
            recent_time = Wire.WriteTime(person?.Seen ?? call.Now),
        };
    }
}
