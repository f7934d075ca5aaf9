using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A weapon that opens an area for a moment. Units that are in it, or come into it, are hit at the next check. Reserved: no skill summons it.
/// <para>
/// It is ready as soon as it is placed, and checks its area from then on. The area stays empty until the weapon's clip calls <see cref="Strike"/>, which
/// opens it. At its end the clip calls <see cref="AttackEnd"/>, which removes the weapon.
/// </para>
/// </summary>
public sealed class Tov_Summon_Catapult : Tov_Summon
{
    /// <summary>The seconds for which the area is open.</summary>
    private const float OpenTime = 0.5f;

    /// <summary>The seconds between two checks of who is in the area.</summary>
    private const float BetweenChecks = 0.2f;

    /// <summary>Ends the checks before the weapon goes, if a template or a skill sets it. None does so.</summary>
    public bool bEnd;

    private Collider? Area => Get<Collider>();

    public override void SummonIn()
    {
        base.SummonIn();
        Area?.IsOn = false;
        Ready();
    }

    /// <summary>Begins to check the area. Skills that place their weapons on points call this once more, which changes nothing.</summary>
    public override void Ready()
    {
        if (bReady)
        {
            return;
        }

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
        StartRoutine(CheckArea());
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

            // A skill may have a value for each of its strikes. That of the first one counts for weapons.
            effect.valueIndex = 0;
        }
    }

    private IEnumerator<Wait> CheckArea()
    {
        while (!bEnd)
        {
            foreach (Tov_ActiveSkill_Effect effect in Effects)
            {
                // The effect takes its targets at once, so the list can be filled anew.
                StartRoutine(effect.EffectApply());
                effect.targetSoldiers.Clear();
            }

            yield return Wait.Seconds(BetweenChecks);
        }
    }
}
