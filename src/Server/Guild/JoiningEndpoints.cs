/*
 * Answers players who look for a guild, found one, join one or leave theirs. The handlers get the
 * hall from GuildHall.UpToDate and find, check and change guilds through it, except the one for
 * leaving, which starts from call.MyGuild. A check that fails ends the request with a Refusal
 * before any guild has changed. What belongs to the player, such as an invitation or the time of
 * leaving, is kept in their Membership.
 */
namespace Hollin.TovRPG.Server;

/// <summary>Recommends guilds that have room and are about as far as the player.</summary>
[Endpoint("user/guild/recommend")]
internal sealed class GuildRecommend : Handler<NoData, Tov_NetGuildRecommend.ResultInfo>
{
    /// <summary>The number of guilds that are shown.</summary>
    private const int Shown = 10;

    protected override Tov_NetGuildRecommend.ResultInfo Answer(NoData body, Call call)
    {
        var hall = GuildHall.UpToDate(call);
        return new()
        {
            guild_list = [.. hall.Recommend(call).Take(Shown).Select(guild => hall.Row(guild, call))],
            wait_end_dt = Wire.WriteTime(Wire.WholeSecondAfter(call.WaitEnd())),
        };
    }
}

/// <summary>
/// Finds guilds by any part of their name, whatever the case: "moon" finds "Half Moon".
/// </summary>
[Endpoint("user/guild/search/name")]
internal sealed class GuildSearch : Handler<Tov_NetGuildSearch.userData, Tov_NetGuildSearch.ResultInfo>
{
    protected override Tov_NetGuildSearch.ResultInfo Answer(Tov_NetGuildSearch.userData body, Call call)
    {
        var hall = GuildHall.UpToDate(call);
        string wanted = body.name.Trim();
        // Every name contains the empty text, so without the check of the length a search for mere
        // blanks would list all guilds. As it is, it finds none and is refused like an unknown
        // name.
        Guild[] found = [.. hall.guilds.Where(guild => wanted.Length > 0 && guild.name.Contains(wanted, StringComparison.OrdinalIgnoreCase))];
        if (found.Length == 0)
        {
            throw new Refusal(GuildErrorCode.NotFound, $"no guild is called {wanted}");
        }

        return new() { guild_list = [.. found.Select(guild => hall.Row(guild, call))] };
    }
}

[Endpoint("user/guild/search/key")]
internal sealed class GuildLookUp : Handler<Tov_NetGuildSearchKey.userData, Tov_NetGuildSearchKey.ResultInfo>
{
    protected override Tov_NetGuildSearchKey.ResultInfo Answer(Tov_NetGuildSearchKey.userData body, Call call)
    {
        var hall = GuildHall.UpToDate(call);
        Guild guild = hall.Find(body.guild_key) ?? throw new Refusal(Tov_NetErrorCode.NOT_EXIST_GUILD, $"there is no guild {body.guild_key}");
        return new() { guild = hall.Row(guild, call), member_list = hall.Members(guild, call) };
    }
}

/// <summary>Joins a guild. Where the master has to agree, somebody who wasn't invited only applies.</summary>
[Endpoint("user/guild/join")]
internal sealed class GuildJoin : Handler<Tov_NetGuildJoin.userData, NoData>
{
    protected override NoData Answer(Tov_NetGuildJoin.userData body, Call call)
    {
        var hall = GuildHall.UpToDate(call);
        call.RequireNoGuild(hall);
        Guild guild = hall.Find(body.guild_key) ?? throw new Refusal(Tov_NetErrorCode.NOT_EXIST_GUILD, $"there is no guild {body.guild_key}");
        // This comes before the choice between joining and applying, so a full guild takes no
        // applications either.
        if (guild.IsFull)
        {
            throw new Refusal(GuildErrorCode.Full, $"guild {guild.key} is full");
        }

        Membership membership = call.Get<Membership>();
        // An invitation counts only for the guild that gave it. With invitedBy at 7, the player
        // enters guild 7 at once even if its master has to agree, but at guild 9 they would only
        // apply.
        if (!guild.AsksMaster || membership.invitedBy == guild.key)
        {
            membership.invitedBy = 0;
            hall.Admit(guild, call.UserKey, call);
        }
        else
        {
            // TryAdd leaves an earlier application as it is, so asking again keeps the first time.
            guild.applicants.TryAdd(call.UserKey, call.Now);
        }

        return new();
    }
}

[Endpoint("user/guild/make")]
internal sealed class GuildMake : Handler<Tov_NetGuildMake.userData, Tov_NetGuildMake.ResultInfo>
{
    protected override Tov_NetGuildMake.ResultInfo Answer(Tov_NetGuildMake.userData body, Call call)
    {
        var hall = GuildHall.UpToDate(call);
        call.RequireNoGuild(hall);
        string name = body.name.Trim();
        // The test for 0 is needed because All is true for an empty text. Blanks around the name
        // are gone by now, so they don't count towards its length.
        if (name.Length is 0 or > Tov_GuildManager.LongestName || !name.All(NameRule.IsAllowed) || hall.IsNameTaken(name))
        {
            // Clients know one refusal for every name that can't be had.
            throw new Refusal(GuildErrorCode.NameTaken, $"a guild can't be called {name}");
        }

        GuildHall.CheckLook(body.flag, body.mark, body.open);
        // The gold is taken only once name and look have passed, so a refusal of either costs
        // nothing.
        call.Get<Bag>().Take(Tov_Property.GoldCoin, Tov_GuildManager.GuildMakeCost);
        Guild guild = hall.Create(name, body.flag, body.mark, body.open, call.UserKey, call);
        guild.Note(GuildNews.Founded, call.UserKey, target: 0, call);
        return new() { guild = hall.Row(guild, call) };
    }
}

/// <summary>Leaves the guild. A master can only do so as its last member.</summary>
[Endpoint("user/guild/out")]
internal sealed class GuildLeave : Handler<NoData, NoData>
{
    protected override NoData Answer(NoData body, Call call)
    {
        (GuildHall hall, Guild guild, GuildMember member) = call.MyGuild();
        // The count still includes the master, so 1 means that nobody else is left.
        if (member.grade == GuildGrade.Master && guild.members.Count > 1)
        {
            throw new Refusal(Tov_NetErrorCode.DO_NOT_WITHDRAW_GUILD, "the master hands the guild over first");
        }

        hall.Remove(guild, member, call);
        guild.Note(GuildNews.Left, call.UserKey, target: 0, call);
        call.Get<Membership>().left = call.Now;
        return new();
    }
}
