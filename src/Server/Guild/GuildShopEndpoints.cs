namespace Hollin.TovRPG.Server;

/// <summary>Sells items and buffs for guild coins. Goods are named by their place, from 1.</summary>
internal static class GuildShop
{
    public const int Items = 0;
    public const int Buffs = 1;

    /// <summary>These two help in the campaign; the others in the arena, where the client counts them.</summary>
    public const int MoreGold = 2;
    public const int MoreExperience = 4;

    private const int Refused = -514;

    /// <summary>What a reward of the campaign comes to while a buff runs.</summary>
    public static int Raise(int reward, int buff, Call call) => GuildHall.GuildOf(call)?.HasBuff(buff, call) == true ? reward * 6 / 5 : reward;

    /// <summary>Pays for goods that the guild's level allows.</summary>
    public static GuildShopData.Param Buy(int sheet, int place, Guild guild, Call call)
    {
        if (call.Data.GetGuildShopData(sheet, place - 1) is not { } goods || goods.level > guild.Level(call))
        {
            throw new Refusal(Refused, $"the guild can't buy {sheet}/{place}");
        }

        if (call.Get<Bag>()[Tov_Property.GuildPoint] < goods.guildCoin)
        {
            throw new Refusal(Refused, $"{goods.guildCoin} coins wanted");
        }

        call.Get<Bag>().Take(Tov_Property.GuildPoint, goods.guildCoin);
        return goods;
    }
}

[Endpoint("user/guild/shop/info")]
internal sealed class GuildShopInfo : Handler<NoData, Tov_NetGuildShopInfo.ResultInfo>
{
    protected override Tov_NetGuildShopInfo.ResultInfo Answer(NoData body, Call call)
    {
        (_, Guild guild, _) = call.MyGuild();
        Stock stock = call.Get<Stock>();
        return new()
        {
            guild_money = call.Get<Bag>()[Tov_Property.GuildPoint],
            guild_lv = guild.Level(call),
            limit_list = [.. call.Data.GetGuildShopData(GuildShop.Items)
                .Select((goods, place) => new UserItemData { item_key = place + 1, item_count = stock.Count(ShopRenewal.GuildShop, goods.index, call) })
                .Where(static row => row.item_count > 0)],
            buff_tid = guild.HasBuff(guild.buff, call) ? guild.buff : 0,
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
            call.Get<Tickets>().FillUp(call);
        }
        else
        {
            Rewards.Give((Tov_Property)goods.itemtype, goods.value, call);
        }

        return new() { shop_tid = body.tid, now_money = call.Get<Bag>()[Tov_Property.GuildPoint], limit_cnt = count };
    }
}

/// <summary>A buff helps the whole guild, one at a time.</summary>
[Endpoint("user/guild/shop/purchase/buff")]
internal sealed class GuildShopBuff : Handler<Tov_NetGuildShopPurchaseBuff.userData, Tov_NetGuildShopPurchaseBuff.ResultInfo>
{
    protected override Tov_NetGuildShopPurchaseBuff.ResultInfo Answer(Tov_NetGuildShopPurchaseBuff.userData body, Call call)
    {
        (_, Guild guild, _) = call.MyGuild();
        if (guild.HasBuff(guild.buff, call))
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_MAX_LV, $"buff {guild.buff} still runs");
        }

        GuildShopData.Param goods = GuildShop.Buy(GuildShop.Buffs, body.tid, guild, call);
        guild.buff = body.tid;
        guild.buffEnd = call.Now.AddHours(goods.value);
        guild.Note(GuildNews.Buff, call.UserKey, 0, call);
        return new() { shop_tid = body.tid, now_money = call.Get<Bag>()[Tov_Property.GuildPoint], end_dt = Wire.WriteTime(guild.buffEnd) };
    }
}
