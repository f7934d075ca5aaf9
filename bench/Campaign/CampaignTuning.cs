namespace Bench.Campaign;

/// <summary>
/// Looks for the strength of captains and boss with which each stage is won as often as it should be. It is set by a factor, the column "heroes" of the
/// stage's design. The tuning fights with the value that it believes to be right, and learns from the results.
/// </summary>
internal sealed class CampaignTuning(StageSheet sheet, int[] stages)
{
    private const int Rounds = 5;
    private const int FightsInRound = 2 * CampaignBench.Squads;

    /// <summary>
    /// How fast the odds of a victory fall as captains and boss grow stronger: if they are 1 % stronger, the odds are about 9 % lower. This was measured over
    /// the whole campaign with --heroes.
    /// </summary>
    private const float OddsSlope = 9;

    /// <summary>How far the right value usually lies from the present one, as a logarithm: about 30 % above or below it.</summary>
    private const float ExpectedChange = 0.3f;

    /// <summary>The values that are compared lie 2 % apart. There are 60 of them above the present one, and 60 below it.</summary>
    private const float SearchStep = 1 / 50f;
    private const int SearchSteps = 60;

    /// <summary>The first seed of the tuning. Without --first the bench begins at seed 1, and meets no fight that the tuning has learnt from.</summary>
    private const int FirstSeed = 1000;

    /// <summary>The limits of the values. Above the upper one fights take too long, but the end of a chapter may take longer.</summary>
    private const float LeastHeroes = 0.1f, MostHeroes = 2.2f, MostHeroesAtEnd = 3;

    /// <summary>All fights so far, by stage.</summary>
    private readonly Dictionary<int, List<(float Heroes, bool Won, float Seconds)>> trials =
        stages.ToDictionary(static stage => stage, static _ => new List<(float, bool, float)>());

    public void Run()
    {
        Dictionary<int, float> next = stages.ToDictionary(static stage => stage, sheet.Heroes);
        for (int round = 0; round < Rounds; round++)
        {
            int firstSeed = FirstSeed + (round * FightsInRound);
            CampaignFight[] fights = [.. stages.SelectMany(stage => Enumerable.Range(0, FightsInRound).Select(i =>
                new CampaignFight(stage, SquadNumber: i % CampaignBench.Squads, Seed: firstSeed + i, sheet.Strength(stage))
                {
                    // The fight has the design's value already, and takes a factor on it.
                    Heroes = next[stage] / sheet.Heroes(stage),
                }))];
            foreach ((CampaignFight fight, FightResult result) in fights.Zip(Jobs.Run(fights, static fight => fight.Fight())))
            {
                trials[fight.StageNumber].Add((next[fight.StageNumber], result.Won, result.Seconds));
            }

            next = stages.ToDictionary(static stage => stage, Improve);
            Console.WriteLine(FormattableString.Invariant($"Round {round + 1} of {Rounds}"));
        }

        foreach (int stage in stages)
        {
            sheet.SetHeroes(stage, next[stage]);
        }

        sheet.Save();
    }

    /// <summary>The value to try next: by the results of all fights so far or, in a stage that nobody should lose, by the length of the last ones.</summary>
    private float Improve(int stage)
    {
        float value = Goal.At(stage).Won == 1 ? BySeconds(stage) : ByOdds(stage);
        return Math.Clamp(value, LeastHeroes, Goal.IsChaptersEnd(stage) ? MostHeroesAtEnd : MostHeroes);
    }

    /// <summary>
    /// The value that brings a fight to the goal's length, by the fights of the last round. A fight grows longer with the root of the value.
    /// </summary>
    private float BySeconds(int stage)
    {
        var last = trials[stage].TakeLast(FightsInRound).ToList();
        return last[0].Heroes * MathF.Pow(Goal.At(stage).Seconds / last.Average(static one => one.Seconds), 2);
    }

    /// <summary>The value that explains the results of all fights so far best, if the goal's odds hold there.</summary>
    private float ByOdds(int stage)
    {
        float present = MathF.Log(sheet.Heroes(stage));
        IEnumerable<float> candidates = Enumerable.Range(-SearchSteps, (2 * SearchSteps) + 1).Select(step => present + (step * SearchStep));
        return MathF.Exp(candidates.MaxBy(value => Likelihood(stage, value, present)));
    }

    /// <summary>
    /// How likely it is that a value is the right one. It is less likely the farther it lies from the present value, and the less probable it makes the result
    /// of each fight. The two values and the likelihood are logarithms.
    /// </summary>
    private float Likelihood(int stage, float value, float present)
    {
        float goalOdds = Goal.At(stage).Won / (1 - Goal.At(stage).Won);
        float distance = (value - present) / ExpectedChange;
        float likelihood = -distance * distance / 2;
        foreach ((float heroes, bool won, _) in trials[stage])
        {
            // Odds of 3 mean three victories for each defeat: a chance of 3 / (1 + 3) to win, and of 1 / (1 + 3) to lose.
            float odds = goalOdds * MathF.Exp(OddsSlope * (value - MathF.Log(heroes)));
            likelihood += MathF.Log((won ? odds : 1) / (1 + odds));
        }

        return likelihood;
    }
}
