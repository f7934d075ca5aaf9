using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The landscape under the finger. It goes further than the finger and eases after it.</summary>
public sealed class Tov_LobbyGround : Component
{
    /// <summary>Name of the widget that takes the touches meant for the landscape.</summary>
    public const string TouchArea = "Lobby";

    /// <summary>The landscape moves this many times as far as the finger.</summary>
    private const float Reach = 1.8f;

    // Part of the way to the target in a second; the second one catches up with a fling that is held.
    private const float Pace = 1.5f;
    private const float HeldPace = 3;

    // In world units.
    private const float StillFinger = 0.2f;
    private const float Flung = 5.5f;
    private const float Held = 3.5f;
    private const float Arrived = 0.5f;

    // In seconds.
    private const float HoldTime = 0.2f;
    private const float RestTime = 3;

    private static readonly Vector2 LeastPlace = new(-6, -1.6f);
    private static readonly Vector2 MostPlace = new(6, 2.6f);

    [State]
    public Vector2 curPosition, targetPosition, touchPosition;

    [State]
    public bool touchDown;

    /// <summary>When the landscape came to rest, or 0.</summary>
    [State]
    public float moveTime;

    /// <summary>When the finger went down; 0 once it has moved.</summary>
    [State]
    public float touchTime;

    protected override void OnStarted() => curPosition = targetPosition = Node.Position;

    protected override void OnDisabled() => touchDown = false;

    protected override void OnUpdate()
    {
        Input input = Stage.Input;
        if (input.Selected is not { Name: TouchArea })
        {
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
            Move(Follow(input.PointerInWorld));
        }
        else if (!IsResting())
        {
            Move(Pace);
        }
    }

    /// <summary>Sets the target by the finger and gives the pace.</summary>
    private float Follow(Vector2 finger)
    {
        moveTime = 0;
        if (Vector2.Distance(finger, touchPosition) >= StillFinger || Vector2.Distance(targetPosition, curPosition) <= Flung)
        {
            targetPosition += (finger - touchPosition) * Reach;
            touchPosition = finger;
            touchTime = 0;
            return Pace;
        }

        if (touchTime <= 0 || Stage.Clock.Time - touchTime <= HoldTime)
        {
            return Pace;
        }

        targetPosition.X = curPosition.X + (targetPosition.X > curPosition.X ? Held : -Held);
        return HeldPace;
    }

    /// <summary>A landscape that has nearly arrived moves on only now and then.</summary>
    private bool IsResting()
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
