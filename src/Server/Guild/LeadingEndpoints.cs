/*
 * Answers the requests by which a guild is led: changing its look, its notice and its members'
 * grades, deciding on applicants, sending members away and inviting players. All handlers but the
 * list of applicants begin with call.LedGuild, which gets the lowest grade that will do. Look,
 * notice and grades are up to the master, while a deputy can do the rest. The guild's applicants,
 * whom GuildJoin adds, are listed, accepted or refused here, and turnedAway collects those who
 * were refused or sent away.
 */
namespace Hollin.TovRPG.Server;

/// <summary>
/// Sets join type, flag and mark together, so a request has to carry the unchanged values too.
/// </summary>
[Endpoint("user/guild/info/modify")]
internal sealed class GuildEdit : Handler<Tov_NetGuildEdit.userData, Tov_NetGuildEdit.ResultInfo>
{
    protected override Tov_NetGuildEdit.ResultInfo Answer(Tov_NetGuildEdit.userData body, Call call)
    {
        (GuildHall hall, Guild guild, _) = call.LedGuild(lowestGrade: GuildGrade.Master);
        GuildHall.CheckLook(body.flag, body.mark, body.open);
        // Both comparisons need the old values and so come before the assignments. A new flag
        // together with a new mark makes one piece of news, and a request that changes nothing
        // makes none.
        if (guild.open != body.open)
        {
            guild.Note(GuildNews.JoinType, call.UserKey, target: 0, call);
        }

        if (guild.flag != body.flag || guild.mark != body.mark)
        {
            guild.Note(GuildNews.Flag, call.UserKey, target: 0, call);
        }

        guild.open = body.open;
        guild.flag = body.flag;
        guild.mark = body.mark;
        return new() { guild = hall.Row(guild, call) };
    }
}

[Endpoint("user/guild/notice/modify")]
internal sealed class GuildNotice : Handler<Tov_NetGuildNotice.userData, NoData>
{
    /// <summary>The longest notice in letters. The client's field takes fewer.</summary>
    private const int Longest = 200;

    protected override NoData Answer(Tov_NetGuildNotice.userData body, Call call)
    {
        (_, Guild guild, _) = call.LedGuild(lowestGrade: GuildGrade.Master);
        // A notice that is too long is cut and not refused: of 230 letters the first 200 stay.
        // Math.Min is there for shorter texts, since a range that ends beyond the text would
        // throw.
        guild.notice = body.msg[..Math.Min(body.msg.Length, Longest)];

        // A guild of residents has a notice from the game's texts, which would come before this one.
        guild.noticeKey = "";
        guild.Note(GuildNews.Notice, call.UserKey, target: 0, call);
        return new();
    }
}

/// <summary>Lists the players who want to join. Only the leaders are told.</summary>
[Endpoint("user/guild/member/standby")]
internal sealed class GuildApplicants : Handler<NoData, Tov_NetGuildMemberWait.ResultInfo>
{
    protected override Tov_NetGuildMemberWait.ResultInfo Answer(NoData body, Call call)
    {
        (_, Guild guild, GuildMember member) = call.MyGuild();
        bool isLeader = member.grade is GuildGrade.Master or GuildGrade.Deputy;
        // Other members get an empty list instead of a refusal, so the request succeeds for them
        // too.
        if (!isLeader)
        {
            return new() { standby_list = [] };
        }

        // PublicProfile.Of can give null, and OfType drops the nulls. Such an applicant is left
        // out of the answer but stays in guild.applicants.
        IEnumerable<PublicProfile> applicants = guild.applicants.Keys.Select(key => PublicProfile.Of(key, call)).OfType<PublicProfile>();
        return new()
        {
            standby_list =
            [
                .. applicants.Select(person => new Tov_NetGuildMemberWait.MemberData
                {
                    user_key = person.Key,
                    guild_key = guild.key,
                    lv = person.Level,
                    name = person.Name,
                }),
            ],
        };
    }
}

[Endpoint("user/guild/accept")]
internal sealed class GuildAccept : Handler<Tov_NetGuildAccept.userData, NoData>
{
    protected override NoData Answer(Tov_NetGuildAccept.userData body, Call call)
    {
        (GuildHall hall, Guild guild, _) = call.LedGuild(lowestGrade: GuildGrade.Deputy);
        // An application holds no place, so the guild may have filled up since it was made.
        if (guild.IsFull)
        {
            throw new Refusal(GuildErrorCode.Full, $"guild {guild.key} is full");
        }

        // The player must still be an applicant here and may have entered another guild in the
        // meantime. Both cases get the same error code.
        if (!guild.applicants.ContainsKey(body.target_user_key) || hall.GuildOf(body.target_user_key) != null)
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_GUILD_MEMBER, $"{body.target_user_key} can't join");
        }

        hall.Admit(guild, body.target_user_key, call);
        hall.Tell(body.target_user_key, GuildMessage.Joined, guild, call);
        return new();
    }
}

