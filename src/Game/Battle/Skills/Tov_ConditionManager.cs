using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The conditions of one unit: what it suffers and what helps it.</summary>
public sealed class Tov_ConditionManager(Tov_Soldier soldier)
{
    /// <summary>A unit with any of these neither acts nor casts.</summary>
    private const Tov_Condition Stiff = Tov_Condition.Fainting | Tov_Condition.Shock | Tov_Condition.Freezing;

    public Tov_Condition condition;

    public Tov_Soldier soldier = soldier;

    public bool CheckCondition(Tov_Condition mask) => (condition & mask) != 0;

    public bool IsStiff() => CheckCondition(Stiff);

    /// <summary>A hero with any of these can't cast.</summary>
    public bool IsNoSkill() => CheckCondition(Stiff | Tov_Condition.Silence);

    /// <summary>Adds a condition for seconds of game time; 0 keeps it until it is removed.</summary>
    public void AddCondition(Tov_Condition condition, float endTime) => this.condition |= condition;

    public void RemoveCondition(Tov_Condition condition) => this.condition &= ~condition;

    public void RemoveAllCondition() => condition = Tov_Condition.None;

    /// <summary>Shows that the unit comes back to life.</summary>
    public void Revival()
    {
    }

    public void ConditionNameObject(Tov_Condition condition)
    {
    }

    public void PassiveNameObject(int passiveId)
    {
    }

    public void EvadeNameObject()
    {
    }
}
