using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A soldier that follows the army and helps it.</summary>
public class Tov_Special : Tov_Soldier
{
    /// <summary>How far behind the army it stays.</summary>
    public float followRange;

    public override void Strike()
    {
        if (TargetUnit is not { isDead: true } && targetObject is not { Layer: BattleLayers.Ware })
        {
            SpecialEffect();
        }
    }

    /// <summary>What its strike does.</summary>
    public virtual void SpecialEffect()
    {
    }

    /// <summary>Called in each frame in which it runs after the army.</summary>
    public virtual void FollowRun()
    {
    }

    /// <summary>It walks round wares, as far as the floor goes.</summary>
    protected override void OnTouchStay(Collider other)
    {
        if (other.Node.Layer != BattleLayers.Ware)
        {
            return;
        }

        Vector2 place = Node.Position;
        float step = status.speed * 0.5f * Stage.Clock.Delta;
        float edge = Tov_SceneController.Instance.sceneMap is { } map && map.Exists() ? map.GroundBouns().Max.Y : float.PositiveInfinity;
        Node.Position = place with { Y = Math.Max(place.Y, Math.Min(place.Y + step, edge)) };
    }
}

/// <summary>Heals one friend at a time.</summary>
public sealed class Tov_Special_Healer : Tov_Special
{
    public override void SpecialEffect()
    {
        if (TargetUnit is not { } friend)
        {
            return;
        }

        if (!friend.conditionManager.CheckCondition(Tov_Condition.Heal))
        {
            friend.conditionManager.AddCondition(Tov_Condition.Heal, 1.2f);
        }

        friend.SetHeal(status.attack);
    }

    /// <summary>Then it looks for the next one.</summary>
    public override void AttackEnd()
    {
        base.AttackEnd();
        targetObject = null;
    }
}

/// <summary>Keeps to a wounded friend until it is well.</summary>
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
