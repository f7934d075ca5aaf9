namespace Stagecraft;

/// <summary>Game time, which pauses and stretches, and the real time beside it.</summary>
public sealed class Clock
{
    public const int FramesPerSecond = 60;

    /// <summary>The seconds between two frames. Its inverse is a little less than 60, so to count frames use <see cref="FramesPerSecond"/>.</summary>
    public const float FrameTime = 1f / FramesPerSecond;

    /// <summary>The length of a fixed step in seconds. Some speeds are given for such steps, though a frame is shorter.</summary>
    public const float FixedStep = 0.02f;

    private readonly long began = System.Diagnostics.Stopwatch.GetTimestamp();
    private double time;
    private TimeSpan shift;
    private float scale = 1;

    /// <summary>How fast the game runs: 0 stops it, and 1.5 speeds it up. A change of the scene sets it back to 1.</summary>
    public float Scale
    {
        get => scale;
        set => scale = Math.Max(0, value);
    }

    /// <summary>Game seconds since the stage began.</summary>
    public float Time => (float)time;

    /// <summary>Game seconds that this frame takes.</summary>
    public float Delta { get; private set; }

    /// <summary>Frames since the stage began.</summary>
    public long Frame { get; private set; }

    /// <summary>Real seconds since the stage began.</summary>
    public double RealTime => System.Diagnostics.Stopwatch.GetElapsedTime(began).TotalSeconds;

    /// <summary>The source of the date: the machine's clock, unless the program puts another one here. The game does, and so do tests.</summary>
    public Func<DateTime> Calendar { get; set; } = static () => DateTime.Now;

    /// <summary>Local date and time. Setting it moves the clock, which runs on from there.</summary>
    public DateTime Now
    {
        get => Calendar() + shift;
        set => shift = value - Calendar();
    }

    internal double ExactTime => time;

    internal void Advance()
    {
        Delta = FrameTime * scale;
        time += Delta;
        Frame++;
    }
}
