using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// The attacks of a unit.
public partial class Tov_Soldier
{
    /// <summary>The most seconds by which a soldier's next attack comes later, by chance.</summary>
    private const float Dawdle = 0.7f;

    /// <summary>The greatest distance of a spark from the unit, as a multiple of the unit's reach.</summary>
    private const float SparkReach = 1.5f;

    /// <summary>How far a spark shows above the place of the hit, in world units.</summary>
    private const float SparkLift = 0.5f;

    /// <summary>
    /// The hit of the last attack. If it has reached a unit, this is a copy, so that a critical hit doesn't change <see cref="attackDamageInfo"/>
    /// itself.
    /// </summary>
    protected Tov_DamageInfo lastHit = new();

    /// <summary>Attacks if the unit is ready. It is called in every frame in which the unit may attack.</summary>
    public virtual void Attack()
    {
        if (isDead)
        {
            return;
        }

        if (TargetUnit is { status.health: <= 0 })
        {
            targetObject = null;
            return;
        }

        // Agility is the pause between two attacks, in seconds.
        if (timer > status.agility + agilPlusTime && anim.IsInState("idle"))
        {
            anim.SetFlag("attack", true);
            timer = 0;
            agilPlusTime = Chance.Between(0, Dawdle);
            inAttack = true;
            MakeDamageInfo();
        }
    }

    /// <summary>Fills <see cref="attackDamageInfo"/> for the next attack.</summary>
    public void MakeDamageInfo()
    {
        bool misses = conditionManager.CheckCondition(Tov_Condition.Miss);
        attackDamageInfo.soldier = this;
        attackDamageInfo.bHero = unit.unitType == Tov_UnitType.HERO;
        attackDamageInfo.skillDamage = false;
        attackDamageInfo.damage = misses ? 0 : status.attack * (1 + Math.Max(0, status.addDamage));
        attackDamageInfo.knockbackValue = misses ? 0 : status.knockBack;
        attackDamageInfo.hitType = Tov_HitType.Knockback;
        if (targetObject.Exists())
        {
            attackDamageInfo.direction = targetObject.Tag.StartsWith("Enemy", StringComparison.Ordinal) ? Vector2.UnitX : -Vector2.UnitX;
        }
    }

    /// <summary>Hits the target. The clip of an attack calls it at the moment of the blow.</summary>
    public virtual void Strike()
    {
        lastHit = attackDamageInfo;
        if (IsTargetWare)
        {
            targetObject!.Get<Tov_Ware>()?.GetDamage(status.attack);
        }
        else if (TargetUnit is { isDead: false } target)
        {
            SetHitEffectTarget(targetObject);
            lastHit = attackDamageInfo.Clone();
            CheckCritical(lastHit);
            target.GetDamage(lastHit, force: false);
        }
    }

    /// <summary>Decides by chance whether a hit is critical, and how the target reacts to it.</summary>
    public virtual void CheckCritical(Tov_DamageInfo dmgInfo)
    {
        bool isCritical = !dmgInfo.skillDamage && dmgInfo.SetCritical(status.criticalHit, status.criticalChance);
        dmgInfo.hitType = isCritical ? Tov_HitType.Critical : Tov_HitType.Knockback;
    }

    /// <summary>Ends the attack. Its clip calls it.</summary>
    public virtual void AttackEnd()
    {
        anim.SetFlag("attack", false);
        inAttack = false;
    }

    /// <summary>Begins to use the skill. Its clip calls it. Soldiers have none.</summary>
    public virtual void SkillStart()
    {
    }

    /// <summary>Runs when the unit's hit has killed another one.</summary>
    public virtual void Killed(Tov_Soldier soldier)
    {
    }

    /// <summary>Shows a spark on the target.</summary>
    public void SetHitEffect() => SetHitEffectTarget(targetObject);

    /// <summary>
    /// Shows a spark where a line between the two bodies meets the target, if the target is near enough. In a throng bodies are drawn beside their true places.
    /// Whether there is a spark depends only on the true ones: each spark draws a random number, and what is drawn on the screen must not change the battle.
    /// </summary>
    public void SetHitEffectTarget(Node? target)
    {
        if (!target.Exists() || target.Get<Tov_Soldier>() is not { isDead: false } other)
        {
            return;
        }

        if (Torso is not { } body || other.Torso is not { } otherBody)
        {
            return;
        }

        Vector2 from = body.Position - PictureShift + new Vector2(0, unit.height / 2);
        Vector2 to = otherBody.Position - other.PictureShift + new Vector2(0, other.unit.height / 2);
        Vector2 way = to - from;
        if (way == Vector2.Zero)
        {
            return;
        }

        BoxCollider? aim = other.Model.Collider;
        if (Stage.Physics.Ray(from, Vector2.Normalize(way), status.range * SparkReach, filter: collider => collider == aim) is { } hit)
        {
            ShowHitEffect(hit.Point + other.PictureShift + new Vector2(0, SparkLift));
        }
    }

    /// <summary>Shows the spark of the unit's blows and shots.</summary>
    internal void ShowHitEffect(Vector2 place)
    {
        if (hitEffect == null)
        {
            return;
        }

        // The spark that a passive skill lends the unit has no name, and so no pool.
        string pool = hitEffectName.Length > 0 ? poolName : "";
        Node effect = Tov_Utility.Instantiate(hitEffect, pool, Node);
        effect.Position = place;
        if (effect.Get<Tov_HitEffect>() is { } spark)
        {
            spark.poolName = pool;
            spark.Show();
        }
    }
}
