namespace Hollin.TovRPG.Server;

/// <summary>Puts an account into a guild, with its campaign squad also standing for the raid and the war.</summary>
internal static class GuildGifts
{
    /// <summary>Joins the residents' guild that suits the account best, among those that have enough members to be lively.</summary>
    public static Guild JoinGuild(this Call call)
    {
        const int Lively = 8;
        var hall = GuildHall.UpToDate(call);
        Guild guild = hall.Recommend(call).First(static guild => guild.members.Count >= Lively);
        hall.Admit(guild, call.UserKey, call);
        call.CopyCampaignSquad(SquadNumber.GuildRaid);
        call.CopyCampaignSquad(SquadNumber.GuildWar);
        return guild;
    }

    /// <summary>Joins the same guild as <see cref="JoinGuild"/>, but as its master.</summary>
    public static Guild LeadGuild(this Call call)
    {
        Guild guild = call.JoinGuild();
        GuildHall.UpToDate(call).Appoint(guild, guild.Require(call.UserKey), GuildGrade.Master, call);
        return guild;
    }
}
