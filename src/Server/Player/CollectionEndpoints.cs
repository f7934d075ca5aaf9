namespace Hollin.TovRPG.Server;

/// <summary>
/// The collection has a list of all heroes and one of all equipment. An entry is complete as soon as the player has had such a hero or piece, and pays once.
/// What the player has had stands in <see cref="HeroBook"/> and <see cref="EquipBook"/>.
/// </summary>
internal static class CollectionRewards
{
    /// <summary>Pays a complete entry by mail. The request is refused if it isn't complete or was paid before.</summary>
    /// <param name="book">The list, one of the numbers in <see cref="CollectionBookData"/>.</param>
    /// <param name="id">The hero or piece, by the tables.</param>
    /// <param name="inventory">The player's heroes or pieces.</param>
    /// <param name="call">The request.</param>
    public static CollectionBookData.Param Claim<T>(int book, int id, InventoryBook<T> inventory, Call call)
    {
        if (inventory.paid.Contains(id))
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_REWARD, $"entry {id} was paid");
        }

        if (!inventory.met.Contains(id) || Array.Find(call.Data.GetCollectionBookData(book), row => row.id == id) is not { } entry)
        {
            throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, $"entry {id} is not complete");
        }

        inventory.paid.Add(id);
        call.Get<Mailbox>().Send("letter_book", (Tov_Property)entry.rewardtype, entry.rewardcount, call);
        return entry;
    }
}

[Endpoint("user/general/book/list")]
internal sealed class HeroCollectionList : Handler<NoData, Tov_NetHeroCollectionList.ResultInfo>
{
    protected override Tov_NetHeroCollectionList.ResultInfo Answer(NoData body, Call call)
    {
        HeroBook heroes = call.Get<HeroBook>();

        // The account may be older than the collection.
        heroes.AddToCollection();
        return new()
        {
            UserGeneralBook = [.. heroes.met.Select(id =>
                new Tov_NetHeroCollectionList.UserGeneralBookData { idx = id, general_key = id, reward = heroes.paid.Contains(id) ? 1 : 0 })],
        };
    }
}

[Endpoint("user/general/book/reward")]
internal sealed class HeroCollectionReward : Handler<Tov_NetHeroCollectionReward.userData, Tov_NetHeroCollectionReward.ResultInfo>
{
    protected override Tov_NetHeroCollectionReward.ResultInfo Answer(Tov_NetHeroCollectionReward.userData body, Call call)
    {
        CollectionBookData.Param entry = CollectionRewards.Claim(CollectionBookData.Heroes, body.idx, call.Get<HeroBook>(), call);
        return new() { general_key = entry.id, reward_type = entry.rewardtype, reward_count = entry.rewardcount };
    }
}

[Endpoint("user/equip/book/list")]
internal sealed class EquipCollectionList : Handler<NoData, Tov_NetEquipCollectionList.ResultInfo>
{
    protected override Tov_NetEquipCollectionList.ResultInfo Answer(NoData body, Call call)
    {
        EquipBook pieces = call.Get<EquipBook>();

        // The account may be older than the collection.
        pieces.AddToCollection();
        return new()
        {
            UserEquipBook = [.. pieces.met.Select(id =>
                new Tov_NetEquipCollectionList.UserEquipBookData { idx = id, equip_tid = id, reward = pieces.paid.Contains(id) ? 1 : 0 })],
        };
    }
}

[Endpoint("user/equip/book/reward")]
internal sealed class EquipCollectionReward : Handler<Tov_NetEquipCollectionReward.userData, NoData>
{
    protected override NoData Answer(Tov_NetEquipCollectionReward.userData body, Call call)
    {
        CollectionRewards.Claim(CollectionBookData.Equipment, body.idx, call.Get<EquipBook>(), call);
        return new();
    }
}
