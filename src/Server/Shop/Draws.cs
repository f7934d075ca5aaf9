namespace Hollin.TovRPG.Server;

/// <summary>
/// The state of one of the two kinds of draws. Players draw one thing or eleven at once. Every fifth draw of eleven has better chances, and all draws fill
/// the gauge of a sure reward.
/// </summary>
internal sealed class DrawState
{
    /// <summary>The draws of eleven since the last one with better chances.</summary>
    public int count;

    /// <summary>How many things were drawn since the last sure reward.</summary>
    public int gauge;

    public bool IsNextDoubled => count == DrawRules.DoubledEvery - 1;

    public bool IsFull => gauge >= DrawRules.FullGauge;

    /// <summary>Notes a draw, and returns whether it has the better chances.</summary>
    public bool CountDraw(int things)
    {
        gauge += things;

        // Single draws don't count for the better chances. Otherwise four cheap ones would bring them for a draw of eleven.
        if (things == 1)
        {
            return false;
        }

        bool isDoubled = IsNextDoubled;
        count = (count + 1) % DrawRules.DoubledEvery;
        return isDoubled;
    }

    /// <summary>Takes a full gauge's worth away, and leaves what is beyond it. The request is refused if the gauge isn't full.</summary>
    public void Claim()
    {
        if (!IsFull)
        {
            throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, $"the gauge stands at {gauge}");
        }

        gauge -= DrawRules.FullGauge;
    }

    public Tov_NetShopList.DoubleData Row(int place) =>
        new() { idx = place, gacha_cnt = count, is_next_double = IsNextDoubled ? DrawRules.NextIsDoubled : 0, gacha_remain_date = "" };
}

/// <summary>The player's draws of heroes and of equipment.</summary>
[Stored("draws")]
internal sealed class Draws
{
    /// <summary>The gems that bring the player one stamp. Stamps pay for some boxes in the shop.</summary>
    private const int GemsForStamp = 100;

    public DrawState heroes = new();

    public DrawState equipment = new();

    /// <summary>The gems spent on draws for which the player hasn't got stamps yet.</summary>
    public int gems;

    /// <summary>Takes the price of a draw, and gives the player stamps for gems.</summary>
    public void Pay(ShopData.Param goods, Call call)
    {
        call.Get<Bag>().Take((Tov_Property)goods.costtype, goods.cost);
        if (goods.costtype == (int)Tov_Property.Gem)
        {
            gems += goods.cost;
            call.Get<Bag>().Add(Tov_Property.Mileage, gems / GemsForStamp);
            gems %= GemsForStamp;
        }
    }
}

/// <summary>Draws heroes, equipment or one of the lucky letters.</summary>
[Endpoint("user/shop/pickup/buy")]
internal sealed class ShopDraw : Handler<Tov_NetShopBuyGotcha.userData, Tov_NetShopBuyGotcha.ResultInfo>
{
    protected override Tov_NetShopBuyGotcha.ResultInfo Answer(Tov_NetShopBuyGotcha.userData body, Call call)
    {
        if (body.type != (int)Tov_ShopType.Gotcha || call.Data.GetShopData(body.type).ElementAtOrDefault(body.idx) is not { } goods)
        {
            throw Refusal.NotPossible($"there is no draw {body.idx}");
        }

        Draws draws = call.Get<Draws>();
        draws.Pay(goods, call);
        Tov_NetShopBuyGotcha.ResultInfo answer = Wire.Blank<Tov_NetShopBuyGotcha.ResultInfo>();
        DrawState? state = null;
        switch ((Tov_Property)goods.itemid)
        {
            case Tov_Property.Hero:
                state = draws.heroes;
                int[] worths = Draw(state, DrawChance.Heroes, goods.count, call);
                answer.UserGeneral = HeroBook.Rows([.. worths.Select(worth => GiveHero(worth, call))], call);
                call.Server.Chat?.AnnounceDraws(answer.UserGeneral, call);
                break;
            case Tov_Property.Treasure:
                state = draws.equipment;
                int[] grades = Draw(state, DrawChance.Equipment, goods.count, call);
                answer.UserEquip = [.. grades.Select(grade => RandomRewards.GivePiece(grade, RandomRewards.AnyType, call))];
                call.Count(MissionEvent.EquipmentGot, grades.Length);
                break;
            default:
                // A lucky letter fills no gauge.
                answer.UserItem = DrawLuckyLetter(call);
                break;
        }

        answer.mileage = new() { mileage_pt = state?.gauge ?? 0, mileage_reward = state is { IsFull: true } ? 1 : 0 };
        answer.double_rate = new() { gacha_cnt = state?.count ?? 0, is_next_double = state is { IsNextDoubled: true } ? DrawRules.NextIsDoubled : 0 };
        answer.money_type = goods.costtype;
        answer.now_money = call.Get<Bag>()[(Tov_Property)goods.costtype];
        return answer;
    }