[Endpoint("user/guild/refuse")]
internal sealed class GuildRefuse : Handler<Tov_NetGuildReject.userData, NoData>
{
    protected override NoData Answer(Tov_NetGuildReject.userData body, Call call)
    {
        (_, Guild guild, _) = call.LedGuild(lowestGrade: GuildGrade.Deputy);
        // Remove tells whether the player had applied. Only then are they noted as turned away, so
        // refusing somebody twice, or somebody who never applied, changes nothing and still
        // succeeds.
        if (guild.applicants.Remove(body.target_user_key))
        {
            guild.turnedAway.Add(body.target_user_key);
        }

        return new();
    }
}

[Endpoint("user/guild/kick")]
internal sealed class GuildKick : Handler<Tov_NetGuildKick.userData, NoData>
{
    protected override NoData Answer(Tov_NetGuildKick.userData body, Call call)
    {
        (GuildHall hall, Guild guild, GuildMember leader) = call.LedGuild(lowestGrade: GuildGrade.Deputy);
        GuildMember member = guild.Require(body.target_user_key);

        // The lower the number, the higher the grade.
        if (member.grade <= leader.grade)
        {
            // Equal grades are refused too, so leaders can't send themselves away, and a deputy
            // can't send away the master.
            throw Refusal.NotPossible($"{body.target_user_key} can't be sent away");
        }

        hall.Remove(guild, member, call);
        guild.turnedAway.Add(member.key);
        guild.Note(GuildNews.Removed, call.UserKey, member.key, call);
        hall.Tell(member.key, GuildMessage.Removed, guild, call);
        return new();
    }
}

/// <summary>Hands the guild over to another member, or appoints or dismisses its one deputy.</summary>
[Endpoint("user/guild/member/modify")]
internal sealed class GuildAppoint : Handler<Tov_NetGuildMemberGrade.userData, Tov_NetGuildMemberGrade.ResultInfo>
{
    protected override Tov_NetGuildMemberGrade.ResultInfo Answer(Tov_NetGuildMemberGrade.userData body, Call call)
    {
        (GuildHall hall, Guild guild, GuildMember master) = call.LedGuild(lowestGrade: GuildGrade.Master);
        GuildMember member = guild.Require(body.target_user_key);
        // The grade comes from the client, and an enum can hold numbers that have no name, so the
        // range has to be checked.
        bool isGrade = body.grade is >= GuildGrade.Master and <= GuildGrade.Member;
        // A new deputy can be appointed only after the present one has been dismissed. Appointing
        // the present deputy again is refused as well, since the search finds that very member.
        bool isTaken = body.grade == GuildGrade.Deputy && guild.members.Exists(static other => other.grade == GuildGrade.Deputy);
        // The master can't be the target, or the guild could end up without one. The way to give
        // up the grade is to make another member master.
        if (member == master || !isGrade || isTaken)
        {
            throw Refusal.NotPossible($"{body.target_user_key} can't be of grade {body.grade}");
        }

        // This handler sets no grade itself. When the guild is handed over, the old master's grade
        // is left to Appoint as well.
        hall.Appoint(guild, member, body.grade, call);
        return new() { user_key = member.key, grade = member.grade };
    }
}

/// <summary>
/// Invites a player. Real players find the invitation in their lobby, and residents without a guild join at once. Reserved: no screen invites anybody.
/// </summary>
[Endpoint("user/guild/invite")]
internal sealed class GuildInvite : Handler<Tov_NetGuildInvite.userData, NoData>
{
    protected override NoData Answer(Tov_NetGuildInvite.userData body, Call call)
    {
        (GuildHall hall, Guild guild, _) = call.LedGuild(lowestGrade: GuildGrade.Deputy);
        PublicProfile person = PublicProfile.Require(body.invite_key, call);
        if (guild.IsFull)
        {
            throw new Refusal(GuildErrorCode.Full, $"guild {guild.key} is full");
        }

        // This holds for residents and real players alike, and keeps Admit below from getting
        // somebody who already has a guild.
        if (hall.GuildOf(person.Key) != null)
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_GUILD_MEMBER, $"{person.Key} can't be invited");
        }

        if (Town.IsResident(person.Key))
        {
            hall.Admit(guild, person.Key, call);
        }
        else
        {
            // An invitation reserves no place: when the player comes to join, GuildJoin checks
            // again whether the guild is full.
            hall.Invite(person.Key, guild, call);
        }

        return new();
    }
}
