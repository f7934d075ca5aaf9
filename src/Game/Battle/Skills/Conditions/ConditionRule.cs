using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What a condition does besides being there.</summary>
/// <param name="Tint">Colour of the unit.</param>
/// <param name="Grey">The unit loses its colours.</param>
/// <param name="Bites">Takes health again and again.</param>
/// <param name="Named">Its name shows over the unit.</param>
/// <param name="StopsSkill">A hero that waits to cast must let others go first.</param>
/// <param name="Resisted">The bit by which heroes may resist.</param>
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
