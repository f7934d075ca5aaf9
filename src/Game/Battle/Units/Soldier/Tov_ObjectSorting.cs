using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Draws what stands lower on the field above what stands higher. The owner calls for each pass.</summary>
public sealed class Tov_ObjectSorting : DepthSorting
{
}

/// <summary>The same, by itself in every frame.</summary>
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

/// <summary>Takes its depth from outside. Each value adds to those before.</summary>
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
