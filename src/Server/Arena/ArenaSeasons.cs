namespace Hollin.TovRPG.Server;

/// <summary>The seasons of the arena, which are the same for all players, and the residents' ranking at the end of each.</summary>
[Stored("arena seasons")]
internal sealed class ArenaSeasons
{
    /// <summary>The number of players in each season's ranking who are remembered for good.</summary>
    public const int ChampionsOfSeason = 5;

    /// <summary>The length of a season.</summary>
    public const int Days = 14;

    /// <summary>The champions of seasons at whose end nobody used the server, as they were first told to a player.</summary>
    public Dictionary<int, RankedPlayer[]> champions = [];

    /// <summary>
    /// The ranking of all residents at the end of a season, the best first. It is written down when the town is first looked at afterwards, and only for a season
    /// in which somebody used the server.
    /// </summary>
    public Dictionary<int, RankedPlayer[]> results = [];

    public static int Number(DateTime now) => Cycles.Number(Days, now);

    public static DateTime FirstDay(int number) => Cycles.FirstDay(Days, number);

    public static DateTime LastDay(int number) => FirstDay(number + 1).AddDays(-1);

    /// <summary>The end of the season that runs at a time.</summary>
    public static DateTime SeasonEnd(DateTime now) => FirstDay(Number(now) + 1);

    /// <summary>How much of its season is over on a day: from 0 on the first one to 1 on the last.</summary>
    public static float PartOver(DateTime day) => (day - FirstDay(Number(day))).Days / (Days - 1f);

    /// <summary>Sorts players by their scores, the best first.</summary>
    public static RankedPlayer[] InOrder(IEnumerable<RankedPlayer> players) =>
        [.. players.OrderByDescending(static player => player.Score).ThenBy(static player => player.Key)];

    /// <summary>Writes down how a season has ended, before the best of its residents move away.</summary>
    public void Close(int season, Town town) => results.TryAdd(season, InOrder(town.ArenaScores(LastDay(season))));

    public bool IsChampion(int resident) =>
        champions.Values.Concat(results.Values).Any(ranking => ranking.Take(ChampionsOfSeason).Any(player => player.Key == resident));

    /// <summary>
    /// The residents at the end of a season, the best first. If nobody used the server at that time, the first call decides who the champions were.
    /// </summary>
    public RankedPlayer[] ResidentsAtEndOf(int season, Call call)
    {
        // On a new day this may close the last season, so it comes before the look at the results.
        Town town = Town.UpToDate(call);
        if (results.TryGetValue(season, out RankedPlayer[]? result))
        {
            return result;
        }

        // Nobody used the server when this season ended. For the last season the scores can still be worked out. For an older one those are taken with which the
        // running season will end, each a little higher or lower by chance.
        int running = Number(call.Today);
        IEnumerable<RankedPlayer> scores = season == running - 1
            ? town.ArenaScores(LastDay(season))
            : town.ArenaScores(LastDay(running)).Select(player => player with { Score = ScoreIn(season, player, town) });
        RankedPlayer[] all = InOrder(scores);

        // The champions must stay as they were first told, and nobody else may come before them.
        champions.TryAdd(season, all[..ChampionsOfSeason]);
        RankedPlayer[] best = champions[season];
        IEnumerable<RankedPlayer> others = all.ExceptBy(best.Select(static player => player.Key), static player => player.Key);
        return [.. best, .. others.Select(player => player with { Score = Math.Min(player.Score, best[^1].Score - 1) })];
    }

    private static int ScoreIn(int season, RankedPlayer player, Town town) =>
        (int)(player.Score * town.Find(player.Key)!.Variation(ResidentChance.PastSeason, season));
}
