using System.Numerics;

namespace Stagecraft;

/// <summary>Measures how well letters and icons stand out from what lies behind them: the ratio of the two lights, from 1 to 21.</summary>
/// <param name="stage">What is measured.</param>
/// <param name="colourAt">The colour at a point of the screen, drawn without the letters and icons that are measured.</param>
public sealed class ContrastCheck(Stage stage, Func<Vector2, Colour> colourAt)
{
    /// <summary>The ratio that letters need, and the one for large letters and icons. Both are those of the guidelines for accessible web pages.</summary>
    private const float Least = 4.5f, LeastForLarge = 3;

    /// <summary>Letters from this size on, in units of the design, count as large.</summary>
    private const float LargeLetters = 18.5f;

    /// <summary>The points at which a line of letters is measured, across and down.</summary>
    private const int Across = 12, Down = 3;

    /// <summary>Widgets that a group fades to this or further are out of use, and not meant to be read.</summary>
    private const float InUse = 0.5f;

    /// <summary>The folders of the icons that are measured: white shapes that a screen tints. All other pictures have an edge of their own.</summary>
    private static readonly string[] IconFolders = ["button/", "stat/"];

    /// <summary>A ground hides what lies below it from this opacity on, as the shade behind a popup does.</summary>
    private const float Hiding = 0.2f;

    /// <summary>All graphics in the order of drawing.</summary>
    private readonly List<Graphic> graphics =
        [.. stage.Screen.CanvasesFromTop().Reverse().SelectMany(static canvas => canvas.Node.GetAllBelow<Graphic>())];

    /// <summary>The areas that hide what lies below them, each with its index among the graphics.</summary>
    private List<(int Order, Box Area)> grounds = [];

    /// <summary>Whether a graphic is letters or an icon.</summary>
    public static bool IsMeasured(Graphic graphic) => graphic switch
    {
        Text => true,
        Picture { Sprite: { } sprite } => IconFolders.Any(folder => sprite.Name.StartsWith(folder, StringComparison.Ordinal)),
        _ => false,
    };

    /// <summary>Lists the widgets that stand out too little, each with its path.</summary>
    public List<string> Look()
    {
        grounds = [.. graphics.Index().Where(static entry => IsGround(entry.Item))
            .Select(entry => (entry.Index, ScreenCheck.VisibleArea(entry.Item.Node, stage) ?? default))];
        var faults = new List<string>();
        foreach ((int order, Graphic graphic) in graphics.Index())
        {
            if (graphic is not { IsEnabled: true, Node.Place: { } place } || !IsMeasured(graphic))
            {
                continue;
            }

            if (ScreenCheck.Alpha(graphic.Node) <= InUse || ScreenCheck.VisibleArea(graphic.Node, stage) is not { } visible)
            {
                continue;
            }

            string? fault = graphic is Text text ? CheckText(order, text, place.Area, visible) : CheckIcon(order, (Picture)graphic, place.Area, visible);
            if (fault != null)
            {
                faults.Add($"{graphic.Node.Path}: {fault}");
            }
        }

        return faults;
    }

    private string? CheckText(int order, Text text, Box area, Box visible)
    {
        TextStyle style = text.StyleInUse;
        Vector2 corner = StagePainter.Corner(text, area);

        // A caret that blinks has no colour for half of the time.
        foreach (TextRun run in text.Layout.Runs.Where(static run => !string.IsNullOrWhiteSpace(run.Text) && run.Colour is not { A: 0 }))
        {
            // Letters stand on their baseline and are about as high as three quarters of their size.
            var low = new Vector2(corner.X + run.Baseline.X, corner.Y - run.Baseline.Y);
            var letters = new Box(low, new Vector2(run.Text.EnumerateRunes().Sum(style.Advance), 0.75f) * run.Size);
            float least = run.Size >= LargeLetters ? LeastForLarge : Least;

            // A rim sets letters off on any ground.
            Colour ink = run.Colour ?? text.InkInUse;
            bool hasRim = text.Material.Edge is { } edge && Ratio(ink, edge) >= least;
            if (!hasRim && Contrast(order, text.Node, letters, ink, visible) is { } contrast && contrast < least)
            {
                return $"\"{run.Text}\" has a contrast of {contrast:0.0} to 1, below {least}";
            }
        }

        return null;
    }