    /// <summary>Draws several heroes or pieces, and gives their rarities.</summary>
    /// <param name="sheet">The chances: <see cref="DrawChance.Heroes"/> or <see cref="DrawChance.Equipment"/>.</param>
    internal static int[] Draw(DrawState state, int sheet, int count, Call call)
    {
        List<DrawChance.Param> outcomes = call.Data.GetDrawChances(sheet);
        bool isDoubled = state.CountDraw(count);
        float[] chances = [.. outcomes.Select(outcome => isDoubled ? outcome.doubled : outcome.chance)];
        return [.. Enumerable.Range(0, count).Select(_ => outcomes[RandomRewards.Pick(chances, call.Random)].worth)];
    }

    /// <summary>Picks a lucky letter by its chance.</summary>
    internal static DrawChance.Param PickLetter(Call call)
    {
        List<DrawChance.Param> outcomes = call.Data.GetDrawChances(DrawChance.Letters);
        return outcomes[RandomRewards.Pick([.. outcomes.Select(static outcome => outcome.chance)], call.Random)];
    }

    private static HeroCopy GiveHero(int worth, Call call)
    {
        call.Count(MissionEvent.HeroDrawn);
        return RandomRewards.GiveHero(worth, RandomRewards.AnyElement, call);
    }

    /// <summary>Draws one of the shop's lucky letters, and gives the player what is in it. A box goes to the mailbox.</summary>
    private static Tov_NetShopBuyGotcha.UserItemData DrawLuckyLetter(Call call)
    {
        DrawChance.Param found = PickLetter(call);
        var item = (Tov_Property)found.itemId;
        if (Rewards.IsBox(item, call))
        {
            call.Get<Mailbox>().SendBought(item, found.count, call);
        }
        else
        {
            Rewards.Give(item, found.count, call);
        }

        return new() { reward_tid = found.itemId, reward_cnt = found.count, now_gold = call.Get<Bag>()[Tov_Property.GoldCoin] };
    }
}

/// <summary>Sends the box that a full gauge has earned.</summary>
[Endpoint("user/shop/mileage/reward")]
internal sealed class DrawGaugeReward : Handler<Tov_NetShopMileageReward.userData, Tov_NetShopMileageReward.ResultInfo>
{
    /// <summary>The gauges, as requests number them.</summary>
    private const int Heroes = 1;
    private const int Equipment = 2;

    protected override Tov_NetShopMileageReward.ResultInfo Answer(Tov_NetShopMileageReward.userData body, Call call)
    {
        if (body.type is not (Heroes or Equipment))
        {
            throw Refusal.NotPossible($"there is no gauge {body.type}");
        }

        Draws draws = call.Get<Draws>();
        (DrawState state, Tov_Property box) = body.type == Heroes
            ? (draws.heroes, DrawRules.HeroBox)
            : (draws.equipment, DrawRules.EquipmentBox);
        state.Claim();
        call.Get<Mailbox>().Send("letter_gauge", box, 1, call);
        return new() { general_mileage_pt = draws.heroes.gauge, treasure_mileage_pt = draws.equipment.gauge };
    }
}
