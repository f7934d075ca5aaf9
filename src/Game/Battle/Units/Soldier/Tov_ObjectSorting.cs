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

/// <summary>Sorts an object once, for things that never move. Reserved: nothing uses it.</summary>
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

/// <summary>Lifts an object in the drawing order, as far as other code says.</summary>
public sealed class Tov_ObjectSorting_Val : Component
{
    private int heightID;

    /// <summary>How far the object was lifted last. Setting it again lifts the object once more, by the new value.</summary>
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
