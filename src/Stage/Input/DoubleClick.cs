using System.Numerics;

namespace Stagecraft;

/// <summary>
/// Keeps the second half of a double click from whatever the first half has brought up: a window that opened, or the screen behind one that closed.
/// Presses elsewhere count, and so do repeated presses of the same control.
/// </summary>
internal sealed class DoubleClick(Stage stage)
{
    /// <summary>
    /// The frames for which a second press at the same place doesn't count after something has changed there: 0.45 s, since some hands are slow.
    /// The time also ends with <see cref="WatchedFrames"/>, so it is shorter after a late change. <see cref="DoubleKey"/> counts with these frames too.
    /// </summary>
    public const int FramesToIgnore = (int)(0.45f * Clock.FramesPerSecond);

    /// <summary>The same if the second press would do harm or spend something: 0.8 s.</summary>
    private const int FramesToAvoidHarm = (int)(0.8f * Clock.FramesPerSecond);

    /// <summary>
    /// The frames after a press in which a change still counts as its doing, since many answers come from the server: 1 s. After them any press counts.
    /// </summary>
    private const int WatchedFrames = Clock.FramesPerSecond;

    /// <summary>The frame of the last press, or null if the next press counts in any case.</summary>
    private long? pressedAt;

    /// <summary>The point of the last press, the control that took it, and the one that lies there now.</summary>
    private Vector2 pressPoint;
    private Control? pressed, under;

    /// <summary>
    /// The frame in which something last changed there, or null if nothing has since the press. A press that doesn't count begins the wait anew, and so sets
    /// it too.
    /// </summary>
    private long? changedAt;

    private long Now => stage.Clock.Frame;

    private bool WasPressedLately => pressedAt is { } press && Now - press <= WatchedFrames;

    /// <summary>Notes a press that counts.</summary>
    public void NotePress(Vector2 point)
    {
        (pressPoint, pressedAt) = (point, Now);
        pressed = under = WidgetFinder.ControlAt(stage, point);
        changedAt = null;
    }

    /// <summary>Looks in each frame whether something else lies under the last press.</summary>
    public void Watch()
    {
        if (!WasPressedLately)
        {
            return;
        }

        Control? control = WidgetFinder.ControlAt(stage, pressPoint);
        if (control != under)
        {
            (under, changedAt) = (control, Now);
        }
    }

    /// <summary>Notes that the screen has changed under the hand.</summary>
    public void NoteChange() => changedAt = Now;

    /// <summary>
    /// Notes a press that didn't count. A hand that goes on pressing hasn't stopped yet, so the wait begins anew. It still ends a second after the last press
    /// that counted, or the game would seem to be stuck. Only over a button that does harm or spends something, and isn't meant for quick presses, is there no
    /// such end.
    /// </summary>
    public void NoteIgnoredPress()
    {
        changedAt = Now;
        if (WasPressedLately && under is Button { NeedsCare: true, Repeats: false })
        {
            pressedAt = Now;
        }
    }

    /// <summary>Whether a press there would be the second half of a double click, whose target has gone since the first half.</summary>
    public bool IsSecondHalf(Vector2 point)
    {
        // A button that is meant for quick presses takes each of them, even if something lay over it for a moment.
        if (pressed is Button { Repeats: true } && WidgetFinder.ControlAt(stage, point) == pressed)
        {
            return false;
        }

        int framesToIgnore = under is Button { NeedsCare: true } ? FramesToAvoidHarm : FramesToIgnore;
        bool hasJustChanged = changedAt is { } change && Now - change < framesToIgnore;
        return WasPressedLately && hasJustChanged && Vector2.Distance(point, pressPoint) < stage.Input.DragThreshold;
    }

    /// <summary>Notes where the pointer is. Once it has gone elsewhere, the next press counts.</summary>
    public void NoteMove(Vector2 point)
    {
        if (Vector2.Distance(point, pressPoint) >= stage.Input.DragThreshold)
        {
            Forget();
        }
    }

    /// <summary>Lets the next press count, because the hand has done something else since the last.</summary>
    public void Forget() => pressedAt = null;
}
