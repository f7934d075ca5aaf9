using Stagecraft;

namespace Hollin.TovRPG;

// Effects that no skill uses.

/// <summary>Does nothing, for blows without an effect.</summary>
public sealed class Tov_ActiveSkill_Effect_Strike : Tov_ActiveSkill_Effect
{
}

/// <summary>Removes objects after the skill's value in seconds. Summoned weapons do without it, since they go by themselves.</summary>
public sealed class Tov_ActiveSkill_Effect_Summon : Tov_ActiveSkill_Effect
{
    /// <summary>The objects, which the template names.</summary>
    public List<Node> summons = [];

    public override IEnumerator<Wait> EffectApply()
    {
        yield return Wait.Seconds(skillValue);
        summons.ForEach(static summon => summon.Destroy());
        summons.Clear();
    }

    /// <summary>Gives the effect values for five strikes if its template has none. Reserved: nothing uses them.</summary>
    protected override void OnStarted()
    {
        if (effectValue.Length == 0)
        {
            effectValue = new float[5];
        }
    }
}
