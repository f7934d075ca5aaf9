namespace Bench.Campaign;

/// <summary>
/// Looks for the strength of captains and bosses with which each stage is won as often as it should be. It fights where it believes the goal to be,
/// and learns from all fights so far.
/// </summary>
internal sealed class CampaignTuning(StageSheet sheet, int[] stages)
{
    private const int Rounds = 5;
    private const int FightsInRound = 2 * CampaignBench.Squads;

    /// <summary>
    /// How fast the odds of a victory fall as captains and bosses grow stronger, both as logarithms. It was measured over the whole campaign with
    /// --heroes.
    /// </summary>
    private const float OddsSlope = 9;

    /// <summary>
    /// How far the right value is expected to lie from the present one before the first fight, as a standard deviation of its logarithm.
    /// </summary>
    private const float ExpectedChange = 0.3f;

    /// <summary>The distance between two values that are compared, as a logarithm.</summary>
    private const float SearchStep = 1 / 50f;

    /// <summary>The number of values that are compared on each side of the present one.</summary>
    private const int SearchSteps = 60;

    /// <summary>The first seed of the tuning. The bench measures with seeds from 1 on, so it never meets a fight that the tuning has learnt from.</summary>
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
            CampaignFight[] fights = [.. from stage in stages
                from i in Enumerable.Range(0, FightsInRound)
                select new CampaignFight(stage, i % CampaignBench.Squads, FirstSeed + (round * FightsInRound) + i, sheet.Strength(stage))
                {
                    Heroes = next[stage] / sheet.Heroes(stage),
                }];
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

    /// <summary>The value to try next, by all fights so far.</summary>
    private float Improve(int stage)
    {
        float value = Goal.At(stage).Won == 1 ? BySeconds(stage) : ByOdds(stage);
        return Math.Clamp(value, LeastHeroes, Goal.IsChaptersEnd(stage) ? MostHeroesAtEnd : MostHeroes);
    }

    /// <summary>
    /// The value that brings a fight to the goal's length, for stages in which nobody should lose. A fight grows longer with the root of the value.
    /// </summary>
    private float BySeconds(int stage)
    {
        var last = trials[stage].TakeLast(FightsInRound).ToList();
        return last[0].Heroes * MathF.Pow(Goal.At(stage).Seconds / last.Average(static one => one.Seconds), 2);
    }

    /// <summary>The value that makes the results of all fights so far most likely, if the goal's odds hold there.</summary>
    private float ByOdds(int stage)
    {
        float goalOdds = Goal.At(stage).Won / (1 - Goal.At(stage).Won);
        float present = MathF.Log(sheet.Heroes(stage));
        return MathF.Exp(Enumerable.Range(-SearchSteps, (2 * SearchSteps) + 1).Select(step => present + (step * SearchStep)).MaxBy(Likelihood));

        // The value and the result are logarithms.
        float Likelihood(float value)
        {
            float away = (value - present) / ExpectedChange;
            return (-away * away / 2) - trials[stage].Sum(one =>
            {
                float odds = goalOdds * MathF.Exp(OddsSlope * (value - MathF.Log(one.Heroes)));
                return MathF.Log(1 + (one.Won ? 1 / odds : odds));
            });
        }
    }
}
