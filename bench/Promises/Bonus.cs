using Hollin.TovRPG;
using Stagecraft;

namespace Bench.Promises;

/// <summary>An improvement of a number.</summary>
/// <param name="Number">The number that it improves.</param>
/// <param name="Amount">By how much.</param>
/// <param name="Helps">The heroes whom it helps, or null for all.</param>
/// <param name="IsPart">Whether the amount is a part of the hero's own number. Otherwise it is added as it is.</param>
internal sealed record Gift(UnitNumber Number, float Amount, Predicate<Tov_Unit>? Helps = null, bool IsPart = true)
{
    public float For(Tov_Unit hero, UnitNumber number, float own) =>
        number != Number || Helps?.Invoke(hero) == false ? 0 : IsPart ? Math.Abs(own) * Amount : Amount;
}

/// <summary>
/// Something that makes a squad stronger from a fight's beginning on. The heroes enter the fight twice, with it and without it. Then exactly those numbers
/// must differ that it names, by the amount that it names.
/// </summary>
/// <param name="Squad">The ids of the heroes, with the leader first.</param>
/// <param name="Give">Gives the bonus to the player.</param>
/// <param name="Gifts">What it promises.</param>
internal sealed record Bonus(int[] Squad, Action<Tov_UserInfo> Give, Gift[] Gifts)
{
    /// <summary>The level and the grade of all heroes, which are the highest ones.</summary>
    public const int Level = 150, Grade = 4;

    /// <summary>The greatest difference that is mere rounding, as a part of the number.</summary>
    private const float Rounding = 0.001f;

    /// <summary>Whether it counts in the guild war. Otherwise the fight is a duel in the arena.</summary>
    public bool InWar { get; init; }

    /// <summary>Compares both fights, and tells the first difference from what is promised, or null if there is none.</summary>
    public string? Fault()
    {
        var own = Enter(static _ => { });
        var better = Enter(Give);
        foreach ((Tov_Unit hero, Dictionary<UnitNumber, float> numbers) in own)
        {
            Dictionary<UnitNumber, float> now = better.First(other => other.Hero.id == hero.id).Numbers;
            foreach ((UnitNumber number, float before) in numbers)
            {
                float promised = before + Gifts.Sum(gift => gift.For(hero, number, before));
                if (Math.Abs(now[number] - promised) > Rounding * Math.Max(1, Math.Abs(promised)))
                {
                    return FormattableString.Invariant(
                        $"the {number.Name} of hero {hero.id} goes from {Math.Abs(before):0.###} to {Math.Abs(now[number]):0.###}, not to {Math.Abs(promised):0.###}");
                }
            }
        }

        return null;
    }

    /// <summary>The heroes' numbers when the fight begins.</summary>
    private List<(Tov_Unit Hero, Dictionary<UnitNumber, float> Numbers)> Enter(Action<Tov_UserInfo> give)
    {
        using Stage stage = BenchStage.Open();
        void Prepare(Tov_UserInfo player)
        {
            // Nobody leads unless the bonus is a leader.
            player.PvpManager.pvpInfo.leaderSlot = 0;
            give(player);
        }

        if (InWar)
        {
            WarTrial.Begin(stage, Squad, Prepare);
        }
        else
        {
            new DuelTrial(Squad, [2003], Level, Grade) { Prepare = Prepare }.Begin(stage);
        }

        stage.RunUntil(static () => Tov_SceneController.Instance.bStart);
        UnitNumber[] numbers = [.. UnitNumber.ByOption.Values.Concat(Gifts.Select(static gift => gift.Number)).Distinct()];
        return
        [
            .. Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Player).OfType<Tov_Soldier_Hero>()
                .Select(hero => (hero.unit, numbers.ToDictionary(static number => number, number => number.Of(hero)))),
        ];
    }
}
