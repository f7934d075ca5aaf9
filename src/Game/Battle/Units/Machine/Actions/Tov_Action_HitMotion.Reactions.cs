using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// The reactions. Slides take their time; flights go a fixed step a frame, whatever a frame takes.
public sealed partial class Tov_Action_HitMotion
{
    private const float FlightStep = 2.5f * Clock.FixedStep;

    /// <summary>Most seconds of a flight.</summary>
    private const float FlightTime = 1.56f;

    /// <summary>Upward speed below which a unit stays on the ground.</summary>
    private const float Rest = 0.07f;

    /// <summary>The ground under the unit.</summary>
    private float floorHeight = 10;

    private Node? Shadow => soldier.UnitUIManager?.shadow;

    /// <summary>Where the unit's back is.</summary>
    private float Backwards => -gameObject.Right.X;

    /// <summary>A short slide. A second push while it lasts adds a third of its strength.</summary>
    public IEnumerator<Wait> Knockback()
    {
        bool isFresh = soldier.knockbackPos == Vector2.Zero;
        if (isFresh)
        {
            soldier.knockbackPos = gameObject.Position;
        }

        // A hit that doesn't push makes the unit slide all the same, almost on the spot.
        float push = soldier.GetRandomValue(Hit.knockbackValue - soldier.status.regKnockBack);
        float strength = isFresh ? push : push / 3;
        soldier.knockbackPos += Hit.direction * (push > 0 ? strength : 0.000001f);
        gameObject.Get<Tov_DustManager>()?.DustOn();
        return Slide(soldier.knockbackPos, 0.5f, isPull: false);
    }

    /// <summary>A slide along the hit's direction.</summary>
    public IEnumerator<Wait> Pull() =>
        Slide(gameObject.Position + (Hit.direction * Math.Max(0, soldier.GetRandomValue(Hit.knockbackValue))), 0.8f, isPull: true);

    /// <summary>Straight up and down.</summary>
    public IEnumerator<Wait> Jumpup() => Fly(new Vector2(0, soldier.GetRandomValue(Hit.knockbackValue)), new Flight
    {
        IsJump = true,
        Lean = Chance.Whole(-30, 30),
    });

    /// <summary>Backwards, with up to four landings.</summary>
    public IEnumerator<Wait> Flyback()
    {
        float push = soldier.GetRandomValue(Hit.knockbackValue) + Chance.Between(0.1f, 1);
        return Fly(new Vector2(Hit.direction.X * Math.Min(push, 5), 8.5f), new Flight
        {
            IsJump = true,
            Landings = 4,
            Spins = true,
            SpinsInAir = soldier.unit.unitType == Tov_UnitType.SOLDIER,
            KeepsBand = checkBound,
        });
    }

    /// <summary>The death flight of a soldier.</summary>
    public IEnumerator<Wait> InstanceKill() =>
        Fly(new Vector2(Backwards * soldier.GetRandomValue(9), soldier.GetRandomValue(13)), new Flight { IsDeath = true, Spins = true, SpinsInAir = true });

    /// <summary>The heavy knock-back of a critical hit.</summary>
    public IEnumerator<Wait> Criticalback()
    {
        soldier.isCriticalBack = true;
        gameObject.Layer = BattleLayers.Wall;
        float push = soldier.GetRandomValue((1.1f * Hit.knockbackValue) - soldier.status.regKnockBack);
        push = push <= 0 ? Chance.Between(0.5f, 1.2f) : Math.Min(push, 6);
        return Fly(new Vector2(Hit.direction.X * push, 5.5f), new Flight { IsCritical = true, Landings = 5, Lean = 20, KeepsBand = checkBound });
    }

    /// <summary>The flight of a slain boss: slow at first, then faster and faster.</summary>
    public IEnumerator<Wait> FlybackBoss()
    {
        const float Slow = 0.15f, SlowTime = 0.225f, LongestFlight = 7.8f;
        soldier.anim.SetFlag("hit", true);
        floorHeight = Math.Min(floorHeight, gameObject.Position.Y);
        SetCollider(false);
        var flight = new Throw(new Vector2(Backwards * soldier.GetRandomValue(2.7f), soldier.GetRandomValue(9)), floorHeight, Rest);
        float elapsed = 0;
        int landings = 0;
        while (landings < 4 && !flight.Rests && elapsed < LongestFlight)
        {
            float pace = elapsed > SlowTime ? Slow + ((elapsed - SlowTime) * 1.5f) : Slow;
            Move(ref flight, FlightStep * pace, checkBound);
            if (flight.Landed)
            {
                fsm.SetCurState("Wait");
                soldier.anim.SetFlag("die", true);
                if (landings++ == 0)
                {
                    Tov_BubbleManager.Instance.EnemyBossDieBubble();
                    Tov_BubbleManager.Instance.EnemyHeroDieBubble(gameObject);
                }
            }

            Spin(flight.Landed, elapsed, inAir: true);
            elapsed += Slow * FrameTime;
            yield return Throw.NextFrame;
        }

        Straighten();
        SetCollider(true);
        End();
    }
}
