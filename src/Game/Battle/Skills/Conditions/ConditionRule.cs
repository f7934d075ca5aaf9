using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// How a condition shows on a unit, whether it takes health, and what resists it. What the unit can't do meanwhile stands in <see cref="Tov_ConditionManager"/>.
/// </summary>
/// <param name="Tint">The colour that the unit gets.</param>
/// <param name="Grey">Whether the unit loses its colours.</param>
/// <param name="TakesHealth">Whether the unit loses health again and again.</param>
/// <param name="ShowsName">Whether the condition's name rises over a hero who gets it.</param>
/// <param name="Resisted">The resistance of heroes that may prevent it.</param>
internal sealed record ConditionRule(
    Colour? Tint = null,
    bool Grey = false,
    bool TakesHealth = false,
    bool ShowsName = false,
    Tov_AntiCondition Resisted = Tov_AntiCondition.None)
{
    private static readonly ConditionRule Plain = new();

    private static readonly Dictionary<Tov_Condition, ConditionRule> Rules = new()
    {
        [Tov_Condition.Fainting] = new(ShowsName: true, Resisted: Tov_AntiCondition.Fainting),
        [Tov_Condition.Shock] = new(Resisted: Tov_AntiCondition.Shock),
        [Tov_Condition.Freezing] = new(new Colour(0, 0.75f, 1), ShowsName: true, Resisted: Tov_AntiCondition.Freezing),
        [Tov_Condition.Silence] = new(ShowsName: true, Resisted: Tov_AntiCondition.Silence),
        [Tov_Condition.Miss] = new(ShowsName: true, Resisted: Tov_AntiCondition.Miss),
        [Tov_Condition.Slow] = new(new Colour(0.58f, 0.58f, 0.58f), Grey: true, ShowsName: true, Resisted: Tov_AntiCondition.Slow),
        [Tov_Condition.Poison] = new(new Colour(0.196f, 0.89f, 0.067f), TakesHealth: true, ShowsName: true, Resisted: Tov_AntiCondition.Poison),
        [Tov_Condition.Blood] = new(TakesHealth: true, ShowsName: true, Resisted: Tov_AntiCondition.Blood),

        // Nothing sets a unit on fire.
        [Tov_Condition.Burn] = new(TakesHealth: true),
    };

    /// <summary>The rule of a single condition. Those without a rule, such as buffs, have none of these effects.</summary>
    public static ConditionRule Of(Tov_Condition condition) => Rules.GetValueOrDefault(condition, Plain);
}
