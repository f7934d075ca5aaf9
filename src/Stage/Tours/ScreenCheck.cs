using System.Numerics;

namespace Stagecraft;

/// <summary>
/// Finds on a screen what a machine can see: texts that are too small, outside their boxes or over each other, controls that overlap, are too small or do
/// nothing, missing pictures.
/// </summary>
public static class ScreenCheck
{
    /// <summary>The smallest side of what a finger presses, in units of the design: a narrow window makes everything smaller.</summary>
    private const float SmallestPress = 44;

    /// <summary>Widgets that are fainter than this aren't meant to be read.</summary>
    private const float Readable = 0.5f;

    /// <summary>The empty room in a line above its letters, and that below them, as a part of their size.</summary>
    private const float EmptyLine = 0.22f;

    /// <summary>The screen units by which two controls may overlap, since they have soft edges.</summary>
    private const float MostOverlap = 6;

    /// <summary>A text of which a greater part than this is covered can't be read.</summary>
    private const float MostlyCovered = 0.7f;

    /// <summary>The screen units by which the letters of two texts may overlap.</summary>
    private const float MostSharedByLetters = 1;

    /// <summary>The faults, each with the path of what has it.</summary>
    public static List<string> Look(Stage stage)
    {
        var faults = new List<string>();
        foreach (Canvas canvas in stage.Screen.CanvasesFromTop())
        {
            CheckCanvas(canvas, faults, stage);
        }

        return faults;
    }

    private static void CheckCanvas(Canvas canvas, List<string> faults, Stage stage)
    {
        // In a narrow window everything is smaller than in the design, which is no fault of the screen.
        float scale = Math.Min(1, canvas.ScaleFactor);
        Node[] nodes = [.. canvas.Node.GetAllBelow<Component>().Select(static component => component.Node).Distinct()];
        var controls = new List<(Node Node, Box Area)>();
        foreach (Node node in nodes)
        {
            if (node.Place == null || Alpha(node) < FadeGroup.Faintest || VisibleArea(node, stage) is not { } area)
            {
                continue;
            }

            CheckText(node, scale, faults);

            // A picture without a sprite is a plain area, which nobody wants in full white.
            if (node.Get<Picture>() is { Sprite: null, IsEnabled: true, Colour: { A: > 0.9f, R: > 0.99f, G: > 0.99f, B: > 0.99f } })
            {
                faults.Add($"{node.Path}: its picture is missing");
            }

            if (node.Get<Control>() is { IsUsable: true } control and not ScrollView)
            {
                CheckSize(control, area, scale, faults);
                controls.Add((node, area));
                if (control is Button { Click.IsHeard: false })
                {
                    faults.Add($"{node.Path}: it lights up under the mouse, but pressing it does nothing");
                }
            }
        }

        CheckOverlaps(controls, faults, stage);
        CheckLetters(nodes, faults, stage);
    }

    /// <param name="node">It may have a text or not.</param>
    /// <param name="scale">Screen units in a unit of the design, at most 1.</param>
    /// <param name="faults">Gets what is wrong.</param>
    private static void CheckText(Node node, float scale, List<string> faults)
    {
        if (node.Get<Text>() is not { IsEnabled: true } text)
        {
            return;
        }

        if (text.Overflows)
        {
            Vector2 room = node.Place!.ActualSize;
            faults.Add($"{node.Path}: \"{text.Value}\" is {text.TextSize.X:0} by {text.TextSize.Y:0} and doesn't fit {room.X:0} by {room.Y:0}");
        }

        if (Alpha(node) < Readable)
        {
            // A popup that is still fading in hasn't grown to its size yet, so its letters aren't measured.
            return;
        }

        // A widget that was made smaller has smaller letters too.
        float unit = Vector2.Distance(node.ToWorld(Vector2.Zero), node.ToWorld(Vector2.UnitY)) / scale;
        float size = text.Layout.Runs
            .Where(static run => !string.IsNullOrWhiteSpace(run.Text))
            .Select(run => run.Size * unit)
            .DefaultIfEmpty(Text.LeastSize)
            .Min();
        const float Rounding = 0.1f;
        if (size < Text.LeastSize - Rounding)
        {
            faults.Add($"{node.Path}: the letters of \"{text.Value}\" are {size:0.0} high, below {Text.LeastSize}");
        }
    }

    /// <param name="control">It can be pressed.</param>
    /// <param name="visible">The part of it that shows, in screen units.</param>
    /// <param name="scale">Screen units in a unit of the design, at most 1.</param>
    /// <param name="faults">Gets what is wrong.</param>
    private static void CheckSize(Control control, Box visible, float scale, List<string> faults)
    {
        // Scrollbars are thin, since fingers move the list itself. A control that a list or the screen cuts off may be large enough as a whole.
        if (control is Scrollbar || IsCut(control.Node, visible))
        {
            return;
        }

        const float Rounding = 0.5f;
        Vector2 size = PressArea(control, visible).Size / scale;
        if (Math.Min(size.X, size.Y) < SmallestPress - Rounding)
        {
            faults.Add($"{control.Node.Path}: its press area is {size.X:0} by {size.Y:0}, below {SmallestPress}");
        }
    }

