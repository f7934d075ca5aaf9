using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// The reactions. Slides follow the game's clock. Flights move by a fixed step in each frame, even if the battle runs faster.
// Speeds are in world units for a second of flight (see Throw.UnitStep), all other times in game seconds, and angles in degrees. GetRandomValue varies a
// strength by up to a fifth.
public sealed partial class Tov_Action_HitMotion
{
    /// <summary>The most game seconds that a flight lasts, except that of a boss.</summary>
    internal const float LongestFlight = 1.56f;

    /// <summary>The seconds for which a pulled unit slides. A skill's clip leaves this time before its next strike, which would end the pull.</summary>
    public const float PullTime = 0.8f;

    /// <summary>The same for a unit that is pushed back.</summary>
    private const float KnockbackTime = 0.5f;

    /// <summary>
    /// How far a hit moves a unit that it can't push, in world units. Nobody sees so little, but the unit reacts all the same. It isn't 0, because a
    /// unit that slides to exactly (0, 0) would count as standing; see <see cref="Tov_Soldier.IsSliding"/>.
    /// </summary>
    private const float HardlyMoved = 0.000001f;

    /// <summary>The greatest angle by which a body leans to either side while it slides or lands, in degrees.</summary>
    private const int GreatestLean = 30;

    /// <summary>The height of the ground under the unit, as the last reaction has found it. Before the first reaction it is infinite.</summary>
    private float floorHeight = float.PositiveInfinity;

    private Node? Shadow => soldier.UnitUIManager?.shadow;

    /// <summary>The direction behind the unit: 1 is right, -1 left.</summary>
    private float Backwards => -gameObject.Right.X;

    private static int RandomLean => Chance.Whole(-GreatestLean, GreatestLean);

    /// <summary>Slides the unit back a little. A push during a slide lengthens the slide, but only by a third of what it would do otherwise.</summary>
    public IEnumerator<Wait> Knockback()
    {
        float push = soldier.GetRandomValue(Hit.knockbackValue - soldier.status.regKnockBack);
        float way = soldier.IsSliding ? push / 3 : push;
        soldier.knockbackPos = soldier.PlaceAfterPush + (Hit.direction * (push > 0 ? way : HardlyMoved));
        gameObject.Get<Tov_DustManager>()?.DustOn();
        return Slide(soldier.knockbackPos, KnockbackTime, isPull: false);
    }

    /// <summary>Slides the unit along the hit's direction.</summary>
    public IEnumerator<Wait> Pull()
    {
        float way = Math.Max(0, soldier.GetRandomValue(Hit.knockbackValue));
        return Slide(gameObject.Position + (Hit.direction * way), PullTime, isPull: true);
    }

    /// <summary>Throws the unit straight up.</summary>
    public IEnumerator<Wait> Jumpup() => Fly(new Vector2(0, soldier.GetRandomValue(Hit.knockbackValue)), new Flight
    {
        IsJump = true,
        Lean = RandomLean,
    });

    /// <summary>Throws the unit back. It lands up to four times.</summary>
    public IEnumerator<Wait> Flyback()
    {
        const float FastestPush = 5, Upwards = 8.5f;
        float push = soldier.GetRandomValue(Hit.knockbackValue) + Chance.Between(0.1f, 1);
        return Fly(new Vector2(Hit.direction.X * Math.Min(push, FastestPush), Upwards), new Flight
        {
            IsJump = true,
            Landings = 4,
            SpinsOnLanding = true,
            SpinsInAir = soldier.unit.unitType == Tov_UnitType.SOLDIER,
            AvoidsFieldEnds = checkBound,
        });
    }

    /// <summary>Throws a dying soldier away.</summary>
    public IEnumerator<Wait> InstanceKill()
    {
        const float Push = 9, Upwards = 13;
        var velocity = new Vector2(Backwards * soldier.GetRandomValue(Push), soldier.GetRandomValue(Upwards));
        return Fly(velocity, new Flight { IsDeath = true, SpinsOnLanding = true, SpinsInAir = true });
    }

    /// <summary>Throws the unit back heavily, after a critical hit.</summary>
    public IEnumerator<Wait> Criticalback()
    {
        const float CriticalFactor = 1.1f, FastestPush = 6, Upwards = 5.5f;
        soldier.isCriticalBack = true;

        // On this layer neither the land's hazard nor a weapon that runs across the field hits the unit. End gives it its own layer back.
        gameObject.Layer = BattleLayers.Wall;
        float push = soldier.GetRandomValue((CriticalFactor * Hit.knockbackValue) - soldier.status.regKnockBack);

        // Even a unit that the hit can't push goes back a little.
        push = push <= 0 ? Chance.Between(0.5f, 1.2f) : Math.Min(push, FastestPush);
        return Fly(new Vector2(Hit.direction.X * push, Upwards), new Flight
        {
            IsCritical = true,
            Landings = 5,
            Lean = 20,
            AvoidsFieldEnds = checkBound,
        });
    }

    /// <summary>Throws a dying boss away, in slow motion at first and then faster and faster.</summary>
    public IEnumerator<Wait> FlybackBoss()
    {
        const float Push = 2.7f, Upwards = 9;
        const int MostLandings = 4;

        // The flight begins at this part of the usual pace. After SlowTime the part grows by SpeedUp in each second.
        const float SlowPace = 0.15f, SlowTime = 1.5f, SpeedUp = 0.225f;

        // The most seconds that it lasts.
        const float LongestBossFlight = 52;
        soldier.anim.SetFlag("hit", true);

        // By the rules of the game the boss falls to its own height or to the ground of its last reaction, whichever is lower. So one who is in the air already
        // comes down to the ground.
        floorHeight = Math.Min(floorHeight, gameObject.Position.Y);
        SetCollider(false);
        var velocity = new Vector2(Backwards * soldier.GetRandomValue(Push), soldier.GetRandomValue(Upwards));
        var flight = new Throw(velocity, floorHeight, Throw.UnitRest);
        float elapsed = 0;
        int landings = 0;
        while (landings < MostLandings && !flight.Rests && elapsed < LongestBossFlight)
        {
            float pace = SlowPace + (Math.Max(0, elapsed - SlowTime) * SpeedUp);
            Move(ref flight, Throw.UnitStep * pace, checkBound);
            if (flight.Landed)
            {
                // From its first landing on the boss looks dead.
                fsm.SetCurState("Wait");
                soldier.FallDown();
                landings++;
                if (landings == 1)
                {
                    Tov_BubbleManager.Instance.EnemyBossDieBubble();
                    Tov_BubbleManager.Instance.EnemyHeroDieBubble(gameObject);
                }
            }

            // The body turns in slow motion too.
            Spin(flight.Landed, elapsed * SlowPace, inAir: true);
            elapsed += FrameTime;
            yield return Wait.GameFrame;
        }

        Straighten();
        SetCollider(true);
        End();
    }
}
