using Bench.Month;

namespace Bench.Town;

/// <summary>
/// Lives through the first ten weeks of many players, each in a town of their own, and checks that the wars, the contests and the arena are fair to them
/// ("bench -- town"). Chance decides the battles, by the squads' power, so it takes only some minutes.
/// </summary>
internal static class TownBench
{
    private const int Days = 70;

    /// <summary>The seeds of the players, each of whom lives once in each way.</summary>
    private const string Seeds = "1-24";

    private static readonly Lifestyle[] Lifestyles =
    [
        new("idle", Fights: false), new("playing", Fights: true), new("away for a month", Fights: true, StaysAway: true),
        new("founding a guild", Fights: true, Founds: true),
    ];

    /// <summary>The last days of the times that are judged by themselves.</summary>
    private static readonly int[] Ends = [14, 35, Days];

    /// <summary>Runs "bench -- town [FIRST-LAST]" with the seeds of the players. Returns false if something wasn't fair.</summary>
    public static bool Run(string[] words)
    {
        int[] seeds = Jobs.Range(words.ElementAtOrDefault(0) ?? Seeds);
        TownLife[] lives = Jobs.Run(
            from lifestyle in Lifestyles from seed in seeds select (lifestyle, seed),
            static player =>
            {
                using var life = new TownLife(player.seed, player.lifestyle);
                life.Run(Days);

                // Its server ends here. What the player has noted stays.
                return life;
            });
        MonthReport.PrintTable("Player | Days | Wars | Rivals | Attacks | Contests | Even duels | Duels | Place | Off");
        bool isFair = true;
        foreach (TownLife[] group in lives.Chunk(seeds.Length))
        {
            int begin = 0;
            foreach (int end in Ends)
            {
                isFair &= PrintRow(group, begin + 1, end);
                begin = end;
            }

            isFair &= PrintRow(group, 1, Days);
        }

        return isFair;
    }

    /// <summary>Prints what happened to some players on some days. Returns false if it wasn't fair.</summary>
    private static bool PrintRow(TownLife[] lives, int from, int to)
    {
        bool IsIn(int day) => day >= from && day <= to;
        Lifestyle lifestyle = lives[0].Lifestyle;
        WarRecord[] wars = [.. lives.SelectMany(static life => life.Wars).Where(war => IsIn(war.Day))];
        DuelRecord[] duels = [.. lives.SelectMany(static life => life.Duels).Where(duel => IsIn(duel.Day))];
        IEnumerable<ContestRecord> contests = lives.SelectMany(static life => life.Contests).Where(contest => IsIn(contest.Day));
        double[] rivals = [.. wars.Select(static war => war.Rivals).Where(static power => power > 0).Order()];
        Share[] shares =
        [
            new("wars", wars.Select(static war => war.IsWon), lifestyle.Fights ? 0.5 : 0.4, lifestyle.Fights ? 1 : 0.6),
            new("attacks", wars.SelectMany(static war => war.Fights), 0.5, 1),
            new("contests", contests.Select(static contest => contest.IsWon), 0.4, 0.7),
            new("even duels", duels.Select(static duel => duel.IsEven), 0.9, 1),
            new("duels", duels.Select(static duel => duel.IsWon), 0.5, 0.75),
        ];
        int[] places = [.. lives.Select(life => life.Places.GetValueOrDefault(to)).Where(static place => place > 0).Order()];
        string[] off = [.. shares.Where(static share => !share.IsFair).Select(static share => share.Name)];
        Console.WriteLine($"| {lifestyle.Name} | {from}-{to} | {shares[0]} | {(rivals.Length > 0 ? rivals[rivals.Length / 2] : 0):0.00} | "
            + $"{string.Join(" | ", shares.Skip(1))} | {(places.Length > 0 ? places[places.Length / 2] : "")} | {string.Join(", ", off)} |");
        return off.Length == 0;
    }

    /// <summary>The part of something that is won, and between which parts it should lie.</summary>
    private sealed class Share(string name, IEnumerable<bool> results, double least, double most)
    {
        private readonly bool[] results = [.. results];

        public string Name => name;

        /// <summary>Whether the part is as it should be, but for luck.</summary>
        public bool IsFair => results.Length == 0 || (Part >= least - Luck && Part <= most + Luck);

        private double Part => results.Count(static won => won) / (double)results.Length;

        /// <summary>Two standard errors at the lower bound, which are never smaller than those at the upper one.</summary>
        private double Luck => 2 * Math.Sqrt(least * (1 - least) / results.Length);

        public override string ToString() => results.Length == 0 ? "" : $"{Part:0 %} of {results.Length}";
    }
}
