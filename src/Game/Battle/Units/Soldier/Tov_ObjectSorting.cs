using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Draws what stands lower on the field above what stands higher. Its owner calls <see cref="DepthSorting.Sort"/> whenever it has moved.</summary>
public sealed class Tov_ObjectSorting : DepthSorting
{
}

/// <summary>Draws what stands lower above what stands higher, and sorts itself in every frame.</summary>
public sealed class Tov_ObjectSortingUpdate : DepthSorting
{
    protected override void OnLateUpdate() => Sort();
}

/// <summary>Sorts once, for what never moves.</summary>
public sealed class Tov_ObjectSorting_Static : Component
{
    [State]
    public int heightID;

    public int Height => heightID;

    protected override void OnStarted()
    {
        heightID = DepthSorting.OrderAt(Node.Position.Y);
        DepthSorting.Lift(Node, heightID);
    }
}

/// <summary>Gets its depth from others. Each value that is set lifts the object further.</summary>
public sealed class Tov_ObjectSorting_Val : Component
{
    private int heightID;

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
