using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A weapon that a skill places on the field. It brings the skill's effects to those it reaches; its clips call <see cref="Ready"/>,
/// <see cref="Strike"/> and <see cref="AttackEnd"/>.
/// </summary>
public abstract class Tov_Summon : Component
{
    /// <summary>Seconds to live.</summary>
    [State]
    public float timer;

    [State]
    public bool bReady;

    [State]
    public bool bAttack;

    /// <summary>The side that it hits.</summary>
    [State]
    public Tov_SideLayer targetLayer;

    public float damage;

    /// <summary>A unit takes no second hit of this skill within so many seconds. Only weapons that strike by themselves hand it on.</summary>
    public float skillTimer;

    /// <summary>The skill's own effects: all its weapons share them.</summary>
    [State]
    public Tov_ActiveSkill_Effect?[] skillEffect = [];

    /// <summary>Where the field is.</summary>
    [State]
    public Box skillBounds;

    /// <summary>The effects that still exist. They are gone with their hero, who may fall before the weapon strikes.</summary>
    protected IEnumerable<Tov_ActiveSkill_Effect> Effects => skillEffect.OfType<Tov_ActiveSkill_Effect>().Where(static effect => effect.Exists());

    /// <summary>Called when the weapon has been placed.</summary>
    public virtual void SummonIn() => bReady = false;

    public virtual void Ready() => bReady = true;

    public virtual void Attack() => bAttack = true;

    public virtual void Strike()
    {
    }

    public virtual void AttackEnd() => bAttack = false;

    /// <summary>Shakes the camera, unless the weapon is the enemy's.</summary>
    public void CameraShake(int type)
    {
        if (targetLayer != Tov_SideLayer.Player && Tov_SceneController.InstanceOrNone?.camControl is { } camera)
        {
            camera.SetShakeValue(type);
            camera.CameraShake();
        }
    }

    /// <summary>The unit whose body or feet touch the weapon, when it is in play on the side that the weapon hits.</summary>
    protected Tov_Soldier? UnitOf(Collider other) =>
        (other.Node.Get<Tov_Soldier>() ?? other.Node.Parent?.Get<Tov_Soldier>()) is { isActive: true } unit && unit.Node.Layer == (int)targetLayer ? unit : null;

    /// <summary>Brings all effects to one unit.</summary>
    protected void Reach(Tov_Soldier target)
    {
        foreach (Tov_ActiveSkill_Effect effect in Effects)
        {
            effect.valueIndex = 0;
            StartRoutine(effect.EffectApply(target));
        }

        ShowHits([target]);
    }

    protected void ShowHits(IEnumerable<Tov_Soldier> struck) => Effects.FirstOrDefault()?.Skill.ShowHits(struck);
}
