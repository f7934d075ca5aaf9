namespace Hollin.TovRPG.Server;

/// <summary>Sells items and buffs for guild coins. Clients name goods by their places in the table, counted from 1.</summary>
internal static class GuildShop
{
    // The sheets of the shop's table.
    public const int Items = Tov_GuildShopUI.ItemTab;
    public const int Buffs = Tov_GuildShopUI.BuffTab;

    // The two buffs that help in the campaign. The others help in the arena, where the client applies them.
    public const int MoreGold = (int)Tov_GuildBuff.GUILDBUFF.Gold_gold + 1;
    public const int MoreExperience = (int)Tov_GuildBuff.GUILDBUFF.Expert_exp + 1;

    /// <summary>Gold that comes with the day's first purchase.</summary>
    private const int DailyGift = 500;

    /// <summary>A reward of the campaign, which is a fifth higher if the player's guild has a certain buff.</summary>
    public static int WithBuff(int reward, int buff, Call call)
    {
        bool hasBuff = GuildHall.OwnGuild(call)?.HasBuff(buff, call) == true;
        return hasBuff ? Tov_GuildBuff.Raise(reward) : reward;
    }

    /// <summary>Takes the price of some goods. The request is refused if the guild's level is too low.</summary>
    public static GuildShopData.Param Buy(int sheet, int place, Guild guild, Call call)
    {
        if (call.Data.GetGuildShopData(sheet, place - 1) is not { } goods || goods.level > guild.Level(call))
        {
            throw new Refusal(GuildErrorCode.LevelTooLow, $"the guild can't buy {sheet}/{place}");
        }

        // The bag would refuse with a code that tells the player of missing materials.
        if (call.Get<Bag>()[Tov_Property.GuildPoint] < goods.guildCoin)
        {
            throw Refusal.NotPossible($"{goods.guildCoin} coins wanted");
        }

        call.Get<Bag>().Take(Tov_Property.GuildPoint, goods.guildCoin);
        return goods;
    }

    /// <summary>Counts a purchase. The first one of a day brings some gold by mail.</summary>
    /// <returns>How many such gifts were sent: 1 or 0.</returns>
    public static int SendDailyGift(Call call)
    {
        Daily purchases = call.Get<Membership>().purchases;
        purchases.Add(1, call);
        if (purchases.count > 1)
        {
            return 0;
        }

        call.Get<Mailbox>().Send("letter_guild_shop", Tov_Property.GoldCoin, DailyGift, call);
        return 1;
    }
}

[Endpoint("user/guild/shop/info")]
internal sealed class GuildShopInfo : Handler<NoData, Tov_NetGuildShopInfo.ResultInfo>
{
    protected override Tov_NetGuildShopInfo.ResultInfo Answer(NoData body, Call call)
    {
        (_, Guild guild, _) = call.MyGuild();
        Stock stock = call.Get<Stock>();
        IEnumerable<UserItemData> purchases = call.Data.GetGuildShopData(GuildShop.Items).Select((goods, place) =>
            new UserItemData { item_key = place + 1, item_count = stock.Count(ShopRenewal.GuildShop, goods.index, call) });
        return new()
        {
            guild_money = call.Get<Bag>()[Tov_Property.GuildPoint],
            guild_lv = guild.Level(call),
            limit_list = [.. purchases.Where(static row => row.item_count > 0)],
            buff_tid = guild.RunningBuff(call),
            buff_end_dt = Wire.WriteTime(guild.buffEnd),
        };
    }
}

[Endpoint("user/guild/shop/purchase/product")]
internal sealed class GuildShopItem : Handler<Tov_NetGuildShopPurchaseItem.userData, Tov_NetGuildShopPurchaseItem.ResultInfo>
{
    protected override Tov_NetGuildShopPurchaseItem.ResultInfo Answer(Tov_NetGuildShopPurchaseItem.userData body, Call call)
    {
        (_, Guild guild, _) = call.MyGuild();
        GuildShopData.Param goods = GuildShop.Buy(GuildShop.Items, body.tid, guild, call);
        int count = call.Get<Stock>().Take(ShopRenewal.GuildShop, goods.index, goods.limit, call);
        if (goods.itemtype == (int)Tov_Property.Ticket)
        {
            // One purchase fills the tickets up, however many are missing. If none is missing, the refusal undoes the whole
            // purchase, so the coins stay.
            if (call.Get<Tickets>().IsFull(call))
            {
                throw Refusal.NotPossible("the tickets are full");
            }

            call.Get<Tickets>().FillUp(call);
        }
        else if (goods.byMail)
        {
            call.Get<Mailbox>().SendBought((Tov_Property)goods.itemtype, goods.value, call);
        }
        else
        {
            Rewards.Give((Tov_Property)goods.itemtype, goods.value, call);
        }

        return new()
        {
            shop_tid = body.tid,
            now_money = call.Get<Bag>()[Tov_Property.GuildPoint],
            limit_cnt = count,
            daily_reward_cnt = GuildShop.SendDailyGift(call),
        };
    }
}

