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
    /// <summary>What a hero's number gains.</summary>
    /// <param name="hero">The hero.</param>
    /// <param name="number">The number.</param>
    /// <param name="whole">That of which the amount may be a part.</param>
    public float For(Tov_Unit hero, UnitNumber number, float whole)
    {
        bool helps = number == Number && Helps?.Invoke(hero) != false;

        // A time is negative, and a shorter one is greater. So a gift always adds something.
        return !helps ? 0 : IsPart ? Math.Abs(whole) * Amount : Amount;
    }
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
    /// <summary>The level, counted from 1, and the grade of all heroes. They are the highest ones that a hero reaches without overpower.</summary>
    public const int Level = 150, Grade = 4;

    /// <summary>The greatest difference that is mere rounding, as a part of the number.</summary>
    private const float Rounding = 0.001f;

    public Tov_SceneGameType Mode { get; init; } = Tov_SceneGameType.PVP;

    /// <summary>The heroes who fight without the bonus. They are fewer than the squad if it is the others who bring the bonus.</summary>
    public int[] SquadWithout { get; init; } = Squad;

    /// <summary>The mode's <see cref="HeroStatistics.MeasuresDefence"/>. The bench doesn't fight the raid, which measures it too.</summary>
    private bool MeasuresDefence => Mode is Tov_SceneGameType.PVP or Tov_SceneGameType.War;

    /// <summary>Compares both fights, and tells the first difference from what is promised, or null if there is none.</summary>
    public string? Fault()
    {
        Dictionary<(int Hero, UnitNumber Number), float> better = Enter(Squad, Give, static hero => hero.id);
        foreach (((Tov_Unit hero, UnitNumber number), float own) in Enter(SquadWithout, static _ => { }, static hero => hero))
        {
            float now = better[(hero.id, number)];

            // Where a mode doesn't measure defence, a bonus is a part of that of the hero's template, which the unit still has here.
            float whole = number == UnitNumber.Defence && !MeasuresDefence ? hero.status.defence : own;
            float promised = own + Gifts.Sum(gift => gift.For(hero, number, whole));
            if (Math.Abs(now - promised) > Rounding * Math.Max(1, Math.Abs(promised)))
            {
                // Of times the numbers are negative, which nobody needs to read.
                string numbers = FormattableString.Invariant($"from {Math.Abs(own):0.###} to {Math.Abs(now):0.###}, not to {Math.Abs(promised):0.###}");
                return $"the {number.Name} of hero {hero.id} goes {numbers}";
            }
        }

        return null;
    }

    /// <summary>The heroes' numbers when the fight begins.</summary>
    private Dictionary<(THero, UnitNumber), float> Enter<THero>(int[] squad, Action<Tov_UserInfo> give, Func<Tov_Unit, THero> key)
    {
        using Stage stage = BenchStage.Open();
        ModeTrial.Begin(stage, Mode, squad, player =>
        {
            // Nobody leads a duel, unless that is the bonus.
            player.PvpManager.pvpInfo.leaderSlot = 0;
            give(player);
        });
        UnitNumber[] numbers = [.. UnitNumber.ByOption.Values.Concat(Gifts.Select(static gift => gift.Number)).Distinct()];
        IEnumerable<Tov_Soldier_Hero> heroes = Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Player).OfType<Tov_Soldier_Hero>();
        return heroes.SelectMany(hero => numbers.Select(number => (Key: (key(hero.unit), number), Value: number.Of(hero))))
            .ToDictionary(static pair => pair.Key, static pair => pair.Value);
    }
}
