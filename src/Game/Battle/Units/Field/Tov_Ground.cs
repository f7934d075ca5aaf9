using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A piece of ground.</summary>
public sealed class Tov_Ground : Component
{
    /// <summary>Marks of the left and the right end.</summary>
    public Node[] point = [];

    /// <summary>Triggers at the left and the right end.</summary>
    public Tov_EventChecker[] checkers = [];

    /// <summary>Holds the points of the piece's wares, and the wares.</summary>
    public Node? wareRoot;

    [State]
    public int indexNumber;

    [State]
    public float initX;

    [State]
    public List<Node> wares = [];

    internal float LeftEnd => point[0].Position.X;

    internal float RightEnd => point[1].Position.X;

    internal Tov_EventChecker? Left => checkers.ElementAtOrDefault(0);

    internal Tov_EventChecker? Right => checkers.ElementAtOrDefault(1);

    internal float X
    {
        set => Node.Position = Node.Position with { X = value };
    }

    public void LoadWare()
    {
        foreach (Tov_MapWarePoint ware in wareRoot?.GetAllBelow<Tov_MapWarePoint>() ?? [])
        {
            if (Tov_MapObjectManager.Instance.Make(ware, wareRoot!) is { } made)
            {
                wares.Add(made);
            }
        }
    }

    public void ReloadWare()
    {
        foreach (Node ware in wares)
        {
            Tov_MapObjectManager.Instance.RemoveObject(ware);
        }

        wares.Clear();
        LoadWare();
    }

    /// <summary>Moves the piece back to its first place and forgets its wares, which the map has removed already.</summary>
    public void Reset()
    {
        Node.LocalPosition = Node.LocalPosition with { X = initX };
        wares.Clear();
    }

    protected override void OnCreated() => initX = Node.LocalPosition.X;
}
