using System.Numerics;

namespace Hollin.TovRPG;

/// <summary>Ends the state when the target is in reach, or when it no longer is.</summary>
public sealed class Tov_Action_CheckRange : UnitAction
{
    /// <summary>The width of each of the field's two ends, in world units. Units that are kept away from the ends fight only between them.</summary>
    internal const float FieldEndWidth = 11;

    /// <summary>The part of its reach at which a marching unit stops.</summary>
    internal const float MarchPart = 0.8f;

    // The directions at which a close fighter's reach changes, as angles between the way to the target and straight ahead, in degrees.
    private const float Beside = 18;
    private const float AboveOrBelow = 70;

    /// <summary>The event with which the state ends.</summary>
    public string finishEvent = "";

    /// <summary>What ends the state: true when the target is in reach, false when it isn't.</summary>
    public bool condition;

    /// <summary>Whether the unit is marching. It then stops only when it has come a little nearer.</summary>
    public bool moveRange;

    /// <summary>The reach of a close fighter above, below and behind it, from <see cref="AboveOrBelow"/> on.</summary>
    public float vRange;

    /// <summary>
    /// What a close-fighting hero reaches to the side, which <see cref="MeleeRange"/> adds to the reach ahead. It grows evenly with the angle, from nothing
    /// straight ahead, and would be this at 90 degrees. But from <see cref="AboveOrBelow"/> on only <see cref="vRange"/> counts.
    /// </summary>
    public float minRangeHero;

    /// <summary>The same for a soldier.</summary>
    public float minRangeSoldier;

    /// <summary>Whether the target counts as out of reach while the unit is near an end of the field. The unit then marches on to the middle.</summary>
    public bool checkBound;

    /// <summary>Either <see cref="minRangeHero"/> or <see cref="minRangeSoldier"/>, as the unit is.</summary>
    private float minRange;

    /// <summary>The least and the greatest x between the field's ends.</summary>
    private (float Left, float Right) xBounds;

    public override void OnEnter()
    {
        minRange = soldier.unit.unitType == Tov_UnitType.HERO ? minRangeHero : minRangeSoldier;
        if (state is Tov_StateMove move)
        {
            checkBound = move.isBounds;
        }

        if (checkBound)
        {
            xBounds = BetweenFieldEnds(FieldEndWidth);
        }
    }

    public override void OnUpdate()
    {
        if (!soldier.isDead && soldier.TargetLives && IsInRange() == condition)
        {
            fsm.curEvent = finishEvent;
            Finish();
        }
    }

    private bool IsInRange()
    {
        Vector2 place = gameObject.Position;
        if (checkBound && (place.X > xBounds.Right || place.X < xBounds.Left))
        {
            return false;
        }

        Vector2 way = soldier.TargetContact(place) - place;
        float distance = way.Length();
        float range = soldier is Tov_Ranger or Tov_Ranger_Hero ? soldier.status.range : MeleeRange(way, distance);
        return distance < (moveRange ? range * MarchPart : range);
    }

    /// <summary>
    /// The reach of a close fighter in a direction. It is greatest straight ahead and least at <see cref="Beside"/>, so a fighter who stands a little
    /// higher or lower than its target comes nearer until the two face each other. From there the reach grows again, so one who stands right above or
    /// below its target needn't walk round it.
    /// </summary>
    private float MeleeRange(Vector2 way, float distance)
    {
        float cosine = distance == 0 ? 1 : Math.Clamp(Vector2.Dot(gameObject.Right, way) / distance, -1, 1);
        float angle = MathF.Acos(cosine) * (180 / MathF.PI);
        if (angle > AboveOrBelow)
        {
            return vRange;
        }

        float range = soldier.status.range;
        float reachAhead = Math.Max(0, 1 - (angle / Beside)) * range;
        float reachAside = angle / 90 * minRange;
        return Math.Min(reachAside + reachAhead, range);
    }
}
