using System.Numerics;

namespace Stagecraft;

/// <summary>Measures how well letters and signs stand out from what lies behind them: the ratio of the two lights, from 1 to 21.</summary>
/// <param name="stage">What is measured.</param>
/// <param name="colourAt">The colour at a point of the screen, drawn without what <see cref="IsMeasured"/>.</param>
public sealed class ContrastCheck(Stage stage, Func<Vector2, Colour> colourAt)
{
    private const float Least = 4.5f, LeastForLarge = 3;

    /// <summary>Letters from this size on, in units of the design, count as large.</summary>
    private const float LargeLetters = 18.5f;

    /// <summary>The points of a line that are looked at. A quarter of them may be worse than what counts, since a landscape has small dark and light spots.</summary>
    private const int Across = 12, Down = 3;

    /// <summary>What a group fades to less than this is out of use, and not meant to be read.</summary>
    private const float InUse = 0.5f;

    /// <summary>The folders of the signs: white shapes that a screen tints. All other pictures have an edge of their own.</summary>
    private static readonly string[] SignFolders = ["button/", "stat/"];

    private readonly List<Canvas> canvases = [.. stage.Screen.CanvasesFromTop()];

    /// <summary>Whether a graphic is letters or a sign.</summary>
    public static bool IsMeasured(Graphic graphic) =>
        graphic is Text || graphic is Picture { Sprite: { } sprite } && SignFolders.Any(folder => sprite.Name.StartsWith(folder, StringComparison.Ordinal));

    public List<string> Look()
    {
        var faults = new List<string>();
        foreach (Graphic graphic in canvases.SelectMany(static canvas => canvas.Node.GetAllBelow<Graphic>()))
        {
            if (graphic is { IsEnabled: true, Node.Place: { } place } && IsMeasured(graphic) && ScreenCheck.Visible(graphic.Node, stage) is { } seen && ScreenCheck.Alpha(graphic.Node) > InUse)
            {
                string? fault = graphic is Text text ? CheckText(text, place.Area, seen) : CheckSign((Picture)graphic, place.Area, seen);
                if (fault != null)
                {
                    faults.Add($"{graphic.Node.Path}: {fault}");
                }
            }
        }

        return faults;
    }

    private string? CheckText(Text text, Box area, Box seen)
    {
        TextStyle style = text.StyleInUse;
        Vector2 corner = StagePainter.Corner(text, area);
        foreach (TextRun run in text.Layout.Runs.Where(static run => !string.IsNullOrWhiteSpace(run.Text)))
        {
            // Letters stand on their baseline and are about as high as three quarters of their size.
            var low = new Vector2(corner.X + run.Baseline.X, corner.Y - run.Baseline.Y);
            var letters = new Box(low, new Vector2(run.Text.EnumerateRunes().Sum(style.Advance), 0.75f) * run.Size);
            float least = run.Size >= LargeLetters ? LeastForLarge : Least;

            // A rim sets letters off on any ground.
            Colour ink = run.Colour ?? text.InkInUse;
            if ((text.Material.Edge is not { } edge || Ratio(ink, edge) < least) && Contrast(text.Node, letters, ink, seen) is { } contrast && contrast < least)
            {
                return $"\"{run.Text}\" has a contrast of {contrast:0.0} to 1, below {least}";
            }
        }

        return null;
    }

    /// <summary>Of two equal signs on each other, the lower one is the rim that sets the other off.</summary>
    private string? CheckSign(Picture sign, Box area, Box seen)
    {
        Picture[] equal = [.. sign.Node.Parent!.Children.Select(static node => node.Get<Picture>()).OfType<Picture>().Where(other => other.Sprite == sign.Sprite)];
        if (equal.Length > 1 && equal[^1] != sign)
        {
            return null;
        }

        float? contrast = equal.Length > 1 ? Ratio(sign.Colour, equal[^2].Colour) : Contrast(sign.Node, Box.Around(area.Centre, area.Size * 0.7f), sign.Colour, seen);
        return contrast < LeastForLarge ? $"the sign {sign.Sprite} has a contrast of {contrast:0.0} to 1, below {LeastForLarge}" : null;
    }

    /// <summary>Of an ink to its ground; null for what lies outside the screen or below something else.</summary>
    private float? Contrast(Node node, Box area, Colour ink, Box seen)
    {
        if (!seen.Contains(ToScreen(node, area.Centre)) || IsCovered(node, ToScreen(node, area.Centre)))
        {
            return null;
        }

        float alpha = ink.A * ScreenCheck.Alpha(node);
        var ratios = new List<float>(Across * Down);
        for (int i = 0; i < Across * Down; i++)
        {
            var part = new Vector2(((i % Across) + 0.5f) / Across, ((i / Across) + 0.5f) / Down);
            Colour ground = colourAt(ToScreen(node, area.Min + (area.Size * part)));
            ratios.Add(Ratio(Colour.Lerp(ground, ink.WithAlpha(1), alpha), ground));
        }

        ratios.Sort();
        return ratios[ratios.Count / 4];
    }

    private Vector2 ToScreen(Node node, Vector2 point) =>
        node.GetAbove<Canvas>() is { Kind: CanvasKind.Camera } && stage.Screen.MainCamera is { } camera ? camera.WorldToScreen(node.ToWorld(point)) : node.ToWorld(point);

    /// <summary>Whether a ground that takes the pointer, such as the shade of a popup, was drawn over the node.</summary>
    private bool IsCovered(Node node, Vector2 point)
    {
        if (WidgetFinder.At(stage, point)?.Node is not { } top)
        {
            return false;
        }

        int canvas = canvases.IndexOf(node.GetAbove<Canvas>()!);
        int above = canvases.IndexOf(top.GetAbove<Canvas>()!);
        return above != canvas ? above < canvas : string.CompareOrdinal(Places(top), Places(node)) > 0;
    }

    /// <summary>The way from the root, as text that sorts in the order of drawing.</summary>
    private static string Places(Node node) => node.Parent is { } parent ? Places(parent) + (char)(1 + IndexIn(parent, node)) : "";

    private static int IndexIn(Node parent, Node node)
    {
        int index = 0;
        while (parent.Children[index] != node)
        {
            index++;
        }

        return index;
    }

    private static float Ratio(Colour a, Colour b)
    {
        (float light, float dark) = (Math.Max(Light(a), Light(b)), Math.Min(Light(a), Light(b)));
        return (light + 0.05f) / (dark + 0.05f);

        static float Light(Colour colour) => (0.2126f * Linear(colour.R)) + (0.7152f * Linear(colour.G)) + (0.0722f * Linear(colour.B));

        static float Linear(float part) => part <= 0.04045f ? part / 12.92f : MathF.Pow((part + 0.055f) / 1.055f, 2.4f);
    }
}
