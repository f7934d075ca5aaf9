using Stagecraft;

/// <summary>Named pools of inactive copies, for what battles make and discard by the hundred.</summary>
public sealed class kObjectPool : kISingleton<kObjectPool>
{
    [State]
    public Dictionary<string, kPooledObject> pooledObjects = [];

    /// <summary>Makes a pool, unless there is one of that name already.</summary>
    public void CreatePooledObject(string itemName, int count, Node poolTemplate)
    {
        if (!pooledObjects.ContainsKey(itemName))
        {
            AddPoolObject(itemName, new kPooledObject { poolItemName = itemName, poolCount = count, poolTemplate = poolTemplate });
        }
    }

    /// <summary>Fills a pool and adds it, unless there is one of that name already.</summary>
    public void AddPoolObject(string itemName, kPooledObject pooledObject)
    {
        if (!pooledObjects.ContainsKey(itemName))
        {
            pooledObject.Initialize(Node);
            pooledObjects.Add(itemName, pooledObject);
        }
    }

    public kPooledObject? GetPoolItem(string itemName) => pooledObjects.GetValueOrDefault(itemName);

    /// <summary>Takes a copy out of a pool and shows it; null if there is no such pool.</summary>
    /// <param name="parent">The parent of a copy that an empty pool has to make. Other copies keep theirs, so callers set the parent themselves and give none here.</param>
    public Node? PopFromPool(string itemName, Node? parent = null) => GetPoolItem(itemName)?.PopFromPool(parent);

    /// <summary>
    /// Hides a copy and puts it back, below the manager or another parent. Returns false if there is no such pool. Put each copy back only once, or two callers
    /// will get the same one.
    /// </summary>
    public bool PushToPool(string itemName, Node item, Node? parent = null)
    {
        if (GetPoolItem(itemName) is not { } pool)
        {
            return false;
        }

        pool.PushToPool(item, parent ?? Node);
        return true;
    }
}

/// <summary>One pool. Copies are handed out from the front and come back to the end.</summary>
public sealed class kPooledObject
{
    public string poolItemName = "";

    public Node poolTemplate = null!;

    /// <summary>The number of copies that are made at the beginning. The pool makes more when it is empty.</summary>
    public int poolCount;

    /// <summary>The copies that are free.</summary>
    public LinkedList<Node> poolList = [];

    public void Initialize(Node parent)
    {
        for (int i = 0; i < poolCount; i++)
        {
            poolList.AddLast(CreateItem(parent));
        }
    }

    public Node CreateItem(Node? parent)
    {
        Node item = Stage.Current.Copy(poolTemplate, before: static copy => copy.SetActive(false));
        item.Name = poolItemName;
        item.SetParent(parent, keepWorld: true);
        return item;
    }

    public void PushToPool(Node item, Node? parent)
    {
        item.SetParent(parent, keepWorld: true);
        item.SetActive(false);
        poolList.AddLast(item);
    }

    public Node PopFromPool(Node? parent)
    {
        if (poolList.Count == 0)
        {
            poolList.AddLast(CreateItem(parent));
        }

        Node item = poolList.First!.Value;
        poolList.RemoveFirst();
        item.SetActive(true);
        return item;
    }
}
