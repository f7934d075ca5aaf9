namespace Hollin.TovRPG.Server;

/// <summary>The player's trophies, for good places at the end of a season and for cleared chapters of the campaign.</summary>
[Stored("trophies")]
internal sealed class Trophies
{
    /// <summary>The ranks of a chapter's trophy. Gold takes all of its stars, and for silver some may be missing.</summary>
    private const int Gold = 1;
    private const int Silver = 2;
    private const int Bronze = 3;

    private const int MostMissingForSilver = 4;

    public List<UserTrophyData> list = [];

    /// <summary>Adds a trophy for each cleared chapter that has none, and gives all of them the metal that their stars have earned.</summary>
    public void AwardChapters(Call call)
    {
        CampaignBook campaign = call.Get<CampaignBook>();
        int cleared = campaign.Won / Tov_Data.StagesInChapter;
        foreach ((int place, int[] stars) in campaign.stars.Chunk(Tov_Data.StagesInChapter).Take(cleared).Index())
        {
            int chapter = place + 1;

            // The trophy of a chapter has the chapter's number in place of a season's.
            UserTrophyData? trophy = list.Find(won => won.trophy_type == Tov_UserTropyItem.ChapterTrophy && won.season == chapter);
            if (trophy == null)
            {
                trophy = new() { trophy_type = Tov_UserTropyItem.ChapterTrophy, season = chapter, reg_time = Wire.WriteTime(call.Now) };
                list.Add(trophy);
            }

            trophy.rank = stars.Sum(static gained => Tov_Data.StarsInStage - gained) switch
            {
                0 => Gold,
                <= MostMissingForSilver => Silver,
                _ => Bronze,
            };
        }
    }
}

[Endpoint("user/trophy")]
internal sealed class UserTrophy : Handler<NoData, Tov_NetUserTrophy.ResultInfo>
{
    protected override Tov_NetUserTrophy.ResultInfo Answer(NoData body, Call call)
    {
        // Older accounts have cleared chapters without getting trophies, and get them now.
        Trophies trophies = call.Get<Trophies>();
        trophies.AwardChapters(call);

        // First come the chapters in their order, and then the trophies of seasons, in the order in which they were won.
        IEnumerable<UserTrophyData> inOrder = trophies.list
            .OrderBy(static won => won.trophy_type == Tov_UserTropyItem.ChapterTrophy ? won.season : int.MaxValue);
        return new() { UserTrophyList = [.. inOrder] };
    }
}
