using System.Numerics;

namespace Stagecraft;

/// <summary>What a tour needs of the program around the stage.</summary>
public interface ITourHost
{
    Stage Stage { get; }

    /// <summary>The time that the last frame took, with its drawing if it was drawn.</summary>
    TimeSpan FrameTime => TimeSpan.Zero;

    /// <summary>For how long the frame was held back until a request or a package had arrived. A player would have gone on seeing frames during that time.</summary>
    TimeSpan OutsideTime => TimeSpan.Zero;

    void Restart();

    void SavePicture(string file);

    void Resize(int width, int height);
}

/// <summary>
/// Plays a script as a player would, a little with each frame. The first step that fails ends it, and so does a logged error that no step "error TEXT"
/// has announced.
/// </summary>
public sealed class Tour(IReadOnlyList<TourStep> steps, ITourHost host)
{
    /// <summary>The seconds for which a press waits for its target, and "expect" and the like for a text, since screens slide in.</summary>
    private const float Patience = 1.5f;

    /// <summary>The seconds for which a tap keeps its target pressed, and those in which a drag goes its way.</summary>
    private const float TapTime = 0.1f, DragTime = 0.3f;

    /// <summary>Frames for which a target must stand still before it is pressed.</summary>
    private const int StillFrames = 6;

    /// <summary>Seconds that a step "wait" or "gone" waits if it doesn't say, and how many more may go by while servers and downloads are at work.</summary>
    private const float WaitAtMost = 10, OutsideAtMost = 180;

    /// <summary>What targets showed at their step "remember"; "same" looks whether they still do, also after a restart.</summary>
    private readonly Dictionary<string, string> remembered = [];

    private IEnumerator<object?>? play;

    /// <summary>What the next "measure" tells: see <see cref="Measured"/>.</summary>
    private double longest, waited;

    /// <summary>Whether the present step presses something.</summary>
    private bool isPressing;

    public bool IsOver { get; private set; }

    /// <summary>What has gone wrong, or null if all went well.</summary>
    public string? Failure { get; private set; }

    /// <summary>
    /// At a step "measure NAME": the longest frame since the last such step, in milliseconds, and how long a player would have waited, in seconds.
    /// </summary>
    public event Action<string, double, double>? Measured;

    /// <summary>At a step "locate TARGET": where on the screen it is pressed, for a script that drives the window from outside.</summary>
    public event Action<string, Vector2>? Located;

    /// <summary>Goes on with the tour. Call it after every frame.</summary>
    public void Advance()
    {
        if (IsOver)
        {
            return;
        }

        longest = Math.Max(longest, host.FrameTime.TotalMilliseconds);

        // For a player a frame takes at least its usual time, however quickly it was played here.
        waited += Math.Max(host.FrameTime.TotalSeconds, Clock.FrameTime) + host.OutsideTime.TotalSeconds;

        try
        {
            IsOver = !(play ??= Play()).MoveNext();
        }
        catch (TourException fault)
        {
            IsOver = true;
            Failure = fault.Message;
        }

        host.Stage.Input.IsTourPressing = isPressing && !IsOver;
    }

    /// <summary>Goes through the steps. After each element a frame passes.</summary>
    private IEnumerator<object?> Play()
    {
        foreach (TourStep step in steps)
        {
            // "measure" and "error" only read and write, so they belong to the frame of the step before.
            if (step.Verb == "measure")
            {
                Measured?.Invoke(step.Values[0], longest, waited);
                (longest, waited) = (0, 0);
                continue;
            }

            if (step.Verb == "error")
            {
                LogWatch.Current?.Expect(step.Values[0]);
                continue;
            }

            isPressing = step.Verb is "tap" or "hold" or "drag";
            foreach (object? frame in Run(step))
            {
                if (LogWatch.Current?.TakeFaults() is [_, ..] faults)
                {
                    throw Fault(step, $"the game logged\n{string.Join('\n', faults)}");
                }

                yield return frame;
            }
        }
    }

    private IEnumerable<object?> Run(TourStep step) => step.Verb switch
    {
        "tap" => Press(step, TapTime, way: Vector2.Zero).Concat(PressAgain(step)),
        "hold" => Press(step, step.Number(0), way: Vector2.Zero),
        "drag" => Press(step, DragTime, new Vector2(step.Number(0), step.Number(1))),
        "wait" => Until(step, step.Number(0, WaitAtMost), stage => NodeFinder.Find(stage, step.Target) == null ? "it didn't appear" : null),
        "gone" => Until(step, step.Number(0, WaitAtMost), stage => NodeFinder.Find(stage, step.Target) is { } left ? $"{left.Path} is still there" : null),
        "expect" => Expect(step, shown => shown.Contains(step.Values[0], StringComparison.Ordinal)),
        "remember" => Expect(step, shown => TryRemember(step.Target, shown)),
        "same" => Expect(step, shown => shown == remembered.GetValueOrDefault(step.Target)),
        "sleep" => Frames(step.Number(0)),
        "key" => PressKey(step),
        _ => Once(step),
    };

    /// <summary>Presses the target for some seconds, and draws the pointer along a way meanwhile.</summary>
    private IEnumerable<object?> Press(TourStep step, float seconds, Vector2 way)
    {
        foreach (object? frame in AwaitStill(step))
        {
            yield return frame;
        }

        Node target = NodeFinder.Find(host.Stage, step.Target) ?? throw Fault(step, "there is nothing like it on the screen");
        if (NodeFinder.ObstacleTo(host.Stage, target) is { } why)
        {
            throw Fault(step, why);
        }

        Vector2 point = NodeFinder.PointOf(target);
        host.Stage.Input.PointerDown(point);
        int frames = Math.Max(1, (int)(seconds / Clock.FrameTime));
        for (int i = 1; i <= frames; i++)
        {
            yield return null;
            if (way != Vector2.Zero)
            {
                host.Stage.Input.PointerMove(point + (way * i / frames));
            }
        }

        host.Stage.Input.PointerUp(point + way);

        // One frame takes the release in, and in the next one it shows what that has done.
        yield return null;
        yield return null;
    }

