using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Heals the targets again and again for the strike's seconds, each time by the skill's value in percent.</summary>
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
                    target.SetHealRatio(skillValue / 100);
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

/// <summary>Does nothing, for blows without an effect. No skill uses it at present.</summary>
public sealed class Tov_ActiveSkill_Effect_Strike : Tov_ActiveSkill_Effect
{
}

/// <summary>Removes objects after the skill's value in seconds. No skill uses it at present, since summoned weapons go by themselves.</summary>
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

    /// <summary>Gives the effect values for five strikes if its template has none. Nothing uses them at present.</summary>
    protected override void OnStarted()
    {
        if (effectValue.Length == 0)
        {
            effectValue = new float[5];
        }
    }
}
