using Stagecraft;

namespace Hollin.TovRPG;

// What skills do for friends.

/// <summary>
/// Heals the targets again and again, each time by the skill's value in percent of their full health. The strike's entry of
/// <see cref="Tov_ActiveSkill_Effect.effectValue"/> says for how many seconds.
/// </summary>
public sealed class Tov_ActiveSkill_Effect_Heal : Tov_ActiveSkill_Effect
{
    /// <summary>The seconds for which the sign of healing shows at first. Each healing adds to them.</summary>
    private const float SignTime = 1.2f;

    /// <summary>The seconds for which the sign may still show when the healing is over.</summary>
    private const float SignAfterwards = 0.5f;

    /// <summary>The seconds between two healings.</summary>
    public float delay = 0.5f;

    public override bool CheckCondition(Tov_ActiveEffectType type) => type == Tov_ActiveEffectType.ET_Instance;

    public override IEnumerator<Wait> EffectApply()
    {
        float duration = StrikeValue;
        Tov_Soldier[] targets = [.. Present];
        foreach (Tov_Soldier target in targets)
        {
            target.conditionManager.AddCondition(Tov_Condition.Heal, SignTime);
        }

        for (float passed = 0; passed < duration; passed += delay)
        {
            foreach (Tov_Soldier target in targets)
            {
                if (target.Exists())
                {
                    target.SetHealRatio(skillValue / 100, Caster);
                }
            }

            yield return Wait.Seconds(delay);
        }

        yield return Wait.Seconds(SignAfterwards);
        foreach (Tov_Soldier target in targets)
        {
            if (target.Exists())
            {
                target.conditionManager.RemoveCondition(Tov_Condition.Heal);
            }
        }
    }
}

/// <summary>Makes the targets invincible for the skill's value in seconds.</summary>
public sealed class Tov_ActiveSkill_Effect_Invincible : Tov_ActiveSkill_Effect
{
    public override bool CheckCondition(Tov_ActiveEffectType type) => type == Tov_ActiveEffectType.ET_Instance;

    public override IEnumerator<Wait> EffectApply()
    {
        foreach (Tov_Soldier target in Present)
        {
            target.conditionManager.AddCondition(Tov_Condition.Invincible, skillValue);
        }

        yield break;
    }
}
