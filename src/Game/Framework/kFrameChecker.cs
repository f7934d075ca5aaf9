using System.Globalization;
using System.Numerics;
using Stagecraft;

/// <summary>
/// Shows the milliseconds of a frame, the frames in a second, and the lowest such rate, which is searched anew every 15 seconds. It switches off vertical
/// synchronisation, so that the game draws up to 60 times a second on any screen. Reserved: no scene carries it.
/// </summary>
public sealed class kFrameChecker : Component
{
    /// <summary>The seconds after which the search for the worst rate begins anew.</summary>
    private const float WorstStands = 15;

    /// <summary>A rate that the screen never reaches. The search for the lowest rate begins with it.</summary>
    private const float Best = 100;

    /// <summary>How much a frame counts in the mean of the last ones.</summary>
    private const float Weight = 0.1f;

    /// <summary>The height of the text, as a part of the screen's.</summary>
    private const float LineHeight = 0.04f;

    /// <summary>The drawing order of the text, which is that of the topmost screens.</summary>
    private const int OnTop = 1000;

    private double last;

    /// <summary>The seconds that a frame takes, as a mean of the last ones.</summary>
    private float deltaTime;

    private float worst = Best;
    private Text label = null!;

    protected override void OnCreated()
    {
        Stage.Device.VerticalSync = false;
        Stage.Device.FrameRate = 60;
        Node canvas = Stage.Create("FrameChecker", Node);
        canvas.UsePlace();
        canvas.Add<Canvas>().Order = OnTop;
        Node line = canvas.AddChild("Line");
        Place place = line.UsePlace();
        place.AnchorMin = new Vector2(0, 1);
        place.AnchorMax = Vector2.One;
        place.Pivot = new Vector2(0.5f, 1);
        place.Size = new Vector2(0, (int)(Stage.Screen.Height * LineHeight));
        label = line.Add<Text>();
        label.FontSize = place.Size.Y;
        label.Colour = new Colour(0, 1, 1);
        label.TakesPointer = false;
        last = Stage.Clock.RealTime;
        StartRoutine(ResetWorst());
    }

    protected override void OnUpdate()
    {
        double now = Stage.Clock.RealTime;
        deltaTime += ((float)(now - last) - deltaTime) * Weight;
        last = now;
        float rate = 1 / Math.Max(deltaTime, 1e-6f);
        worst = Math.Min(worst, rate);
        label.Value = string.Create(CultureInfo.InvariantCulture, $"{deltaTime * 1000:0.0}ms ({rate:0.0}) //worst : {worst:0.0}");
    }

    private IEnumerator<Wait> ResetWorst()
    {
        while (true)
        {
            worst = Best;
            yield return Wait.Seconds(WorstStands);
        }
    }
}
