using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A soldier that follows the army and helps it.</summary>
public class Tov_Special : Tov_Soldier
{
    /// <summary>The part of its speed at which a special soldier walks round a ware.</summary>
    private const float PaceAside = 0.5f;

    /// <summary>About how far the soldier may be from the middle of its army before it runs after it.</summary>
    public float followRange;

    /// <summary>Helps the army, unless the soldier was about to help a unit that has died.</summary>
    public override void Strike()
    {
        if (TargetUnit is not { isDead: true } && !IsTargetWare)
        {
            SpecialEffect();
        }
    }

    /// <summary>Helps the army in the soldier's own way.</summary>
    public virtual void SpecialEffect()
    {
    }

    /// <summary>Runs in each frame in which the soldier runs after the army.</summary>
    public virtual void FollowRun()
    {
    }

    /// <summary>Walks round a ware, as far as the floor goes. A soldier who is frozen or stunned stays where it is.</summary>
    protected override void OnTouchStay(Collider other)
    {
        if (other.Node.Layer != BattleLayers.Ware || conditionManager.IsStiff())
        {
            return;
        }

        Vector2 place = Node.Position;
        float step = status.speed * PaceAside * Stage.Clock.Delta;
        Tov_Map? map = Tov_SceneController.Instance.sceneMap;
        float edge = map.Exists() ? map.GroundBouns().Max.Y : float.PositiveInfinity;
        Node.Position = place with { Y = Math.Max(place.Y, Math.Min(place.Y + step, edge)) };
    }
}

/// <summary>Heals one friend at a time.</summary>
public sealed class Tov_Special_Healer : Tov_Special
{
    /// <summary>
    /// The seconds for which the sign of healing shows, beside the second that <see cref="Tov_Soldier.SetHeal"/> adds for every healing.
    /// </summary>
    private const float HealingTime = 1.2f;

    public override void SpecialEffect()
    {
        if (TargetUnit is not { } friend)
        {
            return;
        }

        if (!friend.conditionManager.CheckCondition(Tov_Condition.Heal))
        {
            friend.conditionManager.AddCondition(Tov_Condition.Heal, HealingTime);
        }

        friend.SetHeal(status.attack);
    }

    /// <summary>Forgets the friend who was healed, so that the healer looks for the next one.</summary>
    public override void AttackEnd()
    {
        base.AttackEnd();
        targetObject = null;
    }
}

/// <summary>A healer who stays with a wounded friend until it is well, but gives it no health. Reserved: no unit is one.</summary>
public sealed class Tov_Healer : Tov_Soldier
{
    public override void Run()
    {
        base.Run();
        if (TargetUnit is { } friend && friend.status.health >= friend.MaxHp())
        {
            targetObject = null;
        }
    }

    public override void Strike()
    {
    }
}
