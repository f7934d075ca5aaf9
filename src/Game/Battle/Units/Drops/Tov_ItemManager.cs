using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Makes the drops of a battle and counts what is gathered.</summary>
public sealed class Tov_ItemManager : kISingleton<Tov_ItemManager>
{
    public ItemInfoDictionary items = [];

    /// <summary>Gold that the counter shows.</summary>
    [State]
    public int gainGold;

    /// <summary>Gold that has reached the counter and isn't shown yet.</summary>
    [State]
    public int addGold;

    /// <summary>Gold gathered.</summary>
    [State]
    public int dropGold;

    /// <summary>Rewards gathered, by item id.</summary>
    [State]
    public Dictionary<int, int> getItems = [];

    /// <summary>Where the next drop flies to.</summary>
    [State]
    public Node? target;

    [State]
    public List<Node> itemList = [];

    [State]
    public bool bEnable;

    [State]
    public int frame;

    public void SetEnable(bool enable) => bEnable = enable;

    /// <summary>Looks after the drops; the conductor calls it in each frame.</summary>
    public void Run()
    {
    }

    public void SoldierKillItem(Node pos, float height)
    {
    }

    public void GoldItem(Node pos, int count, float height)
    {
    }

    public void SetBoxItem(Tov_ItemType type, Node o)
    {
    }

    public void RandomBoxItem(Node o)
    {
    }

    public void RemoveItem(Node o) => itemList.Remove(o);

    public void ClearAll()
    {
    }
}
