using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shoots for as long as the hero casts. Each unit that is hit gets all effects.</summary>
public sealed class Tov_ActiveSkill_Range : Tov_ActiveSkill
{
    /// <summary>The template of the shot, a <see cref="Tov_Projectile"/>.</summary>
    public Node? projectile;

    /// <summary>Reserved: nothing uses it. The shot's template has its speed.</summary>
    public float speed;

    /// <summary>The seconds between two shots.</summary>
    public float delay = 0.5f;

    /// <summary>Whether the hero has stopped shooting.</summary>
    [State]
    public bool bEnd;

    public override void Init()
    {
        base.Init();
        bEnd = false;
    }

    public override void Apply()
    {
        Log.Info("skill apply");
        base.Apply();
        bEnd = false;
        if (projectile != null)
        {
            StartRoutine(Shoot(projectile));
        }
    }

    /// <summary>Shows nothing, since nobody is hit when the hero begins to shoot. Each shot shows its own hit.</summary>
    public override void SkillStrike(int index)
    {
    }

    /// <summary>Brings the effects to somebody whom a shot has hit. It does nothing if the hero has gone meanwhile.</summary>
    public void ShotStrke(Node? struck)
    {
        if (!Node.IsActive)
        {
            return;
        }

        if (!struck.Exists() || struck.Get<Tov_Soldier>() is not { } target)
        {
            Log.Error("target null");
            return;
        }

        foreach (Tov_ActiveSkill_Effect effect in Effects)
        {
            StartRoutine(effect.EffectApply(target));
        }

        ShowHits([target]);
    }

    public override void SkillEnd()
    {
        base.SkillEnd();
        bEnd = true;
    }

    private IEnumerator<Wait> Shoot(Node template)
    {
        while (!bEnd)
        {
            // Once the battle is decided, this shot is the last one.
            bEnd = !IsPreview && Conductor.bWillEnd;
            Tov_DamageInfo hit = MakeHit();
            Node shot = Stage.Copy(template, before: copy =>
            {
                copy.LocalPosition = Node.Position;
                if (copy.Get<Tov_Projectile>() is { } flight)
                {
                    // The shot is told its damage like any other, but does none: ShotStrke brings the effects in its place.
                    flight.host = Node;
                    flight.skillShot += ShotStrke;
                    flight.targetTag = TargetTag;
                    flight.damageInfo = hit;
                }
            });
            if (IsPreview)
            {
                ShowInMenu(shot);
            }
            else if (soldier is Tov_Soldier_Hero { sideLayer: Tov_SideLayer.Player } hero)
            {
                // The damage counts as dealt even if the shot hits nobody.
                Conductor.HeroDamage(hit.damage, hero);
            }

            yield return Wait.Seconds(delay);
        }
    }

    /// <summary>
    /// What a shot is told about its damage. The campaign counts it too, in a score that no screen shows. It leaves out the hero's attack, since the effects do
    /// the real damage.
    /// </summary>
    private Tov_DamageInfo MakeHit() => new()
    {
        soldier = soldier,
        skillDamage = true,
        bHero = true,
        damage = Value * (1 + Math.Max(0, soldier.status.addSkillDamage)),
        hitType = Tov_HitType.None,
        direction = targetSide == Tov_SideLayer.Enemy ? Vector2.UnitX : -Vector2.UnitX,
    };
}
