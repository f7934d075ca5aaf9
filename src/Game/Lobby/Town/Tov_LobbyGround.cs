using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lets the player drag the town's landscape. It goes further than the finger, and slows down on its way.</summary>
/// <remarks>
/// The landscape is always in one of three states:
/// <list type="bullet">
/// <item>
/// Held (<see cref="touchDown"/>): it follows the finger. A finger that went down on a flung landscape and rests there (<see cref="touchTime"/> is above 0) stops
/// it after a moment.
/// </item>
/// <item>Gliding: nobody holds it, and it goes on to its target.</item>
/// <item>Resting (<see cref="moveTime"/> is above 0): it has nearly arrived, and stands still.</item>
/// </list>
/// </remarks>
public sealed class Tov_LobbyGround : Component
{
    /// <summary>The name of the widget that takes the touches for the landscape.</summary>
    public const string TouchArea = "Lobby";

    /// <summary>The ends of the landscape's way, in world units.</summary>
    public static readonly Vector2 LeastPlace = new(-6, -1.6f);
    public static readonly Vector2 MostPlace = new(6, 2.6f);

    /// <summary>The landscape moves this many times as far as the finger.</summary>
    private const float Reach = 1.8f;

    /// <summary>
    /// How fast the landscape approaches its target: usually, and in the one frame in which the player stops it after a fling. At a pace of 1.5, a
    /// frame covers a fortieth of the way that is left.
    /// </summary>
    private const float UsualPace = 1.5f, StoppingPace = 3;

    /// <summary>A finger that moves by less than this rests, in world units.</summary>
    private const float StillFinger = 0.2f;

    /// <summary>A landscape that has more than this left to go has been flung, in world units.</summary>
    private const float Flung = 5.5f;

    /// <summary>The distance that a flung landscape still goes when the player stops it, in world units.</summary>
    private const float StoppingWay = 3.5f;

    /// <summary>A landscape that has less than this left to go comes to rest, in world units.</summary>
    private const float Arrived = 0.5f;

    /// <summary>The seconds after which a resting finger stops a flung landscape.</summary>
    private const float HoldTime = 0.2f;

    /// <summary>The seconds for which the landscape rests before it moves on by a step.</summary>
    private const float RestTime = 3;

    /// <summary>The places of the landscape and of its target, and the last place of the finger, in the world.</summary>
    [State]
    public Vector2 curPosition, targetPosition, touchPosition;

    /// <summary>Whether the finger is on the landscape.</summary>
    [State]
    public bool touchDown;

    /// <summary>The game time at which the landscape came to rest, or 0 while it moves.</summary>
    [State]
    public float moveTime;

    /// <summary>The game time at which the finger went down. It is 0 while no finger rests on a flung landscape.</summary>
    [State]
    public float touchTime;

    protected override void OnStarted() => curPosition = targetPosition = Node.Position;

    protected override void OnDisabled() => touchDown = false;

    protected override void OnUpdate()
    {
        Input input = Stage.Input;
        if (input.Selected is not { Name: TouchArea })
        {
            // The player has touched something else since, so the landscape stands still.
            return;
        }

        if (input.WentDown)
        {
            touchDown = true;
            touchPosition = input.PointerInWorld;
            touchTime = Stage.Clock.Time;
        }
        else if (!input.IsHeld)
        {
            touchDown = false;
            touchTime = 0;
        }

        if (touchDown)
        {
            float pace = Follow(input.PointerInWorld);
            Move(pace);
        }
        else if (!TryRest())
        {
            Move(UsualPace);
        }
    }

    /// <summary>Moves the target with the finger, and returns the pace at which the landscape follows.</summary>
    private float Follow(Vector2 finger)
    {
        moveTime = 0;
        bool fingerMoves = Vector2.Distance(finger, touchPosition) >= StillFinger;
        bool isFlung = Vector2.Distance(targetPosition, curPosition) > Flung;
        if (fingerMoves || !isFlung)
        {
            targetPosition += (finger - touchPosition) * Reach;
            touchPosition = finger;
            touchTime = 0;
            return UsualPace;
        }

        bool stopsIt = touchTime > 0 && Stage.Clock.Time - touchTime > HoldTime;
        if (!stopsIt)
        {
            return UsualPace;
        }

        bool movesRight = targetPosition.X > curPosition.X;
        targetPosition.X = curPosition.X + (movesRight ? StoppingWay : -StoppingWay);
        return StoppingPace;
    }

    /// <summary>
    /// Lets the landscape rest once it has nearly arrived. Otherwise it would creep on for long, since it gets ever slower. After each rest it moves for two
    /// frames, which nobody notices, and rests again. Returns whether it rests in this frame.
    /// </summary>
    private bool TryRest()
    {
        if (Vector2.Distance(targetPosition, curPosition) >= Arrived)
        {
            return false;
        }

        if (moveTime == 0)
        {
            moveTime = Stage.Clock.Time;
            return false;
        }

        if (Stage.Clock.Time - moveTime < RestTime)
        {
            return true;
        }

        moveTime = 0;
        return false;
    }

    private void Move(float pace)
    {
        targetPosition = Vector2.Clamp(targetPosition, LeastPlace, MostPlace);
        curPosition = Vector2.Lerp(curPosition, targetPosition, Math.Min(1, pace * Stage.Clock.Delta));
        Node.Position = curPosition;
    }
}
