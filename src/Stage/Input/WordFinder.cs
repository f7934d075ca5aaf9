using System.Numerics;

namespace Stagecraft;

/// <summary>Finds the words that lie over the screen, for whatever shouldn't cover them.</summary>
internal static class WordFinder
{
    /// <summary>
    /// Whether words show at a point, also in the gap between two letters. Whatever takes the pointer counts as hiding those below it, even a
    /// <see cref="ClearArea"/>.
    /// </summary>
    /// <param name="stage">What the player sees.</param>
    /// <param name="point">In screen units.</param>
    /// <param name="except">Its own words don't count.</param>
    public static bool HasWordsAt(Stage stage, Vector2 point, Node except)
    {
        return stage.Screen.CanvasesFromTop()
            .Select(canvas => Top(canvas.Node))
            .FirstOrDefault(static top => top != null) is Text;

        Graphic? Top(Node node)
        {
            bool isCut = node.Get<ScrollView>() != null && !WidgetFinder.Covers(node, point);
            if (node == except || !node.IsActive || node.Place == null || isCut || node.Get<FadeGroup>() is { Alpha: < FadeGroup.Faintest })
            {
                return null;
            }

            for (int i = node.Children.Count - 1; i >= 0; i--)
            {
                if (Top(node.Children[i]) is { } found)
                {
                    return found;
                }
            }

            return node.Get<Graphic>() is { IsEnabled: true } graphic && Covers(graphic) ? graphic : null;
        }

        bool Covers(Graphic graphic)
        {
            if (graphic is not Text text)
            {
                return graphic.TakesPointer && WidgetFinder.Covers(graphic.Node, point);
            }

            Vector2 upperLeft = StagePainter.Corner(text, text.Node.Place!.Area);
            Vector2 size = text.TextSize;
            return text.Value.Length > 0 && new Box(upperLeft with { Y = upperLeft.Y - size.Y }, size).Contains(text.Node.ToLocal(point));
        }
    }
}
