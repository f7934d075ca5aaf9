using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A piece of ground.</summary>
public sealed class Tov_Ground : Component
{
    /// <summary>Marks of the left and the right end.</summary>
    public Node[] point = [];

    /// <summary>Triggers at the left and the right end.</summary>
    public Tov_EventChecker[] checkers = [];

    public Node? wareRoot;

    [State]
    public int indexNumber;

    [State]
    public float initX;

    [State]
    public List<Node> wares = [];
}
