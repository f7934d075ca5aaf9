namespace Hollin.TovRPG;

/// <summary>Somebody's heroes.</summary>
public sealed class Tov_Inventory_Hero() : Tov_Inventory<Tov_InvenHeroData>(Tov_InvenType.Inven_Hero)
{
    /// <summary>
    /// The heroes of a player in battles without a server. Their keys are their places here, from 0. So the first one can't be put into a squad, where key 0
    /// stands for nobody. Nothing needs that hero.
    /// </summary>
    private static readonly int[] DefaultHeroes = [4006, 4010, 3006, 1012, 2011];

    /// <summary>Heroes that a scene brings along, for <see cref="SetDataToItem"/>.</summary>
    public List<Tov_InvenHeroData>? dataList;

    /// <summary>Adds the heroes whose keys are new; the others stay as they are.</summary>
    /// <param name="rows">As the server sends them.</param>
    /// <param name="finish">Last touches on each new entry.</param>
    public void AddHeroes(IEnumerable<UserGeneralData> rows, Action<Tov_InvenHeroData>? finish = null)
    {
        foreach (UserGeneralData row in rows)
        {
            if (!items.ContainsKey(row.user_general_idx) && Tov_InvenHeroData.From(row) is { } hero)
            {
                finish?.Invoke(hero);
                AddItem(hero, countup: false);
            }
        }
    }

    /// <summary>All heroes in the order of most lists: first those who are in use, then the others, and the strongest first among both.</summary>
    public Tov_InvenHeroData[] BestFirst() => GetItemsSort(InventoryOrder.ByUse, ascend: true);

    /// <summary>The opposite of <see cref="BestFirst"/>: first those who are free, and the weakest first among both.</summary>
    public Tov_InvenHeroData[] WeakestFirst() => GetItemsSort(InventoryOrder.ByUse, ascend: false);

    /// <summary>All heroes by their rarity, and within a rarity by their grade, the highest first.</summary>
    public Tov_InvenHeroData[] RarestFirst() => GetItemsSort(InventoryOrder.ByRarity, ascend: true);

    /// <param name="type">One of the <see cref="InventoryOrder"/>s.</param>
    /// <param name="ascend">In spite of its name, true gives the highest entry first, and false the lowest.</param>
    public Tov_InvenHeroData[] GetItemsSort(int type, bool ascend)
    {
        IEnumerable<Tov_InvenHeroData>? sorted = type switch
        {
            InventoryOrder.ByGrade => items.Values.OrderBy(static hero => (hero.grade, hero.worth, hero.heroId)),
            InventoryOrder.ByRarity => items.Values.OrderBy(static hero => (hero.worth, hero.grade, hero.heroId)),

            // Heroes sort themselves by use: see Tov_InvenHeroData.CompareTo.
            InventoryOrder.ByUse => items.Values.Order(),
            _ => null,
        };
        if (sorted == null)
        {
            return GetItems();
        }

        return ascend ? [.. sorted.Reverse()] : [.. sorted];
    }

    /// <summary>Fills the inventory for a battle without a server: with the scene's heroes, or with the default ones if it brings none.</summary>
    public void SetDataToItem()
    {
        dataList ??= [];
        foreach (Tov_InvenHeroData hero in dataList)
        {
            AddItem(hero, countup: false);
        }

        if (dataList.Count > 0)
        {
            return;
        }

        for (int key = 0; key < DefaultHeroes.Length; key++)
        {
            int id = DefaultHeroes[key];
            string name = Tov_Data.Instance.GetHeroParam(id)?.name ?? "";
            AddItem(new Tov_InvenHeroData { invenKey = key, heroId = id, heroName = name, count = 1 }, countup: false);
        }
    }

    /// <summary>
    /// Whether a later copy of a hero replaces an earlier one as the old friend. The sum of grade and overpower steps decides. If both have the same sum, the
    /// later copy counts only if it is overpowered.
    /// </summary>
    /// <param name="grade">The later copy's grade.</param>
    /// <param name="overpower">The later copy's overpower steps.</param>
    /// <param name="earlier">Grade plus overpower steps of the earlier copy.</param>
    public static bool IsBetterFriend(int grade, int overpower, int earlier)
    {
        bool isOverpowered = overpower > 0;
        return isOverpowered ? grade + overpower >= earlier : grade > earlier;
    }

    /// <summary>The copies that count as old friends, by their hero ids: of several copies the best one.</summary>
    public static Dictionary<int, Tov_InvenHeroData> BestFriends(IEnumerable<Tov_InvenHeroData> heroes)
    {
        var best = new Dictionary<int, Tov_InvenHeroData>();
        foreach (Tov_InvenHeroData hero in heroes)
        {
            bool isFirstCopy = !best.TryGetValue(hero.heroId, out Tov_InvenHeroData? earlier);
            if (isFirstCopy || IsBetterFriend(hero.grade, hero.overpower, earlier!.grade + earlier.overpower))
            {
                best[hero.heroId] = hero;
            }
        }

        return best;
    }

    /// <summary>Finds every hero's old friends among the player's heroes.</summary>
    public void SetRelationInfo()
    {
        Dictionary<int, Tov_InvenHeroData> best = BestFriends(items.Values);
        foreach (Tov_InvenHeroData hero in items.Values)
        {
            int[] friends = Tov_Data.Instance.GetRelationData(hero.heroId)?.relationId ?? [];
            for (int i = 0; i < hero.relationShip.Length; i++)
            {
                // -1 says that the hero has no such friend at all, and key 0 that the player doesn't own it.
                int friend = i < friends.Length ? friends[i] : 0;
                int keyOfFriend = best.GetValueOrDefault(friend)?.invenKey ?? 0;
                hero.relationShip[i] = friend == 0 ? -1 : keyOfFriend;
            }
        }
    }
}
