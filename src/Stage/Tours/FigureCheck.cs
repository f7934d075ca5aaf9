using System.Numerics;

namespace Stagecraft;

/// <summary>Finds figures, such as heroes on their pages, that stand on a screen but aren't painted.</summary>
public static class FigureCheck
{
    /// <summary>Lists the figures of which nothing was painted, each with its path.</summary>
    /// <param name="stage">Has the screens.</param>
    /// <param name="painted">The sprites that were painted.</param>
    public static List<string> Look(Stage stage, IReadOnlySet<SpriteView> painted) =>
    [
        .. stage.Screen.CanvasesFromTop()
            .SelectMany(static canvas => canvas.Node.GetAllBelow<SpriteView>())
            .Where(sprite => IsMeantToShow(sprite, stage))
            .GroupBy(static sprite => FigureOf(sprite.Node))
            .Where(figure => !figure.Any(painted.Contains))
            .Select(static figure => $"{figure.Key.Path}: this figure isn't painted"),
    ];

    private static bool IsMeantToShow(SpriteView sprite, Stage stage)
    {
        if (sprite is not { IsEnabled: true, Sprite: not null, Colour.A: > 0 } || ScreenCheck.Alpha(sprite.Node) <= 0)
        {
            return false;
        }

        // Figures stand on widgets of any size, so only the sprite's own place tells whether it can be seen.
        Vector2 place = sprite.Node.ToWorld(Vector2.Zero);
        bool isInList = sprite.Node.GetAbove<ScrollView>() is not { } list || list.Node.Place!.Area.Contains(list.Node.ToLocal(place));
        return isInList && new Box(Vector2.Zero, stage.Screen.Size).Contains(place);
    }

    /// <summary>The whole figure to which a node belongs: the highest node that has no place among the widgets.</summary>
    private static Node FigureOf(Node node)
    {
        while (node.Parent is { Place: null } above)
        {
            node = above;
        }

        return node;
    }
}
