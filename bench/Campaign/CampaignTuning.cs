namespace Bench.Campaign;

/// <summary>
/// Looks for the strength of captains and bosses with which each stage is won as often as it should be. Few fights tell little about one stage, so
/// all of them together say how fast the chance to win falls as heroes grow, and each only where it lies.
/// </summary>
internal sealed class CampaignTuning(StageSheet sheet, int[] stages)
{
    private const int Rounds = 7;
    private const int FightsInRound = 2 * CampaignBench.Squads;

    /// <summary>How far, as a logarithm, a stage's value lies from the present one before any fight.</summary>
    private const float Doubt = 0.7f;

    private const float Least = 0.15f;
    private const float Most = 3;

    private readonly Dictionary<int, List<(float Heroes, bool Won, float Seconds)>> trials = stages.ToDictionary(static stage => stage, static _ => new List<(float, bool, float)>());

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
            foreach ((CampaignFight fight, FightResult result) in fights.Zip(CampaignBench.Fight(fights)))
            {
                trials[fight.Stage].Add((next[fight.Stage], result.Won, result.Seconds));
            }

            float fall = Enumerable.Range(4, 28).Select(static half => half / 2f).MaxBy(fall => stages.Sum(stage => Likelihood(stage, fall, Middle(stage, fall))));

            // Where nearly every fight is won, a fight tells little: those in between look a little higher.
            bool isLast = round == Rounds - 1;
            next = stages.ToDictionary(static stage => stage, stage => Best(stage, fall, isLast ? 1 : 0.85f));
            Console.WriteLine(FormattableString.Invariant($"Round {round + 1}: fall {fall}, won {trials.Values.Average(static all => all.TakeLast(FightsInRound).Average(static one => one.Won ? 1 : 0)):0.00}"));
        }

        foreach (int stage in stages)
        {
            sheet.SetHeroes(stage, next[stage]);
        }

        sheet.Save();
    }

    private float Best(int stage, float fall, float mostWon)
    {
        Goal goal = Goal.At(stage);
        float value;
        if (goal.Won == 1)
        {
            // Nobody loses here; heroes make the fight longer or shorter, by the root of their value.
            var (heroes, _, _) = trials[stage][^1];
            float seconds = trials[stage].TakeLast(FightsInRound).Average(static one => one.Seconds);
            value = heroes * MathF.Pow(goal.Seconds / seconds, 2);
        }
        else
        {
            float won = Math.Min(goal.Won, mostWon);
            value = MathF.Exp(Middle(stage, fall) - (MathF.Log(won / (1 - won)) / fall));
        }

        return Math.Clamp(value, Least, Most);
    }

    /// <summary>The logarithm of the value with which half of the fights are won.</summary>
    private float Middle(int stage, float fall) =>
        Enumerable.Range(-60, 161).Select(static step => step / 40f).MaxBy(middle => Likelihood(stage, fall, middle));

    private float Likelihood(int stage, float fall, float middle)
    {
        float away = (middle - MathF.Log(sheet.Heroes(stage)) - (2 / fall)) / Doubt;
        return (-away * away / 2) - trials[stage].Sum(one => MathF.Log(1 + MathF.Exp((one.Won ? 1 : -1) * fall * (MathF.Log(one.Heroes) - middle))));
    }
}
