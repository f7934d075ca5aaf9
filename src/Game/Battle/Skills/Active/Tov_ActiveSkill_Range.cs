using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shoots for as long as the hero casts. Each unit that is hit gets all effects.</summary>
public sealed class Tov_ActiveSkill_Range : Tov_ActiveSkill
{
    public Node? projectile;
    public float speed;

    /// <summary>The seconds between two shots.</summary>
    public float delay = 0.5f;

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
            // The first shot after the end of the battle is the last one.
            bEnd = !IsPreview && Conductor.bWillEnd;
            Tov_DamageInfo hit = Hit();
            Node shot = Stage.Copy(template, before: copy =>
            {
                copy.LocalPosition = Node.Position;
                if (copy.Get<Tov_Projectile>() is { } flight)
                {
                    flight.host = Node;
                    flight.skillShot += ShotStrke;
                    flight.targetTag = TargetTag;
                    flight.dmg = Value;
                    flight.damageInfo = hit;
                }
            });
            if (IsPreview)
            {
                ShowInMenu(shot);
            }
            else if (soldier is Tov_Soldier_Hero { sideLayer: Tov_SideLayer.Player } hero)
            {
                Conductor.HeroDamage(hit.damage, hero);
            }

            yield return Wait.Seconds(delay);
        }
    }

    private Tov_DamageInfo Hit() => new()
    {
        soldier = soldier,
        skillDamage = true,
        bHero = true,
        damage = Value * (1 + Math.Max(0, soldier.status.addSkillDamage)),
        hitType = Tov_HitType.None,
        direction = targetSide == Tov_SideLayer.Enemy ? Vector2.UnitX : -Vector2.UnitX,
    };
}