    /// <summary>
    /// What is wrong with an icon, or null. If its parent has two equal ones, they are taken to lie on each other: the lower one is the rim that sets the other
    /// off.
    /// </summary>
    private string? CheckIcon(int order, Picture icon, Box area, Box visible)
    {
        Picture[] equal = [.. icon.Node.Parent!.Children
            .Select(static node => node.Get<Picture>())
            .OfType<Picture>()
            .Where(other => other.Sprite == icon.Sprite)];
        if (equal.Length > 1 && equal[^1] != icon)
        {
            return null;
        }

        // The corners of an icon's rectangle are usually empty.
        var middle = Box.Around(area.Centre, area.Size * 0.7f);
        float? contrast = equal.Length > 1 ? Ratio(icon.Colour, equal[^2].Colour) : Contrast(order, icon.Node, middle, icon.Colour, visible);
        return contrast < LeastForLarge ? $"the icon {icon.Sprite} has a contrast of {contrast:0.0} to 1, below {LeastForLarge}" : null;
    }

    /// <summary>The contrast of an ink to its ground, or null if less than half of it shows.</summary>
    private float? Contrast(int order, Node node, Box area, Colour ink, Box visible)
    {
        float alpha = ink.A * ScreenCheck.Alpha(node);
        var ratios = new List<float>(Across * Down);
        for (int i = 0; i < Across * Down; i++)
        {
            var part = new Vector2(((i % Across) + 0.5f) / Across, ((i / Across) + 0.5f) / Down);
            Vector2 point = node.ToWorld(area.Min + (area.Size * part));
            if (visible.Contains(point) && !IsCovered(order, point))
            {
                Colour ground = colourAt(point);
                ratios.Add(Ratio(Colour.Lerp(ground, ink.WithAlpha(1), alpha), ground));
            }
        }

        // A quarter of the points may be worse than the ratio that counts, since a landscape has small dark and light spots.
        ratios.Sort();
        return ratios.Count < Across * Down / 2 ? null : ratios[ratios.Count / 4];
    }

    private bool IsCovered(int order, Vector2 point) => grounds.Exists(ground => ground.Order > order && ground.Area.Contains(point));

    /// <summary>
    /// Whether a graphic hides what lies below it. Plain areas, panels (whose corners don't stretch) and whatever keeps the pointer off do; other
    /// pictures may have gaps.
    /// </summary>
    internal static bool IsGround(Graphic graphic)
    {
        if (graphic is not Picture { IsEnabled: true, Node.Place: not null } picture)
        {
            return false;
        }

        bool isPlain = picture.Sprite == null || picture.Sprite.Name == "white";
        bool isPanel = picture.Sprite != null && picture.Sprite.Border != Vector4.Zero;
        return (isPlain || isPanel || picture.TakesPointer) && picture.Colour.A * ScreenCheck.Alpha(picture.Node) > Hiding;
    }

    /// <summary>The contrast of two colours, by the formula of the same guidelines.</summary>
    private static float Ratio(Colour a, Colour b)
    {
        (float light, float dark) = (Math.Max(Light(a), Light(b)), Math.Min(Light(a), Light(b)));
        return (light + 0.05f) / (dark + 0.05f);

        static float Light(Colour colour) => (0.2126f * Linear(colour.R)) + (0.7152f * Linear(colour.G)) + (0.0722f * Linear(colour.B));

        static float Linear(float part) => part <= 0.04045f ? part / 12.92f : MathF.Pow((part + 0.055f) / 1.055f, 2.4f);
    }
}
