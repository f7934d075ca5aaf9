using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Draws what stands lower on the field above what stands higher. The owner calls for each pass.</summary>
public sealed class Tov_ObjectSorting : Component
{
    [State]
    public int heightID;

    /// <summary>The sprites with their orders within the object.</summary>
    [State]
    public Dictionary<SpriteView, int> spriteMeshDict = [];

    /// <summary>Keeps its place whatever the height.</summary>
    [State]
    public bool setOrder;

    public int Height => heightID;

    public void Sort()
    {
    }

    /// <summary>Lifts the object above others and holds it there; 0 lets go.</summary>
    public void SetOrders(int order)
    {
    }

    public void SetSortingLayer(string layer)
    {
    }
}
