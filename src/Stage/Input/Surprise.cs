namespace Stagecraft;

/// <summary>
/// Keeps presses from a screen that is coming up by itself, since they are meant for what it covers. It does so while the screen moves in, which therefore
/// takes presses as soon as it looks ready. Only a hand that is pressing quickly, time after time, has to stop first.
/// </summary>
internal sealed class Surprise(Stage stage)
{
    /// <summary>Frames in which the screen moves in: 0.6 s. That is also long enough to see it and to hold back a press.</summary>
    private const int Arrival = (int)(0.6f * Clock.FramesPerSecond);

    /// <summary>Frames after which even a player who goes on pressing has seen the screen: 4 s. It mustn't seem to be stuck.</summary>
    private const int Longest = 4 * Clock.FramesPerSecond;

    /// <summary>The frame in which the last such screen came up, or null before the first one.</summary>
    private long? began;

    /// <summary>The frame of the last press that was still meant for what the screen covers.</summary>
    private long? pressedAt;

    /// <summary>Whether a press is still meant for what the screen covers.</summary>
    public bool IsOn => TimeLeft > 0 || (began is { } first && Now - first < Longest && Now - pressedAt < DoubleClick.FramesToIgnore);

    /// <summary>The seconds until the screen has moved in, or 0.</summary>
    public float TimeLeft => began is { } first ? Math.Max(0, Arrival - (Now - first)) * Clock.FrameTime : 0;

    private long Now => stage.Clock.Frame;

    public void Begin() => (began, pressedAt) = (Now, null);

    /// <summary>Notes a press. It only makes a difference while the surprise is on.</summary>
    public void NotePress()
    {
        if (IsOn)
        {
            pressedAt = Now;
        }
    }
}
