using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Draws an object above those that stand further back on the field. Its owner calls <see cref="DepthSorting.Sort"/> whenever the object has moved.
/// </summary>
public sealed class Tov_ObjectSorting : DepthSorting
{
}

/// <summary>Draws an object above those that stand further back, and sorts itself in every frame.</summary>
public sealed class Tov_ObjectSortingUpdate : DepthSorting
{
    protected override void OnLateUpdate() => Sort();
}

/// <summary>Sorts an object once, for things that never move. Nothing uses it at present.</summary>
public sealed class Tov_ObjectSorting_Static : Component
{
    /// <summary>The drawing order that the object has got.</summary>
    [State]
    public int heightID;

    public int Height => heightID;

    protected override void OnStarted()
    {
        heightID = DepthSorting.OrderAt(Node.Position.Y);
        DepthSorting.Lift(Node, heightID);
    }
}

/// <summary>Gets its drawing order from other code. Each value that is set lifts the object further.</summary>
public sealed class Tov_ObjectSorting_Val : Component
{
    private int heightID;

    /// <summary>The drawing order.</summary>
    public int Height
    {
        get => heightID;
        set
        {
            heightID = value;
            DepthSorting.Lift(Node, value);
        }
    }
}