    /// <summary>The area on which a control can be pressed: that of everything that belongs to it.</summary>
    private static Box PressArea(Control control, Box visible)
    {
        Box area = visible;
        foreach (Graphic graphic in control.Node.GetAllBelow<Graphic>())
        {
            if (graphic is { TakesPointer: true, IsEnabled: true } && graphic.Node.Place != null && graphic.Node.GetAbove<Control>() == control)
            {
                area = area.Join(Around(graphic.Node));
            }
        }

        return area;
    }

    private static void CheckOverlaps(List<(Node Node, Box Area)> controls, List<string> faults, Stage stage)
    {
        for (int i = 0; i < controls.Count; i++)
        {
            for (int j = i + 1; j < controls.Count; j++)
            {
                (Node a, Box first) = controls[i];
                (Node b, Box second) = controls[j];
                Vector2 shared = Vector2.Min(first.Max, second.Max) - Vector2.Max(first.Min, second.Min);
                if (shared.X <= MostOverlap || shared.Y <= MostOverlap || NodeFinder.IsWithin(a, b) || NodeFinder.IsWithin(b, a))
                {
                    continue;
                }

                // What is covered by something else anyway can't be pressed by mistake.
                if (IsOnTop(a, stage) && IsOnTop(b, stage))
                {
                    faults.Add($"{a.Path} and {b.Path} overlap by {shared.X:0} by {shared.Y:0}");
                }
            }
        }
    }

    /// <summary>Finds letters that lie over other letters.</summary>
    /// <param name="nodes">All of a canvas, in the order of drawing.</param>
    /// <param name="faults">Gets what is wrong.</param>
    /// <param name="stage">The stage of the nodes.</param>
    private static void CheckLetters(Node[] nodes, List<string> faults, Stage stage)
    {
        var below = new List<(Text Text, Box Area)>();
        foreach (Node node in nodes)
        {
            if (node.Place == null || VisibleArea(node, stage) is not { } area)
            {
                continue;
            }

            if (node.Get<Graphic>() is { } graphic && ContrastCheck.IsGround(graphic))
            {
                // What it covers can't be seen any more. An icon may cover only the middle of a word.
                below.RemoveAll(text => AreaOf(Cut(text.Area, area)) > MostlyCovered * AreaOf(text.Area));
            }

            if (node.Get<Text>() is not { IsEnabled: true, Value.Length: > 0 } text || Alpha(node) < Readable)
            {
                continue;
            }

            Box letters = Cut(LettersOf(text), area);
            foreach ((Text other, Box place) in below)
            {
                Vector2 shared = Cut(letters, place).Size;
                if (shared.X > MostSharedByLetters && shared.Y > MostSharedByLetters)
                {
                    faults.Add($"{node.Path}: \"{text.Value}\" lies over \"{other.Value}\"");
                }
            }

            below.Add((text, letters));
        }
    }

    /// <summary>The area of the letters themselves, in screen units, without the room that lines have above and below them.</summary>
    private static Box LettersOf(Text text)
    {
        Vector2 corner = StagePainter.Corner(text, text.Node.Place!.Area);
        float room = text.Layout.Runs.Select(static run => run.Size).DefaultIfEmpty().Min() * EmptyLine;
        return Box.Between(
            text.Node.ToWorld(corner - new Vector2(0, room)),
            text.Node.ToWorld(corner + new Vector2(text.Layout.Size.X, room - text.Layout.Size.Y)));
    }

    /// <summary>The part of a widget that shows, in screen units, or null when nothing does.</summary>
    internal static Box? VisibleArea(Node node, Stage stage)
    {
        Box area = Around(node);
        for (Node? above = node.Parent; above != null; above = above.Parent)
        {
            if (above.Get<ScrollView>() != null)
            {
                area = Cut(area, Around(above));
            }
        }

        area = Cut(area, new Box(Vector2.Zero, stage.Screen.Size));
        return area.Size.X > 1 && area.Size.Y > 1 ? area : null;
    }

    private static Box Around(Node node)
    {
        Box area = node.Place!.Area;
        return Box.Between(node.ToWorld(area.Min), node.ToWorld(area.Max));
    }

    private static float AreaOf(Box box) => box.Size.X * box.Size.Y;

    private static Box Cut(Box a, Box b)
    {
        Vector2 min = Vector2.Max(a.Min, b.Min);
        return new Box(min, Vector2.Max(Vector2.Min(a.Max, b.Max) - min, Vector2.Zero));
    }

    /// <summary>Whether only a part of the widget shows, because a list or the screen cuts it off.</summary>
    private static bool IsCut(Node node, Box visible) => Vector2.Distance(Around(node).Size, visible.Size) > 1;

    private static bool IsOnTop(Node node, Stage stage) => NodeFinder.ObstacleTo(stage, node) == null;

    /// <summary>How strongly a node shows after all groups have faded it, from 0 to 1.</summary>
    internal static float Alpha(Node node)
    {
        float alpha = 1;
        for (Node? at = node; at != null; at = at.Parent)
        {
            alpha *= at.Get<FadeGroup>()?.Alpha ?? 1;
        }

        return alpha;
    }
}
