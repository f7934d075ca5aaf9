using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A piece of a ground that goes with the army. Reserved: no map has one, since the ground of the game's maps stands still.</summary>
public sealed class Tov_Ground : Component
{
    /// <summary>The marks at the left and the right end. The left one lies at the piece's own place.</summary>
    public Node[] point = [];

    /// <summary>The triggers at the left and the right end.</summary>
    public Tov_EventChecker[] checkers = [];

    /// <summary>The parent of the piece's wares, and of the points at which they are made.</summary>
    public Node? wareRoot;

    /// <summary>The place of the piece among those of the ground. Reserved: nothing reads it.</summary>
    [State]
    public int indexNumber;

    /// <summary>The x of the piece at the beginning.</summary>
    [State]
    public float initX;

    /// <summary>The wares that the piece has made.</summary>
    [State]
    public List<Node> wares = [];

    internal float LeftEnd => point[0].Position.X;

    internal float RightEnd => point[1].Position.X;

    internal Tov_EventChecker? Left => checkers.ElementAtOrDefault(0);

    internal Tov_EventChecker? Right => checkers.ElementAtOrDefault(1);

    /// <summary>Makes a ware at each of the piece's points.</summary>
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

    /// <summary>Replaces the piece's wares, when the piece has moved to the front.</summary>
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
