using System.Numerics;

namespace Stagecraft;

/// <summary>Controls that have just come to stand for something else, like a row of a list that has moved up. A press may still mean what was there.</summary>
internal sealed class RenewedControls(Stage stage)
{
    /// <summary>The frames that a hand needs to stop after a control has changed: 0.3 s.</summary>
    private const int FramesToStop = (int)(0.3f * Clock.FramesPerSecond);

    /// <summary>The nodes whose controls have changed, on the node itself and below it.</summary>
    private readonly HashSet<Node> nodes = [];

    /// <summary>The frame in which the last of them was added, or null before the first one.</summary>
    private long? renewedAt;

    /// <summary>Whether the last of them was added so lately that a hand may not have stopped yet.</summary>
    private bool IsFresh => renewedAt is { } last && stage.Clock.Frame - last < FramesToStop;

    public void Add(Node node)
    {
        if (!IsFresh)
        {
            nodes.Clear();
        }

        nodes.Add(node);
        renewedAt = stage.Clock.Frame;
    }

    /// <summary>Whether the control at a point of the screen is one of them.</summary>
    public bool HasOneAt(Vector2 point)
    {
        if (!IsFresh)
        {
            return false;
        }

        Node? node = WidgetFinder.ControlAt(stage, point)?.Node;
        while (node != null && !nodes.Contains(node))
        {
            node = node.Parent;
        }

        return node != null;
    }
}
