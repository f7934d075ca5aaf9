using System.Numerics;

namespace Stagecraft;

/// <summary>Finds the widget on top at a point: the last drawn one that takes the pointer.</summary>
internal static class WidgetFinder
{
    public static Graphic? At(Stage stage, Vector2 point)
    {
        foreach (Canvas canvas in stage.Screen.CanvasesFromTop())
        {
            Vector2 place = canvas.Kind == CanvasKind.Camera && stage.Screen.MainCamera is { } camera ? camera.ScreenToWorld(point) : point;
            if (Find(canvas.Node, place) is { } found)
            {
                return found;
            }
        }

        return null;
    }

    /// <summary>Whether a screen-unit point lies on a widget's rectangle.</summary>
    public static bool Covers(Node node, Vector2 point) =>
        node.Place is { } place && place.Area.Contains(node.ToLocal(point));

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
