using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Makes the drops of a battle and counts what the player gathers. Only the campaign and the opening have drops.</summary>
public sealed partial class Tov_ItemManager : kISingleton<Tov_ItemManager>
{
    /// <summary>The gold that a battle's coin is worth.</summary>
    private const int CoinValue = 10;

    // The number of copies that are made in advance: of the coin, and of each other kind.
    private const int CoinPool = 60;
    private const int OtherPool = 10;

    /// <summary>The distance beyond the ground around the camera at which food, a potion or a prisoner is given up, in world units.</summary>
    private const float FarAway = 5;

    /// <summary>The kinds of drops, and what each one does.</summary>
    public ItemInfoDictionary items = [];

    /// <summary>The gold that the counter shows.</summary>
    [State]
    public int gainGold;

    /// <summary>The gold that has reached the counter but isn't shown yet.</summary>
    [State]
    public int addGold;

    /// <summary>All gold that was gathered.</summary>
    [State]
    public int dropGold;

    /// <summary>The counts of the rewards that were gathered, by the items' ids.</summary>
    [State]
    public Dictionary<int, int> getItems = [];

    /// <summary>The widget to which the next coins fly.</summary>
    [State]
    public Node? target;

    /// <summary>The drops on the field.</summary>
    [State]
    public List<Node> itemList = [];

    /// <summary>Whether drops can be gathered.</summary>
    [State]
    public bool bEnable;

    /// <summary>A counter by which coins are thrown to the left and to the right in turn.</summary>
    [State]
    public int frame;

    private static Tov_SceneController Conductor => Tov_SceneController.Instance;

    /// <summary>Sets whether drops can be gathered.</summary>
    public void SetEnable(bool enable) => bEnable = enable;

    /// <summary>Updates the drops. The conductor calls it in each frame.</summary>
    public void Run()
    {
        if (!bEnable || itemList.Count == 0)
        {
            return;
        }

        Box ground = Conductor.GetGroundBouns();
        bool isTouched = Stage.Input.IsHeld && !Stage.Input.IsOnWidget;
        for (int i = itemList.Count - 1; i >= 0; i--)
        {
            if (itemList[i].Exists() && itemList[i].Get<Tov_ItemObject>() is { } drop)
            {
                if (isTouched)
                {
                    drop.TouchObjectCheck();
                }

                RemoveIfFarAway(drop, ground);
            }
            else
            {
                itemList.RemoveAt(i);
            }
        }
    }

    /// <summary>
    /// Counts the coins and rewards that still lie on the field when the result is made. Most are the boss's last coins. All belong to the winner.
    /// </summary>
    public void CountDropsLeft()
    {
        foreach (Node drop in itemList.Where(static drop => drop.Exists()))
        {
            drop.Get<Tov_ItemObject>()?.Count();
        }
    }

    /// <summary>
    /// Removes the coins that are still on their way to the counter, before the story after a victory stops them in mid-air. <see cref="CountDropsLeft"/> has
    /// counted all of them. Rewards that are just disappearing go too.
    /// </summary>
    public void EndFlights()
    {
        foreach (Node taken in itemList.FindAll(static drop => drop.Exists() && drop.Get<Tov_ItemObject>() is { getItem: true, ComesByItself: true }))
        {
            itemList.Remove(taken);
            Tov_Utility.Destroy(taken, taken.Name);
        }
    }

    /// <summary>Takes a drop off the list, when it was gathered.</summary>
    public void RemoveItem(Node item) => itemList.Remove(item);

    /// <summary>Removes all drops and forgets what was gathered, so that the same battle can begin anew.</summary>
    public void ClearAll()
    {
        foreach (Node drop in itemList)
        {
            if (drop.Exists())
            {
                Tov_Utility.Destroy(drop, drop.Name);
            }
        }

        itemList.Clear();
        getItems.Clear();
        gainGold = addGold = dropGold = 0;
    }

    protected override void OnStarted()
    {
        foreach (Tov_ItemInfo info in items.Values)
        {
            // Rewards are so rare that each is made when it drops.
            bool isReward = info.type >= Tov_ItemType.Treasure_D;
            if (!isReward && Template(info) is { } template)
            {
                int copies = info.type == Tov_ItemType.GoldCoin ? CoinPool : OtherPool;
                kObjectPool.Instance.CreatePooledObject(info.objectName, copies, template);
            }
        }
    }

    private static Node? Template(Tov_ItemInfo info) => Tov_AssetLoader.Instance.GetObjectFromFile("ingameitem", info.objectName);

    /// <summary>Removes food, a potion or a prisoner far away from the ground around the camera. Coins and rewards come by themselves.</summary>
    private void RemoveIfFarAway(Tov_ItemObject drop, Box ground)
    {
        float x = drop.Node.Position.X;
        bool isFarAway = x < ground.Min.X - FarAway || x > ground.Max.X + FarAway;
        if (isFarAway && drop is { dropDown: true, getItem: false, ComesByItself: false })
        {
            itemList.Remove(drop.Node);
            Tov_Utility.Destroy(drop.Node, drop.info.objectName);
        }
    }
}
