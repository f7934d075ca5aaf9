using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A skill that shows itself by another spark on the hero's strikes.
/// <para>
/// Those that make a strike stronger set <see cref="Tov_PassiveSkill.active"/>, and keep their spark until <see cref="PassiveEnd"/>, when the attack is over.
/// That is called only for the first passive skill of a close fighter. Anywhere else such a skill would leave its spark for the rest of the battle, so the
/// build refuses it there.
/// </para>
/// </summary>
public abstract class SparkPassive(Tov_PassiveCheckType trigger, string spark = "passive_week_hit") : TriggeredPassive(trigger, spark, package: "effect")
{
    /// <summary>
    /// The spark that the hero had before. The hero gets it back afterwards, but it doesn't show even if it was another skill's: with the name that
    /// <see cref="ResetHitEffect"/> sets, the hero's strikes take their usual sparks from a pool.
    /// </summary>
    [State]
    public Node? hitEffect;

    public override void PassiveEnd()
    {
        if (active)
        {
            active = false;
            ResetHitEffect();
        }
    }

    /// <summary>Gives the hero's strikes the spark of this skill.</summary>
    protected void SetHitEffect()
    {
        // After an attack that was cut off, the hero still has this skill's spark. It must not be taken for the usual one.
        if (soldier.hitEffect != effectObject)
        {
            hitEffect = soldier.hitEffect;
        }

        // Sparks without a name are copied from the template. The hero's usual ones come from a pool.
        soldier.hitEffect = effectObject;
        soldier.hitEffectName = "";
    }

    /// <summary>Gives the hero's strikes their usual spark back.</summary>
    protected void ResetHitEffect()
    {
        // Of two skills with the same spark that act at once, only the first has seen the usual one.
        if (hitEffect == null)
        {
            return;
        }

        soldier.hitEffect = hitEffect;

        // The hero only looks whether there is a name. With any name it takes its sparks from its own pool again, which has a name of its own.
        soldier.hitEffectName = "fx_hit_hero";
    }
}