    /// <summary>
    /// Waits until a target stands still: what slides in is pressed when it has arrived, as by a player. What never stands still is pressed as it goes.
    /// </summary>
    private IEnumerable<object?> AwaitStill(TourStep step)
    {
        Vector2 before = default;
        int still = 0;
        for (int frame = 0; frame <= Patience / Clock.FrameTime; frame++)
        {
            Node? target = NodeFinder.Find(host.Stage, step.Target);
            Vector2 now = target == null ? default : NodeFinder.PointOf(target);
            bool canPress = target != null && NodeFinder.ObstacleTo(host.Stage, target) == null;
            still = canPress && Vector2.Distance(before, now) < 0.5f ? still + 1 : 0;
            if (still == StillFrames)
            {
                yield break;
            }

            before = now;
            yield return null;
        }
    }

    /// <summary>
    /// Presses the same place again, as often as the step says. "tap TARGET 2" is a double click: the later presses come so quickly that they fall on
    /// whatever lies there by then.
    /// </summary>
    private IEnumerable<object?> PressAgain(TourStep step)
    {
        for (int press = 1; press < step.Number(0, otherwise: 1); press++)
        {
            host.Stage.Input.PointerDown(host.Stage.Input.Pointer);
            yield return null;
            yield return null;
            host.Stage.Input.PointerUp(host.Stage.Input.Pointer);
            yield return null;
            yield return null;
        }
    }

    /// <summary>Waits for at most some seconds, as long as something is missing.</summary>
    private IEnumerable<object?> Until(TourStep step, float seconds, Func<Stage, string?> missing)
    {
        // Frames in which servers or downloads are at work don't count, within reason: a busy machine is slow with them.
        int idle = 0;
        for (int frame = 0; missing(host.Stage) is { } why; frame++)
        {
            idle += host.Stage.Outside.IsUnderWay ? 0 : 1;
            if (idle > seconds / Clock.FrameTime || frame > (seconds + OutsideAtMost) / Clock.FrameTime)
            {
                throw Fault(step, $"{why} within {seconds} s");
            }

            yield return null;
        }
    }

    /// <summary>Waits a little until something holds for the text that the target shows.</summary>
    private IEnumerable<object?> Expect(TourStep step, Func<string, bool> holds)
    {
        for (int frame = 0; ; frame++)
        {
            string? shown = NodeFinder.Find(host.Stage, step.Target) is { } target ? NodeFinder.TextOf(target) : null;
            if (shown != null && holds(shown))
            {
                yield break;
            }

            if (frame > Patience / Clock.FrameTime)
            {
                throw Fault(step, shown == null ? "there is nothing like it on the screen" : $"it shows \"{shown}\"");
            }

            yield return null;
        }
    }

    /// <summary>Remembers what a target shows. Returns false while it shows nothing.</summary>
    private bool TryRemember(string target, string shown)
    {
        if (shown.Length == 0)
        {
            return false;
        }

        remembered[target] = shown;
        return true;
    }

    private static IEnumerable<object?> Frames(float seconds)
    {
        for (int i = 0; i < seconds / Clock.FrameTime; i++)
        {
            yield return null;
        }
    }

    /// <summary>
    /// Presses a key as often as the step says. Before that it waits until the key counts, like a player who looks what the last one has done. The presses
    /// of one step, as in "key enter 2", follow each other at once.
    /// </summary>
    private IEnumerable<object?> PressKey(TourStep step)
    {
        while (host.Stage.Input.IsKeySettling)
        {
            yield return null;
        }

        for (int press = 0; press < (int)step.Number(1, otherwise: 1); press++)
        {
            foreach (object? frame in Once(step))
            {
                yield return frame;
            }
        }
    }

    /// <summary>Does something at once. One frame takes it in, and in the next one it shows.</summary>
    private IEnumerable<object?> Once(TourStep step)
    {
        switch (step.Verb)
        {
            case "type":
                host.Stage.Input.Type(step.Values[0]);
                break;
            case "key" when step.Values[0] == "back":
                host.Stage.Input.PressBack();
                break;
            case "key" when Enum.TryParse(step.Values[0], ignoreCase: true, out EditKey key):
                host.Stage.Input.Press(key);
                break;
            case "locate":
                Node target = NodeFinder.Find(host.Stage, step.Target) ?? throw Fault(step, "there is nothing like it on the screen");
                Located?.Invoke(step.Target, NodeFinder.PointOf(target));
                break;
            case "shot":
                host.SavePicture(step.Values[0]);
                break;
            case "clock":
                host.Stage.Clock.Now = ClockChange.Read(step.Values[0], host.Stage.Clock.Now)!.Value;
                break;
            case "restart":
                host.Restart();
                break;
            case "resize":
                host.Resize((int)step.Number(0), (int)step.Number(1));
                break;
            default:
                // Steps were checked when they were read, but for the names of keys.
                throw Fault(step, "there is no such key");
        }

        yield return null;
        yield return null;
    }

    private static TourException Fault(TourStep step, string why) => new($"line {step.Line}: {step.Text}: {why}.");

    private sealed class TourException(string message) : Exception(message);
}
