using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The effects of a condition on the look and the actions of a unit.</summary>
/// <param name="Tint">The colour that the unit gets.</param>
/// <param name="Grey">Whether the unit loses its colours.</param>
/// <param name="Bites">Whether the condition takes health again and again.</param>
/// <param name="Named">Whether its name shows over the unit.</param>
/// <param name="StopsSkill">Whether a hero who waits to cast must let others go first.</param>
/// <param name="Resisted">The resistance of heroes that may prevent it.</param>
internal sealed record ConditionRule(
    Colour? Tint = null,
    bool Grey = false,
    bool Bites = false,
    bool Named = false,
    bool StopsSkill = false,
    Tov_AntiCondition Resisted = Tov_AntiCondition.None)
{
    private static readonly ConditionRule Plain = new();

    private static readonly Dictionary<Tov_Condition, ConditionRule> Rules = new()
    {
        [Tov_Condition.Fainting] = new(Named: true, StopsSkill: true, Resisted: Tov_AntiCondition.Fainting),
        [Tov_Condition.Shock] = new(StopsSkill: true, Resisted: Tov_AntiCondition.Shock),
        [Tov_Condition.Freezing] = new(new Colour(0, 0.75f, 1), Named: true, StopsSkill: true, Resisted: Tov_AntiCondition.Freezing),
        [Tov_Condition.Silence] = new(Named: true, StopsSkill: true, Resisted: Tov_AntiCondition.Silence),
        [Tov_Condition.Miss] = new(Named: true, Resisted: Tov_AntiCondition.Miss),
        [Tov_Condition.Slow] = new(new Colour(0.58f, 0.58f, 0.58f), Grey: true, Named: true, Resisted: Tov_AntiCondition.Slow),
        [Tov_Condition.Poison] = new(new Colour(0.196f, 0.89f, 0.067f), Bites: true, Named: true, Resisted: Tov_AntiCondition.Poison),
        [Tov_Condition.Blood] = new(Bites: true, Named: true, Resisted: Tov_AntiCondition.Blood),
        [Tov_Condition.Burn] = new(Bites: true),
    };

    public static ConditionRule Of(Tov_Condition condition) => Rules.GetValueOrDefault(condition, Plain);
}