/// <summary>Buys a buff for the whole guild, which can have one at a time.</summary>
[Endpoint("user/guild/shop/purchase/buff")]
internal sealed class GuildShopBuff : Handler<Tov_NetGuildShopPurchaseBuff.userData, Tov_NetGuildShopPurchaseBuff.ResultInfo>
{
    protected override Tov_NetGuildShopPurchaseBuff.ResultInfo Answer(Tov_NetGuildShopPurchaseBuff.userData body, Call call)
    {
        (GuildHall hall, Guild guild, _) = call.MyGuild();
        if (guild.RunningBuff(call) > 0)
        {
            throw Refusal.NotPossible($"buff {guild.buff} still runs");
        }

        GuildShop.Buy(GuildShop.Buffs, body.tid, guild, call);
        hall.StartBuff(guild, body.tid, call.UserKey, call);
        return new()
        {
            shop_tid = body.tid,
            now_money = call.Get<Bag>()[Tov_Property.GuildPoint],
            end_dt = Wire.WriteTime(guild.buffEnd),
            daily_reward_cnt = GuildShop.SendDailyGift(call),
        };
    }
}

/// <summary>
/// Sells the same goods in the members' shop for gold or gems, and the guild gets the coins. The answer names no goods, so they come by mail.
/// Reserved: no screen opens this shop.
/// </summary>
[Endpoint("guild/store/buy")]
internal sealed class MemberShopBuy : Handler<Tov_NetGuildUserShopBuy.userData, Tov_NetGuildUserShopBuy.ResultInfo>
{
    private const int HistoryLines = 20;

    protected override Tov_NetGuildUserShopBuy.ResultInfo Answer(Tov_NetGuildUserShopBuy.userData body, Call call)
    {
        (_, Guild guild, GuildMember member) = call.MyGuild();
        if (call.Data.GetGuildShopData(GuildShop.Items, body.idx - 1) is not { } goods || Tov_GuildMemberShop.IsLocked(goods, guild.Level(call)))
        {
            throw new Refusal(GuildErrorCode.LevelTooLow, $"the guild's members can't buy {body.idx}");
        }

        Bag bag = call.Get<Bag>();
        (Tov_Property currency, int price) = Tov_GuildMemberShop.PriceOf(goods);
        bag.Take(currency, price);
        int count = call.Get<Stock>().Take(ShopRenewal.GuildShop, goods.index, goods.limit, call);
        var item = (Tov_Property)goods.itemtype;

        // One purchase of tickets brings as many as the player can have.
        int amount = item == Tov_Property.Ticket ? Tickets.Most(call) : goods.value;
        call.Get<Mailbox>().SendBought(item, amount, call);

        // One of the goods also brings the player experience.
        if (body.idx - 1 == Tov_GuildMemberShop.ExperienceRow)
        {
            Rewards.Give(Tov_Property.UserEXP, Tov_GuildMemberShop.Experience, call);
        }

        member.points += goods.guildCoin;
        string buyer = PublicProfile.Require(call.UserKey, call).Name;
        guild.purchases.Add(new() { nickname = buyer, shop_key = body.idx, guild_coin = goods.guildCoin, time = Wire.WriteTime(call.Now) });
        guild.purchases.RemoveRange(0, Math.Max(0, guild.purchases.Count - HistoryLines));
        return new()
        {
            guild_coin = guild.AllPoints(call),
            money_count = bag[Tov_Property.GoldCoin],
            cash_count = bag[Tov_Property.Gem],
            buy_cnt = count,
            UserGuildShopBuyHistory = [.. guild.purchases],
        };
    }
}
