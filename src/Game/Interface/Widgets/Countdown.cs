using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Keeps the text on its object at the time left until a moment. Its template is <c>interface/countdown</c>.</summary>
public sealed class Countdown : Component
{
    /// <summary>Whether the time is written as "02:14" instead of "2m 14s".</summary>
    public bool digits;

    /// <summary>Whether the seconds show in the whole last hour, as in "42m 10s", and not only in the last minute. With digits it makes no difference.</summary>
    public bool exact;

    private DateTime? end;
    private Func<string, string>? sentence;
    private Action? whenOver;

    /// <summary>The seconds left that the text shows, rounded up. They are NaN until the text has been written.</summary>
    private double shownSeconds;

    /// <summary>Starts counting, in place of whatever it counted before.</summary>
    /// <param name="until">The end, by the device's clock.</param>
    /// <param name="text">Puts the time into a sentence.</param>
    /// <param name="onEnd">
    /// Runs once when the time runs out or, if the text is hidden then, as soon as it shows again. It doesn't run for an end that has passed already, so it may
    /// safely load again.
    /// </param>
    public void Run(DateTime until, Func<string, string>? text = null, Action? onEnd = null)
    {
        end = until;
        sentence = text;
        shownSeconds = double.NaN;
        whenOver = until > Stage.Clock.Now ? onEnd : null;
        Tick();
    }

    /// <summary>Stops counting and shows a fixed text, or nothing.</summary>
    public void Stop(string text = "")
    {
        end = null;
        Get<Text>()!.Value = text;
    }

    protected override void OnEnabled() => Tick();

    protected override void OnUpdate() => Tick();

    /// <summary>Writes the time if it has changed, and ends the count when it is over.</summary>
    private void Tick()
    {
        if (end is not { } until)
        {
            return;
        }

        TimeSpan left = until - Stage.Clock.Now;
        double seconds = Math.Ceiling(left.TotalSeconds);
        if (seconds == shownSeconds)
        {
            return;
        }

        shownSeconds = seconds;
        string time = digits ? Format.Timer(left) : Format.TimeLeft(left, exact);
        Get<Text>()!.Value = sentence?.Invoke(time) ?? time;
        if (left <= TimeSpan.Zero)
        {
            end = null;
            whenOver?.Invoke();
        }
    }
}
