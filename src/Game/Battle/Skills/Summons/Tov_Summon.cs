using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A weapon that a skill places on the field. It brings the skill's effects to the units that it reaches.
/// <para>
/// The skill calls <see cref="SummonIn"/> once the weapon stands there. Then <see cref="Ready"/> begins the attack: a clip calls it, the weapon itself or the
/// skill, and some weapons hear it twice. Clips call <see cref="Strike"/> at the moment of the blow, and <see cref="AttackEnd"/>.
/// </para>
/// </summary>
public abstract class Tov_Summon : Component
{
    /// <summary>
    /// The seconds for which the weapon stays. Only <see cref="Tov_Summon_Ballista"/> uses it: the others go when their attack is over.
    /// </summary>
    [State]
    public float timer;

    /// <summary>Whether the weapon has come and can attack.</summary>
    [State]
    public bool bReady;

    /// <summary>The side that the weapon hits.</summary>
    [State]
    public Tov_SideLayer targetLayer;

    /// <summary>Reserved: nothing uses it, since a weapon brings the skill's effects.</summary>
    public float damage;

    /// <summary>
    /// The seconds that must have passed since a hit with such a limit last counted for a unit, even one of another weapon. A hit that comes sooner doesn't
    /// count. With 0 every hit does. Only <see cref="BoxSummon"/> and <see cref="Tov_Summon_Pic"/> use it: they hand it on to the skill's effects.
    /// </summary>
    public float skillTimer;

    /// <summary>The skill's effects, which all its weapons share.</summary>
    [State]
    public Tov_ActiveSkill_Effect?[] skillEffect = [];

    /// <summary>The area of the field.</summary>
    [State]
    public Box skillBounds;

    /// <summary>The effects that still exist. They are gone with their hero, who may fall before the weapon strikes.</summary>
    protected IEnumerable<Tov_ActiveSkill_Effect> Effects => skillEffect.OfType<Tov_ActiveSkill_Effect>().Where(static effect => effect.Exists());

    /// <summary>Runs when the weapon has been placed.</summary>
    public virtual void SummonIn() => bReady = false;

    /// <summary>Runs when the weapon has come. Each kind of weapon begins its attack here.</summary>
    public virtual void Ready() => bReady = true;

    /// <summary>Begins an attack.</summary>
    public virtual void Attack() => bAttack = true;

    /// <summary>Hits or shoots. A clip calls it at the moment of the blow.</summary>
    public virtual void Strike()
    {
    }

    /// <summary>Runs at the end of an attack's clip.</summary>
    public virtual void AttackEnd() => bAttack = false;

    /// <summary>Shakes the camera, unless the weapon is the enemy's. The type is one of the camera's strengths, counted from 0.</summary>
    public void CameraShake(int type)
    {
        if (targetLayer != Tov_SideLayer.Player && Tov_SceneController.InstanceOrNone?.camControl is { } camera)
        {
            camera.SetShakeValue(type);
            camera.CameraShake();
        }
    }

    /// <summary>The unit whose body or feet touch the weapon, or null if the weapon doesn't hit it.</summary>
    protected Tov_Soldier? UnitOf(Collider other)
    {
        Tov_Soldier? unit = other.Node.Get<Tov_Soldier>() ?? other.Node.Parent?.Get<Tov_Soldier>();
        bool isHit = unit is { isActive: true } && unit.Node.Layer == (int)targetLayer;
        return isHit ? unit : null;
    }

    /// <summary>Brings all effects to one unit, with the values of the first strike, since a weapon has no others.</summary>
    protected void Reach(Tov_Soldier target)
    {
        foreach (Tov_ActiveSkill_Effect effect in Effects)
        {
            effect.valueIndex = 0;
            StartRoutine(effect.EffectApply(target));
        }

        ShowHits([target]);
    }

    /// <summary>Shows that the weapon has struck some units, as the skill shows its blows.</summary>
    protected void ShowHits(IEnumerable<Tov_Soldier> struck) => Effects.FirstOrDefault()?.Skill.ShowHits(struck);

    /// <summary>Whether an attack has begun and isn't over. Reserved: nothing reads it.</summary>
    [State]
    public bool bAttack;
}
