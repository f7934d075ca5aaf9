using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A weapon that stands and shoots until its time is up.</summary>
public sealed class Tov_Summon_Ballista : Tov_Summon
{
    /// <summary>The point at which shots begin.</summary>
    public Node arrowPos;

    /// <summary>The template of a shot.</summary>
    public Node arrowSource;

    /// <summary>The seconds from the end of an attack to the next one.</summary>
    public float attackSpeed = 1;

    public override void SummonIn()
    {
        base.SummonIn();
        Get<Animator>()?.SetFlag("call", true);
    }

    /// <summary>Begins to shoot. Skills that place their weapons on points call this once more, which changes nothing.</summary>
    public override void Ready()
    {
        if (bReady)
        {
            return;
        }

        base.Ready();
        After(timer, Node.Destroy);
        Get<Animator>()?.SetFlag("call", false);
        Attack();
    }

    public override void Attack()
    {
        base.Attack();
        Get<Animator>()?.SetFlag("attack", true);
    }

    public override void Strike()
    {
        Node arrow = Stage.Copy(arrowSource, before: copy =>
        {
            copy.LocalPosition = arrowPos.Position;
            copy.LocalRotation = arrowPos.Rotation;
            if (copy.Get<Tov_Projectile>() is { } shot)
            {
                shot.skillShot += CheckEffectTarget;
                shot.targetTag = BodyTags.Of(targetLayer);
            }
        });

        // If the skill is only shown in a menu, its shots are drawn among the menu's widgets.
        Tov_ActiveSkill.PreviewOf(Node)?.ShowInMenu(arrow);
    }

    public override void AttackEnd()
    {
        base.AttackEnd();
        Get<Animator>()?.SetFlag("attack", false);
        After(attackSpeed, Attack);
    }

    /// <summary>Brings the effects to somebody whom a shot has hit. After the weapon is gone, shots do nothing.</summary>
    public void CheckEffectTarget(Node struck)
    {
        if (Node.Exists() && struck.Get<Tov_Soldier>() is { } target)
        {
            Reach(target);
        }
    }
}
