using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The movement of something that was thrown. It falls and bounces, each time more slowly, until it rests.</summary>
/// <param name="velocity">The speed with which it is thrown.</param>
/// <param name="floor">The height of the ground.</param>
/// <param name="rest">The upward speed after a landing below which it stays on the ground.</param>
public struct Throw(Vector2 velocity, float floor, float rest)
{
    /// <summary>The seconds of a unit's flight that pass in each frame, even if the battle runs faster.</summary>
    public const float UnitStep = 2.5f * Clock.FixedStep;

    /// <summary>The upward speed after a landing below which a unit stays on the ground.</summary>
    public const float UnitRest = 0.07f;

    private const float Gravity = 9.8f;

    /// <summary>The part of the speed that is left after a landing.</summary>
    private const float Bounce = 0.5f;

    /// <summary>The speed up to which something on the ground counts as still, and no longer falls.</summary>
    private const float Still = 0.05f;

    /// <summary>The present speed, in world units for a second of flight.</summary>
    public Vector2 Velocity = velocity;

    /// <summary>Whether the thrown object was in the air or moving at the beginning of the last step.</summary>
    public bool Fell { get; private set; }

    /// <summary>Whether the object touched the ground in the last step.</summary>
    public bool Landed { get; private set; }

    /// <summary>Whether the object has landed so slowly that it stays on the ground.</summary>
    public bool Rests { get; private set; }

    /// <summary>Works out where the object is some seconds later. The caller moves it there.</summary>
    /// <param name="place">Its present place.</param>
    /// <param name="time">The seconds of flight that pass.</param>
    public Vector2 Step(Vector2 place, float time)
    {
        Fell = Velocity.Length() > Still || place.Y > floor;
        if (Fell)
        {
            Velocity.Y -= Gravity * time;
        }

        place += Velocity * time;
        Landed = place.Y <= floor;
        if (Landed)
        {
            place.Y = floor;
            Velocity = new Vector2(Velocity.X, -Velocity.Y) * Bounce;
            Rests = Math.Abs(Velocity.Y) < rest;
        }

        return place;
    }
}
