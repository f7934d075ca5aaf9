namespace Bench.Month;

/// <summary>
/// Tells whether the modes beside the campaign are fair: whether opponents in the arena are equal, dungeons are neither too easy nor too hard, and
/// all modes bring about the same for a minute.
/// </summary>
internal static class ModeReport
{
    /// <summary>
    /// The number of days before and after a day whose fights in the arena are counted with it. They are more than in other modes, since players fight
    /// there only five times a day.
    /// </summary>
    public const int AroundDuels = 3;

    /// <summary>The days on which the modes are judged.</summary>
    public static readonly int[] Days = [3, 7, 14, 30, 60];

    /// <summary>The same as <see cref="AroundDuels"/> for all other modes. With these days the luck of one evening matters less.</summary>
    private const int Around = 1;

    /// <summary>The most that the best paid mode may bring for a minute, as a multiple of what the worst one brings.</summary>
    private const double WidestPay = 2.5;

    /// <summary>
    /// The bounds for the power of the median opponent in the arena, as a part of the player's. Opponents fit what a squad does in duels, which can lie a fifth
    /// above or below its power.
    /// </summary>
    private const double LeastOpponent = 0.75, MostOpponent = 1.25;

    /// <summary>The bounds for the part of the fights in the arena that players win.</summary>
    private const double LeastWon = 0.5, MostWon = 0.75;

    /// <summary>
    /// From this day and this number of fights on, the arena's bounds hold without exception for chance. By then it has learned how strong the players'
    /// squads are, and gives them opponents who fit. So the part that is won strays less than by throwing dice.
    /// </summary>
    private const int FirstStrictDay = 7, EnoughDuels = 80;

    /// <summary>The number of standard errors by which a part of the battles may be off its bounds, since that can be chance.</summary>
    private const double Chance = 2;

    /// <summary>The least part of the dungeons that players win on the hardest level that they fight.</summary>
    private const double LeastDungeonsWon = 0.5;

    /// <summary>The bounds for the seconds that a dungeon takes on that level.</summary>
    private const double ShortestDungeon = 20, LongestDungeon = 180;

    /// <summary>The part of all dungeons that must be fought on a level for it to count.</summary>
    private const double LeastShare = 0.1;

    /// <summary>The first day on which the towers' pay is compared. On the day on which they open, most players don't get past the first floor.</summary>
    private const int FirstTowerDay = 7;

    /// <summary>The habits whose pay is compared, in the order of the table's columns.</summary>
    private static readonly string[] Paid = [nameof(Campaigning), nameof(Quarrying), nameof(Climbing), nameof(Duelling), nameof(Raiding)];

    /// <summary>Prints a table of the modes. Returns false if a bound was broken on one of the days.</summary>
    /// <param name="players">The players' diaries.</param>
    /// <param name="areMade">
    /// Whether the players began with accounts that were made for a later day. The arena hasn't learned yet how strong their squads are.
    /// </param>
    public static bool Print(Diary[] players, bool areMade)
    {
        int[] judged = [.. Days.Where(day => players[0].Days.Count >= day && DaysNear(day, Around, players).Length > 0)];
        if (judged.Length == 0)
        {
            Console.WriteLine("\nThe players haven't lived through a day on which the modes are judged.");
            return true;
        }

        MonthReport.PrintTable("Day | Arena: opponent | won | of | Dungeons: level | won | of | seconds "
            + "| Gold a minute: campaign | dungeons | towers | arena | raid | widest");
        var off = new List<string>();
        foreach (int day in judged)
        {
            BattleRecord[] duels = Battles(DaysNear(day, AroundDuels, players), nameof(Duelling));
            Figures figures = Measure(DaysNear(day, Around, players), duels, comparesTowers: day >= FirstTowerDay);
            PrintRow(day, figures);
            off.AddRange(Faults(figures, day, areMade).Select(fault => $"day {day}: {fault}"));
        }

        Console.WriteLine(off.Count == 0 ? "\nThe modes are fair." : $"\nUnfair: {string.Join("; ", off)}.");
        return off.Count == 0;
    }

    /// <summary>Names the bounds that fights in the arena break. Without a fight there are none.</summary>
    /// <param name="duels">The fights.</param>
    /// <param name="day">The judged day.</param>
    /// <param name="areMade">Whether the accounts were made for the day, as in <see cref="Print"/>.</param>
    public static IEnumerable<string> DuelFaults(BattleRecord[] duels, int day, bool areMade)
    {
        if (duels.Length == 0)
        {
            yield break;
        }

        if (Opponent(duels) is < LeastOpponent or > MostOpponent)
        {
            yield return "arena opponents";
        }

        bool isStrict = !areMade && day >= FirstStrictDay && duels.Length >= EnoughDuels;
        double errors = isStrict ? 0 : Chance;
        if (Won(duels) < LeastWon - (errors * Error(LeastWon, duels)) || Won(duels) > MostWon + (errors * Error(MostWon, duels)))
        {
            yield return "arena fights won";
        }
    }

    /// <summary>The power of the median opponent in the arena, as a part of the player's.</summary>
    public static double Opponent(BattleRecord[] duels) => Median(duels, static duel => duel.Opponent);

    public static double Won(BattleRecord[] battles) =>
        battles.Length == 0 ? 0 : battles.Count(static battle => battle.Won) / (double)battles.Length;

