namespace Bench.Campaign;

/// <summary>
/// Looks for the strength of captains and bosses with which each stage is won as often as it should be. It fights where it believes the goal to be,
/// and learns from all fights so far.
/// </summary>
internal sealed class CampaignTuning(StageSheet sheet, int[] stages)
{
    private const int Rounds = 5;
    private const int FightsInRound = 2 * CampaignBench.Squads;

    /// <summary>How fast the odds fall as heroes grow, both as logarithms. Measured over the whole campaign with --heroes.</summary>
    private const float Fall = 9;

    /// <summary>How far, as a logarithm, a stage's value may lie from the present one for all that is known before the first fight.</summary>
    private const float Doubt = 0.3f;

    private const float Least = 0.1f;

    /// <summary>Beyond this, fights take too long. The end of a chapter may take its time.</summary>
    private const float Most = 2.2f;
    private const float MostAtEnd = 3;

    private readonly Dictionary<int, List<(float Heroes, bool Won, float Seconds)>> trials =
        stages.ToDictionary(static stage => stage, static _ => new List<(float, bool, float)>());

    public void Run()
    {
        Dictionary<int, float> next = stages.ToDictionary(static stage => stage, sheet.Heroes);
        for (int round = 0; round < Rounds; round++)
        {
            CampaignFight[] fights = [.. from stage in stages
                from i in Enumerable.Range(0, FightsInRound)
                select new CampaignFight(stage, i % CampaignBench.Squads, 1000 + (round * FightsInRound) + i, sheet.Strength(stage))
                {
                    Heroes = next[stage] / sheet.Heroes(stage),
                }];
            foreach ((CampaignFight fight, FightResult result) in fights.Zip(Jobs.Run(fights, static fight => fight.Fight())))
            {
                trials[fight.Stage].Add((next[fight.Stage], result.Won, result.Seconds));
            }

            next = stages.ToDictionary(static stage => stage, stage => Math.Clamp(Goal.At(stage).Won == 1 ? BySeconds(stage) : ByOdds(stage), Least, Goal.IsChaptersEnd(stage) ? MostAtEnd : Most));
            Console.WriteLine(FormattableString.Invariant($"Round {round + 1} of {Rounds}"));
        }

        foreach (int stage in stages)
        {
            sheet.SetHeroes(stage, next[stage]);
        }

        sheet.Save();
    }

    /// <summary>Where nobody loses, heroes still make a fight longer, by the root of their value.</summary>
    private float BySeconds(int stage)
    {
        var last = trials[stage].TakeLast(FightsInRound).ToList();
        return last[0].Heroes * MathF.Pow(Goal.At(stage).Seconds / last.Average(static one => one.Seconds), 2);
    }

    private float ByOdds(int stage)
    {
        float odds = Goal.At(stage).Won / (1 - Goal.At(stage).Won);
        float present = MathF.Log(sheet.Heroes(stage));
        return MathF.Exp(Enumerable.Range(-60, 121).Select(step => present + (step / 50f)).MaxBy(Likelihood));

        float Likelihood(float value)
        {
            float away = (value - present) / Doubt;
            return (-away * away / 2) - trials[stage].Sum(one =>
            {
                float fair = odds * MathF.Exp(Fall * (value - MathF.Log(one.Heroes)));
                return MathF.Log(1 + (one.Won ? 1 / fair : fair));
            });
        }
    }
}
