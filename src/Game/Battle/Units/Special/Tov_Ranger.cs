using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>An archer. Its arrows deal the damage.</summary>
public class Tov_Ranger : Tov_Soldier
{
    /// <summary>The most by which an archer's reach is longer or shorter than its template's, so that archers don't all stand in one line.</summary>
    private const float RangeSpread = 1.5f;

    /// <summary>The number of arrows of a kind that are made in advance.</summary>
    private const int Arrows = 50;

    /// <summary>The point at which arrows leave the bow.</summary>
    public Node projectilePos;

    public Node projectileTemplate;

    /// <summary>The name of the pool of arrows. Each kind of archer has its own.</summary>
    private string pool = Tov_Arrow.Pool;

    public override void Init()
    {
        isRange = true;
        base.Init();
        status.range += Chance.Between(-RangeSpread, RangeSpread);
        pool = string.Create(CultureInfo.InvariantCulture, $"{Tov_Arrow.Pool}{unit.id}");
        kObjectPool.Instance.CreatePooledObject(pool, Arrows, projectileTemplate);
    }

    public override void Strike()
    {
        if (!targetObject.Exists())
        {
            return;
        }

        Node arrow = Tov_Utility.Instantiate(projectileTemplate, pool, parent: null);

        // The arrow begins above the archer's feet, at the height of the bow.
        arrow.Position = projectilePos.Position with { X = Node.Position.X };
        arrow.Rotation = projectilePos.Rotation;
        if (arrow.Get<Tov_Projectile>() is { } shot)
        {
            shot.Aim(this);
            shot.Shot();
        }
    }
}

/// <summary>A hero that shoots.</summary>
public sealed class Tov_Ranger_Hero : Tov_Soldier_Hero
{
    public Node projectilePos;

    public Node projectileTemplate;

    public override void Init()
    {
        isRange = true;
        base.Init();
    }

    /// <summary>Shoots an arrow, which deals the damage when it hits. An attack that a skill has broken off shoots none.</summary>
    public override void Strike()
    {
        if (!targetObject.Exists() || castSkill)
        {
            return;
        }

        // Heroes are too few to need a pool of arrows. A new arrow flies off by itself in its first frame.
        Node arrow = Stage.Copy(projectileTemplate);
        arrow.Position = projectilePos.Position;
        arrow.Rotation = projectilePos.Rotation;
        if (arrow.Get<Tov_Projectile>() is { } shot)
        {
            shot.Aim(this);
            shot.startShot = true;
        }
    }

    /// <summary>
    /// Ends the attack. Unlike other heroes, an archer doesn't end a passive skill with it, since the arrow may still be in the air. And an animation that
    /// was slowed or quickened stays so.
    /// </summary>
    public override void AttackEnd()
    {
        anim.SetFlag("attack", false);
        inAttack = false;
    }
}
