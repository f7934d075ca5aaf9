namespace Stagecraft;

/// <summary>
/// Keeps presses from a screen that has come up by itself, since they are meant for what it covers. A hand that goes on pressing hasn't seen the screen
/// yet, so the wait begins anew with each press.
/// </summary>
internal sealed class Surprise(Stage stage)
{
    /// <summary>Frames until the screen has moved in, and the hand has stopped what it was doing: 1.2 s.</summary>
    private const int Rest = (int)(1.2f / Clock.FrameTime);

    /// <summary>Frames after which even a player who goes on pressing has seen the screen: 4 s. It mustn't seem to be stuck.</summary>
    private const int Longest = (int)(4 / Clock.FrameTime);

    /// <summary>The frame in which the last such screen came up, or null before the first one.</summary>
    private long? began;

    /// <summary>The frame of the last press that was still meant for what the screen covers.</summary>
    private long pressedAt;

    /// <summary>Whether a press is still meant for what the screen covers.</summary>
    public bool IsOn => began is { } first && Now - first < Longest && Now - Math.Max(first, pressedAt) < Rest;

    private long Now => stage.Clock.Frame;

    public void Begin() => began = Now;

    /// <summary>Notes a press. It only makes a difference while the surprise is on.</summary>
    public void NotePress()
    {
        if (IsOn)
        {
            pressedAt = Now;
        }
    }
}
