using System.Numerics;

namespace Hollin.TovRPG;

/// <summary>Ends the state when the target is in reach, or when it no longer is.</summary>
public sealed class Tov_Action_CheckRange : UnitAction
{
    /// <summary>Distance from the field's edges at which units may fight.</summary>
    internal const float BandInset = 11;

    /// <summary>Part of its reach at which a unit on the march stops.</summary>
    internal const float MarchPart = 0.8f;

    // Degrees between the way to the target and straight ahead.
    private const float Beside = 18;
    private const float AboveOrBelow = 70;

    public string finishEvent = "";

    /// <summary>What ends the state: true when the target is in reach, false when it isn't.</summary>
    public bool condition;

    /// <summary>The unit is on the march, and stops only when it has come a little nearer.</summary>
    public bool moveRange;

    /// <summary>What a melee unit's reach tends to when the target stands obliquely.</summary>
    public float minRangeHero;

    public float minRangeSoldier;

    /// <summary>Reach of a melee unit straight up and down.</summary>
    public float vRange;

    public bool checkBound;

    private float minRange;
    private Vector2 xBounds;

    public override void OnEnter()
    {
        minRange = soldier.unit.unitType == Tov_UnitType.HERO ? minRangeHero : minRangeSoldier;
        if (state is Tov_StateMove move)
        {
            checkBound = move.isBounds;
        }

        if (checkBound)
        {
            xBounds = GroundBand(BandInset);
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
        if (checkBound && (place.X > xBounds.Y || place.X < xBounds.X))
        {
            return false;
        }

        Vector2 way = soldier.TargetContact(place) - place;
        float distance = way.Length();
        float range = soldier is Tov_Ranger or Tov_Ranger_Hero ? soldier.status.range : MeleeRange(way, distance);
        return distance < (moveRange ? range * MarchPart : range);
    }

    /// <summary>
    /// A blow reaches furthest straight ahead and least at <see cref="Beside"/>. From there on it reaches further again, up to
    /// <see cref="AboveOrBelow"/>, beyond which the reach is the same for all.
    /// </summary>
    private float MeleeRange(Vector2 way, float distance)
    {
        float angle = distance == 0 ? 0 : MathF.Acos(Math.Clamp(Vector2.Dot(gameObject.Right, way) / distance, -1, 1)) * (180 / MathF.PI);
        if (angle > AboveOrBelow)
        {
            return vRange;
        }

        float straight = Math.Max(0, 1 - (angle / Beside));
        return Math.Min((angle / 90 * minRange) + (straight * soldier.status.range), soldier.status.range);
    }
}
