using System.Numerics;

namespace Stagecraft;

/// <summary>Finds the widget on top at a point: the last drawn one that takes the pointer.</summary>
internal static class WidgetFinder
{
    public static Graphic? At(Stage stage, Vector2 point)
    {
        foreach (Canvas canvas in stage.Screen.CanvasesFromTop())
        {
            if (Find(canvas.Node, point) is { } found)
            {
                return found;
            }
        }

        return null;
    }

    /// <summary>The control that a click at the point would press. Grounds that fill most of the screen don't count.</summary>
    public static Control? PressableAt(Stage stage, Vector2 point)
    {
        if (ControlAt(stage, point) is not { IsUsable: true, Node.Place: { } place } control)
        {
            return null;
        }

        bool isGround = place.ActualSize.X * place.ActualSize.Y >= stage.Screen.Width * stage.Screen.Height / 2;
        return isGround ? null : control;
    }

    /// <summary>The button that a key presses: one that listens to it, and that the player could click now.</summary>
    /// <param name="stage">Where it stands.</param>
    /// <param name="listens">Says whether the key is one of a button's.</param>
    /// <param name="harmless">Leaves out the buttons that do harm.</param>
    public static Button? ButtonFor(Stage stage, Func<ButtonKeys, bool> listens, bool harmless = false) => stage.Screen.CanvasesFromTop()
        .SelectMany(static canvas => canvas.Node.GetAllBelow<Button>())
        .Where(button => button.IsUsable && listens(button.Keys) && !(harmless && button.Harms))
        .FirstOrDefault(button => ControlAt(stage, NodeFinder.PointOf(button.Node)) == button);

    /// <summary>Whether a point of the screen lies on a widget's rectangle. A widget that is squeezed to nothing has no points.</summary>
    public static bool Covers(Node node, Vector2 point) =>
        node.Place is { } place && node.World.GetDeterminant() != 0 && place.Area.Contains(node.ToLocal(point));

    /// <summary>The control that takes a press at a point, usable or not. Lists that scroll don't count.</summary>
    public static Control? ControlAt(Stage stage, Vector2 point) =>
        At(stage, point) is { } top ? ControlAbove(top.Node, static control => control is not ScrollView) : null;

    /// <summary>The nearest control that fits, on the node itself or above it.</summary>
    public static Control? ControlAbove(Node node, Func<Control, bool> fits)
    {
        for (Node? at = node; at != null; at = at.Parent)
        {
            foreach (Component component in at.Components)
            {
                if (component is Control { IsEnabled: true } control && fits(control))
                {
                    return control;
                }
            }
        }

        return null;
    }

    private static Graphic? Find(Node node, Vector2 point)
    {
        if (!node.IsActive || node.Place == null || node.Get<FadeGroup>() is { TakesPointer: false })
        {
            return null;
        }

        // A scroll view shows, and takes, nothing outside itself.
        if (node.Get<ScrollView>() != null && !Covers(node, point))
        {
            return null;
        }

        for (int i = node.Children.Count - 1; i >= 0; i--)
        {
            if (Find(node.Children[i], point) is { } found)
            {
                return found;
            }
        }

        return node.Get<Graphic>() is { TakesPointer: true, IsEnabled: true } graphic && Covers(node, point) ? graphic : null;
    }
}
