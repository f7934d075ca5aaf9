namespace Bench.Month;

/// <summary>Whether the modes beside the campaign are fair: equal opponents in the arena, dungeons that ask for something, and similar pay for a minute.</summary>
internal static class ModeReport
{
    /// <summary>A day's figures are the means of the days around it, which one evening's luck moves less.</summary>
    private const int Around = 1;

    /// <summary>What the best paid mode may bring for a minute, as a multiple of the worst.</summary>
    private const double WidestPay = 2.5;

    /// <summary>The arena's bounds: for the power of the median opponent, as a part of the player's, and for the part of the fights that the player wins.</summary>
    private const double LeastOpponent = 0.85, MostOpponent = 1.15, LeastWon = 0.5, MostWon = 0.75;

    /// <summary>Shares of battles may be off their goal by so many standard errors, which is chance.</summary>
    private const double Chance = 2;

    /// <summary>On the hardest level that they fight, players win at least this part of the dungeons, and a fight takes so many seconds.</summary>
    private const double LeastDungeonsWon = 0.5, ShortestDungeon = 20, LongestDungeon = 180;

    /// <summary>The part of all dungeons that must be fought on a level for it to count.</summary>
    private const double LeastShare = 0.1;

    private static readonly int[] Days = [3, 7, 14, 30, 60];

    private static readonly string[] Paid = [nameof(Campaigning), nameof(Quarrying), nameof(Climbing), nameof(Duelling), nameof(Raiding)];

    /// <summary>False if a goal was missed on one of the days that the players have seen.</summary>
    /// <param name="players">Their diaries.</param>
    /// <param name="climbsAnew">The players began with made accounts, which stand at the foot of the towers. Their floors fall in no time, so their pay isn't compared.</param>
    public static bool Print(Diary[] players, bool climbsAnew)
    {
        Console.WriteLine("\n| Day | Arena: opponent | won | of | Dungeons: level | won | of | seconds | Gold a minute: campaign | dungeons | towers | arena | raid | widest |");
        Console.WriteLine($"|{string.Concat(Enumerable.Repeat("---|", 14))}");
        var off = new List<string>();
        foreach (int day in Days)
        {
            DayRecord[] days = [.. players.SelectMany(player => player.Days.Skip(day - 1 - Around).Take((2 * Around) + 1)).Where(static record => record.Habits.Count > 0)];
            if (players[0].Days.Count >= day && days.Length > 0)
            {
                off.AddRange(PrintDay(day, days, climbsAnew).Select(fault => $"day {day}: {fault}"));
            }
        }

        Console.WriteLine(off.Count == 0 ? "\nThe modes are fair." : $"\nUnfair: {string.Join("; ", off)}.");
        return off.Count == 0;
    }

    private static List<string> PrintDay(int day, DayRecord[] days, bool climbsAnew)
    {
        BattleRecord[] Battles(string mode) => [.. days.SelectMany(record => record.Of(mode).Battles)];
        BattleRecord[] duels = Battles(nameof(Duelling)), dungeons = OnHardestLevel(Battles(nameof(Quarrying)));
        double[] pay = [.. Paid.Select(mode => Pay(days, mode))];
        double[] paying = [.. pay.Where((gold, mode) => gold > 0 && !(climbsAnew && Paid[mode] == nameof(Climbing)))];
        double widest = paying.Max() / paying.Min();
        Console.WriteLine($"| {day} | {Median(duels, static duel => duel.Opponent):0.00} | {Won(duels):0 %} | {duels.Length} | {Median(dungeons, static dungeon => dungeon.Opponent):0} "
            + $"| {Won(dungeons):0 %} | {dungeons.Length} | {Median(dungeons, static dungeon => dungeon.Seconds):0} | {string.Join(" | ", pay.Select(static gold => $"{gold:N0}"))} | {widest:0.0} |");

        var off = new List<string>();
        void Check(string what, bool holds)
        {
            if (!holds)
            {
                off.Add(what);
            }
        }

        Check("arena opponents", duels.Length == 0 || Median(duels, static duel => duel.Opponent) is >= LeastOpponent and <= MostOpponent);
        Check("arena fights won", duels.Length == 0 || (Won(duels) >= LeastWon - Luck(LeastWon, duels) && Won(duels) <= MostWon + Luck(MostWon, duels)));
        Check("dungeons won", dungeons.Length == 0 || Won(dungeons) >= LeastDungeonsWon - Luck(LeastDungeonsWon, dungeons));
        Check("length of dungeons", dungeons.Length == 0 || Median(dungeons, static dungeon => dungeon.Seconds) is >= ShortestDungeon and <= LongestDungeon);
        Check("pay", widest <= WidestPay);
        return off;
    }

    /// <summary>
    /// The dungeons on the hardest level that was fought more than now and then. Players also fight far easier ones, which bring more stones for a
    /// ticket and don't tell how hard a dungeon is.
    /// </summary>
    private static BattleRecord[] OnHardestLevel(BattleRecord[] dungeons)
    {
        IEnumerable<IGrouping<double, BattleRecord>> levels = dungeons.GroupBy(static dungeon => dungeon.Opponent);
        return [.. levels.Where(level => level.Count() >= LeastShare * dungeons.Length).OrderByDescending(static level => level.Key).Take(1).SelectMany(static level => level)];
    }

    /// <summary>Gold for a minute, menus included.</summary>
    private static double Pay(DayRecord[] days, string mode)
    {
        double minutes = days.Sum(record => record.Of(mode).Minutes);
        return minutes > 0 && days.Any(record => record.Of(mode).Battles.Count > 0)
            ? days.Sum(record => record.Of(mode).Battles.Sum(static battle => (double)battle.Earned) + record.Of(mode).Letters) / minutes : 0;
    }

    private static double Won(BattleRecord[] battles) => battles.Length == 0 ? 0 : battles.Count(static battle => battle.Won) / (double)battles.Length;

    /// <summary>How far chance may move the share that is won of so many battles.</summary>
    private static double Luck(double share, BattleRecord[] battles) => Chance * Math.Sqrt(share * (1 - share) / battles.Length);

    private static double Median(BattleRecord[] battles, Func<BattleRecord, double> of) =>
        battles.Length == 0 ? 0 : battles.Select(of).Order().ElementAt(battles.Length / 2);
}
