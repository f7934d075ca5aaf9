using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Makes the effects that all units share: signs of conditions, the cut-in of a skill, the mark of a critical hit.</summary>
public sealed class Tov_InGameUIManager : Component
{
    /// <summary>Names of the effects of conditions.</summary>
    public string[] conditionName = [];

    public string skillEffectName = "";
    public string criticalEffectName = "";

    public Node? GetConditionUI(Tov_Condition cc, int index) => null;

    public Node? UnFreezingUI() => null;

    /// <summary>A hero's skill begins: all others stand still for a moment.</summary>
    public void SetSkillEffect(Tov_Soldier_Hero hero)
    {
    }

    public void SetCriticalEffect(Node? soldier)
    {
    }
}