    /// <summary>The days of all players that are at most a number of days before or after the judged one. Days without a habit are left out.</summary>
    private static DayRecord[] DaysNear(int judged, int distance, Diary[] players)
    {
        IEnumerable<DayRecord> near = players.SelectMany(player => player.Days.Where((_, index) => Math.Abs(index + 1 - judged) <= distance));
        return [.. near.Where(static day => day.Habits.Count > 0)];
    }

    /// <param name="days">The days of all players around the judged one.</param>
    /// <param name="duels">The fights in the arena, which come from more days.</param>
    /// <param name="comparesTowers">Whether the pay of the towers is compared with that of the other modes.</param>
    private static Figures Measure(DayRecord[] days, BattleRecord[] duels, bool comparesTowers)
    {
        double?[] pay = [.. Paid.Select(mode => Pay(days, mode))];
        double[] compared = [.. pay.Where((_, mode) => comparesTowers || Paid[mode] != nameof(Climbing)).OfType<double>()];
        return new Figures(duels, OnHardestLevel(Battles(days, nameof(Quarrying))), pay, Spread(compared));
    }

    private static BattleRecord[] Battles(DayRecord[] days, string mode) => [.. days.SelectMany(record => record.HabitOf(mode).Battles)];

    private static void PrintRow(int day, Figures figures) => Console.WriteLine(
        $"| {day} | {Opponent(figures.Duels):0.00} | {Won(figures.Duels):0 %} | {figures.Duels.Length} "
        + $"| {figures.Level:0} | {Won(figures.Dungeons):0 %} | {figures.Dungeons.Length} | {figures.Seconds:0} "
        + $"| {string.Join(" | ", figures.Pay.Select(static gold => $"{gold:N0}"))} | {figures.PaySpread:0.0} |");

    /// <summary>Names the bounds that were broken. A mode that nobody has played breaks none, but some mode has to be played.</summary>
    private static IEnumerable<string> Faults(Figures figures, int day, bool areMade)
    {
        foreach (string fault in DuelFaults(figures.Duels, day, areMade))
        {
            yield return fault;
        }

        BattleRecord[] dungeons = figures.Dungeons;
        if (dungeons.Length > 0 && Won(dungeons) < LeastDungeonsWon - (Chance * Error(LeastDungeonsWon, dungeons)))
        {
            yield return "dungeons won";
        }

        if (dungeons.Length > 0 && figures.Seconds is < ShortestDungeon or > LongestDungeon)
        {
            yield return "length of dungeons";
        }

        if (figures.PaySpread is 0 or > WidestPay)
        {
            yield return "pay";
        }
    }

    /// <summary>
    /// The dungeons on the hardest level that was fought often enough. Their records name the level as the opponent. Players also fight far easier ones, which
    /// bring more stones for a ticket and don't tell how hard a dungeon is.
    /// </summary>
    private static BattleRecord[] OnHardestLevel(BattleRecord[] dungeons)
    {
        IEnumerable<IGrouping<double, BattleRecord>> levels = dungeons.GroupBy(static dungeon => dungeon.Opponent);
        IEnumerable<BattleRecord>? hardest = levels.Where(level => level.Count() >= LeastShare * dungeons.Length).MaxBy(static level => level.Key);
        return [.. hardest ?? []];
    }

    /// <summary>The gold that a mode brings for a minute, in which the time in menus counts too. It is null for a mode that wasn't played.</summary>
    private static double? Pay(DayRecord[] days, string mode)
    {
        HabitDay[] played = [.. days.Select(record => record.HabitOf(mode))];
        double minutes = played.Sum(static day => day.Minutes);
        double gold = played.Sum(static day => day.Battles.Sum(static battle => (double)battle.Earned) + day.Letters);
        return minutes > 0 && played.Any(static day => day.Battles.Count > 0) ? gold / minutes : null;
    }

    /// <summary>The highest pay as a multiple of the lowest. It is infinite if a mode was played for nothing, and 0 if none was played.</summary>
    private static double Spread(double[] pay)
    {
        if (pay.Length == 0)
        {
            return 0;
        }

        return pay.Min() > 0 ? pay.Max() / pay.Min() : double.PositiveInfinity;
    }

    /// <summary>The standard error of the part of the battles that is won.</summary>
    private static double Error(double share, BattleRecord[] battles) => Math.Sqrt(share * (1 - share) / battles.Length);

    private static double Median(BattleRecord[] battles, Func<BattleRecord, double> of) =>
        battles.Length == 0 ? 0 : battles.Select(of).Order().ElementAt(battles.Length / 2);

    /// <summary>What the players did in the modes around a judged day.</summary>
    /// <param name="Duels">All fights in the arena.</param>
    /// <param name="Dungeons">The dungeons on the hardest level.</param>
    /// <param name="Pay">The gold that each mode of <see cref="Paid"/> brought for a minute, or null if it wasn't played.</param>
    /// <param name="PaySpread">What <see cref="Spread"/> gives for the modes that are compared.</param>
    private sealed record Figures(BattleRecord[] Duels, BattleRecord[] Dungeons, double?[] Pay, double PaySpread)
    {
        public double Level => Median(Dungeons, static dungeon => dungeon.Opponent);

        /// <summary>The seconds that the median dungeon took.</summary>
        public double Seconds => Median(Dungeons, static dungeon => dungeon.Seconds);
    }
}
