using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// The flight of a unit that a hit has thrown into the air. How long it lasts, and how fast, stands with the reactions.
//
// Two times count in it. The body moves by Throw.UnitStep seconds of flight in each frame, however fast the battle runs. "elapsed" counts game seconds, of
// which only a third as many pass at the usual speed. They limit the flight, and the more there are, the more the body slips and spins.
public sealed partial class Tov_Action_HitMotion
{
    /// <summary>A landing has a sound and raises dust if the unit bounces up faster than this.</summary>
    private const float HardLanding = 1.5f;

    /// <summary>The space for the gauges above a head, in world units.</summary>
    private const float OverHead = 0.4f;

    /// <summary>Up to this height in world units a flight is drawn as high as it is, however little space there is below the panels.</summary>
    private const float LeastTrueHeight = 0.3f;

    /// <summary>A spinning body that is turned by fewer degrees than this when it lands slips a little, instead of turning further.</summary>
    private const float NearlyUpright = 40;

    /// <summary>The lean of a body that slips, in degrees. Each landing brings the body half of the way there.</summary>
    private const float SlipLean = 20;

    /// <summary>How far a body slips in a landing, in world units for each game second that has elapsed.</summary>
    private const float Slip = 0.02f;

    /// <summary>By how much a spinning body turns in a frame, in degrees for each game second that has elapsed.</summary>
    private const float SpinGrowth = 30;

    /// <summary>The entry in the log for a dead unit that has come to rest after its flight. Only people read it.</summary>
    private const string RestEntry = "end";

    /// <summary>Throws the unit through the air until it has landed as often as it may, or rests.</summary>
    private IEnumerator<Wait> Fly(Vector2 velocity, Flight kind)
    {
        floorHeight = Shadow?.Position.Y ?? gameObject.Position.Y;
        if (kind.IsDeath)
        {
            SetCollider(false);
        }

        var flight = new Throw(velocity, floorHeight, Throw.UnitRest);
        int landings = 0;
        float angle = 0;
        for (float elapsed = 0; elapsed < LongestFlight && landings < kind.Landings && !flight.Rests; elapsed += FrameTime)
        {
            Move(ref flight, Throw.UnitStep, kind.AvoidsFieldEnds);
            if (kind.IsJump && flight.Fell)
            {
                soldier.isJump = true;
            }

            if (kind.SpinsOnLanding)
            {
                Spin(flight.Landed, elapsed, kind.SpinsInAir);
            }
            else if (flight.Landed)
            {
                angle = (angle + kind.Lean) / 2;
                LeanTo(angle);
            }

            if (flight.Landed)
            {
                landings++;
            }

            yield return Wait.GameFrame;
        }

        if (kind.IsDeath && flight.Rests)
        {
            Log.Info(RestEntry);
        }

        EndFlight(kind);
    }

    /// <summary>Lets the unit stand on the ground again or, if it is dead, lie there.</summary>
    private void EndFlight(Flight kind)
    {
        if (kind.IsCritical)
        {
            soldier.isCriticalBack = false;
        }

        // A unit may already have been in the air when it died.
        if (kind.IsJump || kind.IsDeath)
        {
            soldier.isJump = false;
        }

        soldier.knockbackPos = Vector2.Zero;
        if (kind.IsDeath)
        {
            SetCollider(true);
        }

        Straighten();
        End();
        soldier.CheckIsDead();
    }

    /// <summary>Takes one step of a flight.</summary>
    /// <param name="flight">The flight.</param>
    /// <param name="time">The seconds of flight that pass.</param>
    /// <param name="avoidsFieldEnds">Whether the unit stops before the field's ends.</param>
    private void Move(ref Throw flight, float time, bool avoidsFieldEnds)
    {
        Vector2 place = flight.Step(gameObject.Position, time);
        if (avoidsFieldEnds)
        {
            place.X = Math.Clamp(place.X, xBounds.Left, xBounds.Right);
        }

        gameObject.Position = place;
        ShowBelowPanels();
        PutOnFloor(Shadow);
        if (flight.Landed && flight.Velocity.Y > HardLanding)
        {
            Tov_SoundManager.Play(SoundId.Landing);
            gameObject.Get<Tov_DustManager>()?.Puff();
        }
    }

    /// <summary>
    /// Draws a high flight flatter than it is, so that no unit disappears behind the screen's upper panels. Only the picture is lower. The unit keeps
    /// its true height, at which others hit it.
    /// </summary>
    private void ShowBelowPanels()
    {
        float height = gameObject.Position.Y - floorHeight;
        if (soldier.Model.Figure is { } figure && Tov_UnitManager.Instance.View.Ceiling is { } ceiling)
        {
            float freeSpace = ceiling - floorHeight - (soldier.unit.height * gameObject.LocalScale.Y) - OverHead;
            float half = Math.Max(LeastTrueHeight, freeSpace / 2);
            float shown = height;
            if (height > half)
            {
                // Up to half of the free space the flight is drawn as high as it is. All that is higher is squeezed into the other half. If that is from
                // 2 to 4, a height of 4 shows as 3.3, and one of 8 as 3.9.
                float leftFree = MathF.Exp((half - height) / half);
                shown = half + (half * (1 - leftFree));
            }

            figure.Position = new Vector2(figure.Position.X, gameObject.Position.Y + shown - height);
        }
    }

    /// <summary>Turns a spinning body faster and faster. If it lands nearly upright, it slips a little instead, and hardly turns.</summary>
    /// <param name="landed">Whether the body touches the ground in this frame.</param>
    /// <param name="elapsed">The game seconds since the flight began.</param>
    /// <param name="inAir">Whether the body also turns between the landings.</param>
    private void Spin(bool landed, float elapsed, bool inAir)
    {
        if (soldier.Torso is not { } body)
        {
            return;
        }

        float turn = body.LocalRotation.Z % 360;
        if (turn < 0)
        {
            turn += 360;
        }

        if (landed && turn is > 0 and < NearlyUpright)
        {
            // An enemy, who looks to the left, slips on in the direction of the hit. A unit of the player's slips back against it.
            gameObject.Position -= gameObject.Right * (elapsed * Hit.direction.X * Slip);
            LeanTo((turn + SlipLean) / 2);
        }
        else if (landed || inAir)
        {
            LeanTo(turn + (elapsed * SpinGrowth));
        }
    }

    private void SetCollider(bool on)
    {
        if (gameObject.Get<CircleCollider>() is { } collider)
        {
            collider.IsOn = on;
        }
    }

    /// <summary>The differences between the flights.</summary>
    private sealed class Flight
    {
        /// <summary>The number of the landing that ends the flight.</summary>
        public int Landings { get; init; } = int.MaxValue;

        /// <summary>Whether the unit counts as in the air for the next hit.</summary>
        public bool IsJump { get; init; }

        /// <summary>Whether a critical hit has caused it.</summary>
        public bool IsCritical { get; init; }

        /// <summary>Whether the unit is dying. Nothing can touch it meanwhile.</summary>
        public bool IsDeath { get; init; }

        /// <summary>The angle to which the body leans, in degrees. Each landing brings it half of the way there.</summary>
        public float Lean { get; init; }

        /// <summary>Whether the body turns at each landing instead of leaning.</summary>
        public bool SpinsOnLanding { get; init; }

        /// <summary>Whether such a body turns between the landings too.</summary>
        public bool SpinsInAir { get; init; }

        /// <summary>Whether the unit stops before the field's ends.</summary>
        public bool AvoidsFieldEnds { get; init; }
    }
}
