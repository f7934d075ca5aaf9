using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Opens an area for a moment. Whoever is in it, or comes into it, is hit at the next look.</summary>
public sealed class Tov_Summon_Catapult : Tov_Summon
{
    /// <summary>Seconds for which the area is open.</summary>
    private const float OpenTime = 0.5f;

    /// <summary>Seconds between two looks at who is in the area.</summary>
    private const float BetweenLooks = 0.2f;

    /// <summary>Set to end the looks.</summary>
    public bool bEnd;

    private Collider? Area => Get<Collider>();

    public override void SummonIn()
    {
        base.SummonIn();
        Area?.IsOn = false;
        Ready();
    }

    /// <summary>Begins to look. A skill that places the weapon on a point calls it a second time, and then it looks twice as often.</summary>
    public override void Ready()
    {
        base.Ready();
        foreach (Tov_ActiveSkill_Effect effect in Effects)
        {
            effect.targetSoldiers = [];
        }

        Attack();
    }

    public override void Attack()
    {
        base.Attack();
        StartRoutine(Look());
    }

    public override void Strike()
    {
        Area?.IsOn = true;
        After(OpenTime, () => Area?.IsOn = false);
    }

    public override void AttackEnd()
    {
        base.AttackEnd();
        Node.Destroy();
    }

    protected override void OnTouchEnter(Collider other)
    {
        if (UnitOf(other) is not { } unit)
        {
            return;
        }

        foreach (Tov_ActiveSkill_Effect effect in Effects)
        {
            // A unit's feet and its body touch the area, one after the other.
            if (!effect.targetSoldiers.Contains(unit))
            {
                effect.targetSoldiers.Add(unit);
            }

            effect.valueIndex = 0;
        }
    }

    private IEnumerator<Wait> Look()
    {
        while (!bEnd)
        {
            foreach (Tov_ActiveSkill_Effect effect in Effects)
            {
                StartRoutine(effect.EffectApply());
                effect.targetSoldiers.Clear();
            }

            yield return Wait.Seconds(BetweenLooks);
        }
    }
}
