using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Gives the sprites of an object their place among those of all others.</summary>
public abstract class DepthSorting : Component
{
    /// <summary>The steps of drawing order that belong to one world unit: an object that stands so much nearer is drawn so much later.</summary>
    public const int OneUnit = 1000;

    /// <summary>The drawing order of the object, which follows from its height on the field.</summary>
    [State]
    public int heightID;

    /// <summary>The sprites with their orders within the object.</summary>
    [State]
    public Dictionary<SpriteView, int> spriteMeshDict = [];

    /// <summary>Whether the object keeps its drawing order, wherever it stands.</summary>
    [State]
    public bool setOrder;

    /// <summary>How far <see cref="SetOrders"/> has lifted the sprites.</summary>
    private int lift;

    /// <summary>The same number under the name that it has in all kinds of sorting. Reserved: nothing uses it.</summary>
    public int Height
    {
        get => heightID;
        set => heightID = value;
    }

    /// <summary>The drawing order of an object at a height of the field. What stands lower is drawn later.</summary>
    public static int OrderAt(float y) => -(int)Math.Round(y * (double)OneUnit, MidpointRounding.ToEven);

    /// <summary>Adds to the order of every sprite of an object.</summary>
    public static void Lift(Node node, int order)
    {
        foreach (SpriteView sprite in node.GetAllBelow<SpriteView>(inactiveToo: true))
        {
            sprite.Order += order;
        }
    }

    /// <summary>Gives the sprites the drawing order that belongs to the object's present place.</summary>
    public void Sort()
    {
        if (setOrder)
        {
            return;
        }

        heightID = OrderAt(Node.Position.Y);
        foreach ((SpriteView sprite, int order) in spriteMeshDict)
        {
            if (sprite.Exists())
            {
                sprite.Order = heightID + order;
            }
            else
            {
                Log.Warn($"***spriteMesh is null*** {Node.Parent?.Name}");

                // The loop may go on, since a dictionary may lose entries while it is being read.
                spriteMeshDict.Remove(sprite);
            }
        }
    }

    /// <summary>Lifts the object above others, or lowers it, and keeps it there. With 0 it sorts itself again.</summary>
    public void SetOrders(int order)
    {
        setOrder = order != 0;
        foreach (SpriteView sprite in spriteMeshDict.Keys)
        {
            sprite.Order += order - lift;
        }

        lift = order;
    }

    /// <summary>Takes over the sprites of an object that another sorting has kept in order so far.</summary>
    public void TakeOver(Node part, DepthSorting? from)
    {
        foreach (SpriteView sprite in part.GetAllBelow<SpriteView>(inactiveToo: true))
        {
            if (from != null && from.spriteMeshDict.Remove(sprite, out int order))
            {
                spriteMeshDict[sprite] = order;
            }
        }
    }

    /// <summary>Draws the object from now on as if it stood nearer, by as many steps of the drawing order.</summary>
    public void BringNearer(int steps)
    {
        foreach (SpriteView sprite in spriteMeshDict.Keys.ToArray())
        {
            spriteMeshDict[sprite] += steps;
        }
    }

    /// <summary>Moves all sprites to a layer of the drawing order, by its name.</summary>
    public void SetSortingLayer(string layer)
    {
        foreach (SpriteView sprite in spriteMeshDict.Keys)
        {
            sprite.Layer = Enum.Parse<SortingLayer>(layer);
        }
    }

    protected override void OnCreated()
    {
        foreach (SpriteView sprite in Node.GetAllBelow<SpriteView>(inactiveToo: true))
        {
            spriteMeshDict[sprite] = sprite.Order;
        }
    }
}
