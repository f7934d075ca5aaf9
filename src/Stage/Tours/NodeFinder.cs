using System.Numerics;

namespace Stagecraft;

/// <summary>Finds what a player would point at: by an object's name, its path, or in quotes a text that it shows.</summary>
public static class NodeFinder
{
    /// <summary>
    /// The active object that the target means, or null. If several fit, it is the first of them that can be pressed, in the order of
    /// <see cref="Matches"/>. If none can, it is the last.
    /// </summary>
    public static Node? Find(Stage stage, string target)
    {
        Node? found = null;
        foreach (Node node in Matches(stage, target))
        {
            found = node;
            if (ObstacleTo(stage, node) == null)
            {
                return node;
            }
        }

        return found;
    }

    /// <summary>The middle of an object on the screen.</summary>
    public static Vector2 PointOf(Node node)
    {
        if (node.Place is { } place)
        {
            return node.ToWorld(place.Area.Centre);
        }

        Vector2 point = node.GetBelow<SpriteView>()?.Bounds.Centre ?? node.Position;
        return node.Stage!.Screen.MainCamera?.WorldToScreen(point) ?? point;
    }

    /// <summary>What keeps a press from reaching the object, or null if it would reach it.</summary>
    public static string? ObstacleTo(Stage stage, Node node)
    {
        Vector2 point = PointOf(node);
        if (!new Box(Vector2.Zero, stage.Screen.Size).Contains(point))
        {
            return $"it lies outside the screen at {point.X:0}, {point.Y:0}";
        }

        Graphic? top = stage.Input.WidgetAt(point);
        if (node.Place == null)
        {
            // An object of the world lies behind all widgets.
            return top == null ? null : $"{top.Node.Path} covers it";
        }

        if (stage.Input.IsSettling(point))
        {
            return "something else lay there a moment ago";
        }

        Control? control = node.GetAbove<Control>();
        if (control is { IsUsable: false })
        {
            return $"{control.Node.Path} is disabled";
        }

        if (top == null)
        {
            return "nothing there takes a press";
        }

        // A text on a button counts as the button. A target that takes no press itself is reached through the panel on which it lies.
        Node owner = control is null or ScrollView ? node : control.Node;
        bool isPartOfIt = IsWithin(top.Node, owner);
        bool isPanelBelowIt = IsWithin(owner, top.Node) && top.Node.GetAbove<Control>() == control;
        return isPartOfIt || isPanelBelowIt ? null : $"{top.Node.Path} covers it";
    }

    /// <summary>The text that an object shows, without marks.</summary>
    public static string TextOf(Node node) =>
        string.Join(' ', node.GetAllBelow<Text>().Where(static text => text.IsEnabled).Select(Plain));

    private static string Plain(Text text) => string.Concat(MarkedText.Read(text.Value).Select(static span => span.Text));

    /// <summary>
    /// All active objects that fit. If the target is a text, the shortest one comes first. If it is a name or a path, what was made last does, such as a
    /// popup, whatever the order of the canvases. An object comes before those below it.
    /// </summary>
    private static IEnumerable<Node> Matches(Stage stage, string target)
    {
        if (target.StartsWith('"'))
        {
            string wanted = target.Trim('"');
            Node[] texts = [.. stage.Roots.Reverse()
                .SelectMany(static root => root.GetAllBelow<Text>())
                .Where(static text => text.IsEnabled && !IsFaded(text.Node))
                .Where(text => Plain(text).Contains(wanted, StringComparison.Ordinal))
                .OrderBy(static text => text.Value.Length)
                .Select(static text => text.Node)];
            return texts;
        }

        string[] path = target.Split('/');
        return stage.Roots.Reverse().SelectMany(root => Below(root)).Where(node => Fits(node, path));
    }

    /// <summary>The node and all active ones below it. Later siblings, which are drawn over the others, come first.</summary>
    private static IEnumerable<Node> Below(Node node)
    {
        if (!node.IsActive)
        {
            yield break;
        }

        yield return node;
        for (int i = node.Children.Count - 1; i >= 0; i--)
        {
            foreach (Node below in Below(node.Children[i]))
            {
                yield return below;
            }
        }
    }

    /// <summary>Whether an object fits a path, whose last name is the object's own. The others are those of some parents, in their order.</summary>
    private static bool Fits(Node node, string[] path)
    {
        if (node.Name != path[^1])
        {
            return false;
        }

        int left = path.Length - 2;
        for (Node? above = node.Parent; above != null && left >= 0; above = above.Parent)
        {
            if (above.Name == path[left])
            {
                left--;
            }
        }

        return left < 0;
    }

    /// <summary>Whether a group has faded the object so far that nobody sees it.</summary>
    private static bool IsFaded(Node node)
    {
        for (Node? above = node; above != null; above = above.Parent)
        {
            if (above.Get<FadeGroup>() is { Alpha: < FadeGroup.Faintest })
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Whether a node is another one or hangs somewhere below it.</summary>
    internal static bool IsWithin(Node node, Node outer)
    {
        for (Node? above = node; above != null; above = above.Parent)
        {
            if (above == outer)
            {
                return true;
            }
        }

        return false;
    }
}
