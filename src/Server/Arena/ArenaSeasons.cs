namespace Hollin.TovRPG.Server;

/// <summary>The seasons of the arena, which are the same for everybody, and how the residents stood at the end of each.</summary>
[Stored("arena seasons")]
internal sealed class ArenaSeasons
{
    public const int Champions = 5;

    private const int Days = 14;

    /// <summary>By season. Residents move away, so the champions are written down when somebody first asks for them.</summary>
    public Dictionary<int, Rival[]> champions = [];

    public static int Number(DateTime now) => Cycles.Number(Days, now);

    public static DateTime Begin(int number) => Cycles.Begin(Days, number);

    public static DateTime End(DateTime now) => Begin(Number(now) + 1);

    public static Rival[] InOrder(IEnumerable<Rival> rivals) => [.. rivals.OrderByDescending(static rival => rival.Score).ThenBy(static rival => rival.Key)];

    /// <summary>The residents at the end of a season, the best first. Only the champions are sure to stay the same.</summary>
    public Rival[] Of(int season, Call call)
    {
        // Nobody who lives here today saw the older seasons, so today's scores stand in for them, with that season's luck.
        Town town = Town.Of(call);
        Rival[] all = InOrder(season == Number(call.Today) - 1
            ? town.ArenaScores(Begin(season + 1))
            : town.ArenaScores(call.Today).Select(rival => rival with { Score = (int)(rival.Score * town.Find(rival.Key)!.Variation(1000 + season)) }));
        champions.TryAdd(season, all[..Champions]);
        Rival[] best = champions[season];
        return [.. best, .. all.Skip(Champions).Select(rival => rival with { Score = Math.Min(rival.Score, best[^1].Score - 1) })];
    }
}
