using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Lets the first number of its text run to each new value, while the icon beside it hops. The text has its new value from the start;
/// <see cref="Text.Meanwhile"/> is what shows in its place until the number has arrived.
/// </summary>
public sealed partial class RunningNumber : Component
{
    /// <summary>The seconds that a number takes to reach its new value.</summary>
    private const float RunTime = 0.6f;

    /// <summary>The part by which the icon grows at the height of its hop.</summary>
    private const float HopHeight = 0.3f;

    /// <summary>
    /// The seconds after the number appears or begins anew in which a change shows at once, because the screen is still being filled. A number that runs up
    /// from 0 needs no such time.
    /// </summary>
    private const float FillingTime = 0.5f;

    public Node? icon;

    /// <summary>The seconds from the number's appearance until it runs up from 0. A negative number means that it doesn't.</summary>
    public float startsAfter = -1;

    private Text text = null!;

    /// <summary>The text as it was when it was last looked at.</summary>
    private string last = "";

    /// <summary>The seconds since the number appeared or began anew, and since it began to run.</summary>
    private float age, runningFor;

    /// <summary>The numbers between which it runs.</summary>
    private double from, to;

    private Phase phase;

    /// <summary>Whether the number runs up from 0 when it appears. Otherwise it only runs at later changes.</summary>
    private bool RunsUpFromZero => startsAfter >= 0;

    /// <summary>Lets the screen be filled again without a run, because the number now belongs to something else.</summary>
    public void BeginAnew()
    {
        Arrive();
        age = 0;
    }

    protected override void OnCreated() => text = Get<Text>()!;

    protected override void OnEnabled()
    {
        age = 0;
        last = text.Value;
        phase = RunsUpFromZero ? Phase.Waiting : Phase.AtRest;
    }

    protected override void OnDisabled() => Arrive();

    protected override void OnUpdate()
    {
        age += Clock.FrameTime;
        if (phase == Phase.Waiting)
        {
            WaitForStart();
        }
        else if (text.Value != last)
        {
            Begin(Read(last), Read(text.Value));
            last = text.Value;
        }

        if (phase == Phase.Running)
        {
            runningFor += Clock.FrameTime;
            Show(Math.Min(1, runningFor / RunTime));
        }
    }

    /// <summary>Shows 0 until it is time to run up to the text's number.</summary>
    private void WaitForStart()
    {
        last = text.Value;
        if (age < startsAfter)
        {
            text.Meanwhile = Digits().Replace(last, "0", count: 1);
        }
        else
        {
            Begin(0, Read(last));
        }
    }

    /// <summary>Begins to run from one number to another. A text without a number shows at once.</summary>
    private void Begin(double? before, double? after)
    {
        Arrive();
        bool isBeingFilled = !RunsUpFromZero && age <= FillingTime;
        if (isBeingFilled || before == after)
        {
            return;
        }

        if (before is { } start && after is { } end)
        {
            from = start;
            to = end;
            runningFor = 0;
            phase = Phase.Running;
            Tov_SoundManager.Play(SoundId.Count);
        }
    }

    /// <param name="part">The part of the time that has passed, up to 1.</param>
    private void Show(float part)
    {
        if (part >= 1)
        {
            Arrive();
            return;
        }

        // The number slows down as it arrives.
        float left = 1 - part;
        double number = to + ((from - to) * left * left);
        text.Meanwhile = Digits().Replace(text.Value, Format.Number((long)Math.Round(number)), count: 1);
        SetHop(MathF.Sin(part * MathF.PI) * HopHeight);
    }

    /// <summary>Ends the run, or the wait for it, and shows the number itself.</summary>
    private void Arrive()
    {
        if (phase != Phase.AtRest)
        {
            phase = Phase.AtRest;
            text.Meanwhile = null;
            SetHop(0);
        }
    }

    /// <summary>Makes the icon larger by this part, which looks like a hop.</summary>
    private void SetHop(float height)
    {
        icon?.LocalScale = new Vector2(1 + height);
    }

    [GeneratedRegex("[0-9][0-9,]*")]
    private static partial Regex Digits();

    /// <summary>The first number of a text, or null if it has none.</summary>
    private static double? Read(string value)
    {
        string digits = Digits().Match(value).Value;
        return double.TryParse(digits, NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out double number) ? number : null;
    }

    private enum Phase
    {
        /// <summary>The text shows its own number.</summary>
        AtRest,

        /// <summary>The text shows 0, because the first run has yet to begin.</summary>
        Waiting,

        /// <summary>The text shows a number on the way to its own.</summary>
        Running,
    }
}
