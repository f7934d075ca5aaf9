using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The boxes on the title's stage. A touch breaks one and a coin drops; soon a new box stands there.</summary>
public sealed class Tov_Title_ItemManager : Component
{
    private const int FirstBox = 101;
    private const float BoxHealth = 10;

    /// <summary>Game seconds from the end of a box's break until a new box stands there.</summary>
    private const float ReturnDelay = 2;

    /// <summary>The templates of the boxes. The first one has the number <see cref="FirstBox"/>.</summary>
    public Node[] boxes = [];

    /// <summary>The boxes on the stage. At first they are placeholders, each named by the number of its box.</summary>
    public List<Node> mapObject = [];

    public Tov_ItemInfo goldItem = new();

    /// <summary>The widget to which coins fly.</summary>
    public Node target;

    /// <summary>The coins on the stage.</summary>
    [State]
    public List<Node> itemList = [];

    /// <summary>Whether the pointer is on a box, whole or broken, or on a coin, and nothing such as the closed curtain hides it.</summary>
    public bool IsUnderPointer =>
        !Stage.Input.IsOnWidget && mapObject.Concat(itemList).Any(thing => thing.Get<Collider>()?.Bounds.Contains(Stage.Input.PointerInWorld) == true);

    public void ItemDrop(Node box)
    {
        Node coin = Stage.Copy(goldItem.itemObject!);
        coin.Name = goldItem.objectName;
        coin.Position = box.Position;
        Tov_ItemObject drop = coin.Get<Tov_ItemObject>()!;
        drop.target = target;
        drop.info = goldItem;

        // This coin belongs to no battle. It tells the title when it has arrived.
        drop.manager = false;
        drop.actionItemGet = ItemGet;
        drop.SetItem();
        itemList.Add(coin);
    }

    /// <summary>Runs when the pieces of a broken box have faded.</summary>
    public void BoxBreak(Node box)
    {
        mapObject.Remove(box);
        After(ReturnDelay, () => mapObject.Add(Replace(box)));
    }

    public void ItemGet(Node coin)
    {
        itemList.Remove(coin);
        coin.Destroy();
    }

    protected override void OnStarted() => mapObject = mapObject.ConvertAll(Replace);

    protected override void OnUpdate()
    {
        if (Stage.Input.IsHeld && !Stage.Input.IsOnWidget)
        {
            // No touch changes the list that is gone through: a box leaves its list some time after it has broken, and a coin when it has arrived.
            mapObject.ForEach(static box => box.Get<Tov_Ware>()!.TouchObjectCheck());
            itemList.ForEach(static coin => coin.Get<Tov_ItemObject>()!.TouchObjectCheck());
        }
    }

    /// <summary>Puts a whole box in the place of a placeholder or a broken box, whose name is the box's number.</summary>
    private Node Replace(Node old)
    {
        int number = int.Parse(old.Name, CultureInfo.InvariantCulture);
        Node box = Stage.Copy(boxes[number - FirstBox], old.Parent);
        box.Name = old.Name;
        box.Position = old.Position;
        box.LocalScale = old.LocalScale;
        Tov_Ware ware = box.Get<Tov_Ware>()!;
        ware.actionItemDrop = ItemDrop;
        ware.actionBreak = BoxBreak;
        ware.health = BoxHealth;

        // Only the player breaks these boxes. Units leave them alone.
        ware.breakable = false;
        old.Destroy();
        return box;
    }
}
