using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A weapon that strikes the units that stand in its box at that moment. Its clip calls <see cref="Ready"/>, <see cref="Strike"/> and <see
/// cref="AttackEnd"/>, one after the other.
/// </summary>
public abstract class BoxSummon : Tov_Summon
{
    /// <summary>All units that the weapon has struck. Its clip must strike only once, or they would be hit again, wherever they are.</summary>
    [State]
    public List<Tov_Soldier> targetSoldier = [];

    /// <summary>Whether the weapon is shown in a menu, where it only shows what it looks like.</summary>
    private bool IsPreview => Tov_ActiveSkill.PreviewOf(Node) != null;

    public override void Ready()
    {
        base.Ready();
        Attack();
    }

    public override void Strike()
    {
        if (IsPreview || Get<Collider>() is not { } box)
        {
            return;
        }

        Box hit = box.Bounds;
        targetSoldier.AddRange(Tov_UnitManager.Instance.GetUnits(targetLayer).Where(unit => hit.Contains(unit.Node.Position)));
        StartRoutine(Apply());
    }

    public override void AttackEnd()
    {
        base.AttackEnd();
        Node.Destroy();
    }

    /// <summary>
    /// Brings the effects to the units, always with the values of the skill's first strike. By the rules of the game that happens a frame after the weapon has
    /// struck.
    /// </summary>
    private IEnumerator<Wait> Apply()
    {
        yield return Wait.Frame;
        foreach (Tov_ActiveSkill_Effect effect in Effects)
        {
            effect.targetSoldiers = targetSoldier;
            effect.valueIndex = 0;
            effect.skillTimer = skillTimer;
            StartRoutine(effect.EffectApply());
        }

        ShowHits(targetSoldier.Where(static target => target.Exists()));
    }
}

/// <summary>Things that rain down, such as arrows, nets and stars. Each of them gets one of three looks.</summary>
public sealed class Tov_Summon_Arrow : BoxSummon
{
    private const int Looks = 3;

    public override void SummonIn()
    {
        base.SummonIn();
        Get<Animator>()?.SetNumber("fxType", Chance.Whole(1, Looks + 1));
    }
}

/// <summary>A beam of light that rises from the ground.</summary>
public sealed class Tov_Summon_Beam : BoxSummon;
