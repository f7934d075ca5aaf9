using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A bullet, which flies straight ahead.</summary>
public sealed class Tov_Bullet : Tov_Projectile
{
    /// <summary>The least seconds between two hits of a skill's bullet.</summary>
    private const float SkillPause = 0.3f;

    /// <summary>Reserved: nothing uses it.</summary>
    public float power = 5;

    /// <summary>The force with which the bullet is shot.</summary>
    public float acelPower = 600;

    /// <summary>Whether the bullet flies on after a hit.</summary>
    public bool through;

    /// <summary>The game time at which the bullet has last told its skill of a hit.</summary>
    [State]
    public float throughTime;

    public override void Shot()
    {
        body?.Force(new Vector2(Direction * acelPower, 0));
        bShot = true;
    }

    protected override void OnStarted() => Shot();

    protected override void OnUpdate()
    {
        if (!IsSeen || IsOutside())
        {
            End();
        }
    }

    protected override void OnTouchEnter(Collider other)
    {
        if (!bShot)
        {
            return;
        }

        // The first case is reserved for a lower edge of the land, which no land has.
        if (other.Node is { Name: "BottomBound", Layer: BattleLayers.Background })
        {
            End();
        }
        else if (other.Node.Tag == targetTag && UnitOf(other) is { } victim)
        {
            Hit(victim);
            if (!through)
            {
                End();
            }
        }
    }

    /// <summary>Hits a unit, or tells the skill to which the bullet belongs.</summary>
    private void Hit(Tov_Soldier victim)
    {
        if (skillShot == null)
        {
            Strike(victim);
        }
        else
        {
            bool isTooSoon = Stage.Clock.Time - throughTime <= SkillPause;
            if (isTooSoon)
            {
                return;
            }

            throughTime = Stage.Clock.Time;
            skillShot(victim.Node);
        }

        if (damageInfo?.soldier is { } shooter && shooter.Exists())
        {
            // By the rules of the game the spark shows on the shooter's own target, even if the bullet has hit somebody else.
            shooter.SetHitEffect();
        }
    }

    private void End()
    {
        bShot = false;
        body?.Velocity = Vector2.Zero;

        DestroyObject();
    }
}
