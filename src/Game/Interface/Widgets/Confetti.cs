using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Scraps of paper that keep falling through the object's rectangle, from the moment it is shown. Its first child is their model.</summary>
public sealed class Confetti : Component
{
    /// <summary>
    /// How much place and speed change from one scrap to the next, as parts of the whole range. This spreads the scraps evenly without using up the stage's
    /// random numbers.
    /// </summary>
    private const float AcrossStep = 0.618f, SpeedStep = 0.414f;

    /// <summary>The seconds in which the quickest and the slowest scrap fall through the rectangle.</summary>
    private const float QuickestFall = 2.2f, SlowestFall = 4.5f;

    /// <summary>How much later than the first scrap the last one begins, as a part of its fall.</summary>
    private const float LastStart = 0.5f;

    /// <summary>The distance by which a scrap sways to each side, in units of the screen, and the radians of that movement in a second.</summary>
    private const float SwayWidth = 24, SwaySpeed = 2;

    /// <summary>How far above the rectangle scraps appear, and below it disappear, as a part of its height.</summary>
    private const float Overhang = 0.02f;

    /// <summary>The degrees by which a scrap turns in a second, and the radians by which it flips.</summary>
    private const float Turning = 140, Flipping = 7;

    public int count = 40;
    public Colour[] colours = [];

    private Node[] scraps = [];
    private float time;

    protected override void OnEnabled() => time = 0;

    protected override void OnStarted() => scraps = [.. Enumerable.Range(0, count).Select(MakeScrap)];

    protected override void OnLateUpdate()
    {
        time += Stage.Clock.Delta;
        Vector2 area = Node.Place!.ActualSize;
        for (int i = 0; i < scraps.Length; i++)
        {
            float fallTime = float.Lerp(QuickestFall, SlowestFall, i * SpeedStep % 1);

            // How often the scrap has fallen through. It is negative until the scrap begins, which holds it above the rectangle.
            float delay = LastStart * i / count;
            float falls = (time / fallTime) - delay;

            // Both are parts of the rectangle, counted from its middle.
            const float Top = 0.5f + Overhang, WholeFall = 1 + (2 * Overhang);
            float across = (i * AcrossStep % 1) - 0.5f;
            float height = Top - (WholeFall * (falls % 1));

            float sway = SwayWidth * MathF.Sin((SwaySpeed * time) + i);
            scraps[i].LocalPosition = new Vector2((across * area.X) + sway, height * area.Y);
            Flourish.Tumble(scraps[i], i, time * Turning, time * Flipping);
        }
    }

    private Node MakeScrap(int index)
    {
        Node scrap = Stage.Copy(Node.Children[0], Node, before: static copy => copy.SetActive(true));
        scrap.Get<Picture>()!.Colour = colours[index % colours.Length];
        return scrap;
    }
}
