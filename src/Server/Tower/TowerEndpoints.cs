namespace Hollin.TovRPG.Server;

[Endpoint("user/five_top/list")]
internal sealed class TowerList : Handler<NoData, Tov_NetTopList.ResultInfo>
{
    protected override Tov_NetTopList.ResultInfo Answer(NoData body, Call call)
    {
        TowerBook book = call.Get<TowerBook>();

        // In the answer "open_fire" says whether a tower is unlocked, and "fire" whether it is open this week.
        int Unlocked(int tower) => book.IsUnlocked(tower) ? 1 : 0;
        int Open(int tower) => TowerBook.IsOpen(tower, call.Today) ? 1 : 0;
        return new()
        {
            fire = Open(1),
            light = Open(2),
            water = Open(3),
            dark = Open(4),
            open_fire = Unlocked(1),
            open_light = Unlocked(2),
            open_water = Unlocked(3),
            open_dark = Unlocked(4),
        };
    }
}

[Endpoint("user/five_top/info")]
internal sealed class TowerInfo : Handler<Tov_NetTopInfo.userData, Tov_NetTopInfo.ResultInfo>
{
    protected override Tov_NetTopInfo.ResultInfo Answer(Tov_NetTopInfo.userData body, Call call)
    {
        TowerBook book = call.Get<TowerBook>();
        int tower = TowerBook.FromRequest(body.type);
        return new()
        {
            ticket = book.PlaysLeft(tower, call),
            floor_tid = book.floors[tower],
            type = body.type,
            open = book.IsUnlocked(tower) ? 1 : 0,
        };
    }
}

[Endpoint(TowerStart.Start)]
internal sealed class TowerStart : Handler<Tov_NetTopGameStart.userData, Tov_NetTopGameStart.ResultInfo>
{
    public const string Start = "user/five_top/start";

    protected override Tov_NetTopGameStart.ResultInfo Answer(Tov_NetTopGameStart.userData body, Call call)
    {
        int tower = TowerBook.FromRequest(body.type);
        Battle last = call.Get<Battle>();
        bool isAlreadyPaid = last.IsAlreadyPaid(Start, tower, call);

        // The new battle takes the place of the last one, so the price is read before it begins.
        int paid = isAlreadyPaid ? last.gems : call.Get<TowerBook>().PayForFight(tower, withGems: body.cash > 0, call);
        Battle battle = Battle.Begin(Start, tower, SquadNumber.Tower + tower, call);

        // Elements count from 0, and the towers of the elements from 1. A refusal also gives the price back.
        bool IsAdmitted(int hero) => HeroBook.ElementOf(call.Get<HeroBook>().Require(hero), call) == tower - 1;
        if (tower > 0 && !battle.heroes.All(IsAdmitted))
        {
            throw Refusal.NotPossible($"tower {tower} admits heroes of its element");
        }

        // The fight has cost either gems or one of the day's plays.
        battle.gems = paid;
        battle.tickets = paid > 0 ? 0 : 1;
        return new() { time = battle.time, now_money = call.Get<Bag>()[Tov_Property.Gem], sub_money = paid };
    }
}

/// <summary>Takes the report of a fight. A cleared floor pays what its row says, and guild coins to the member of a guild.</summary>
[Endpoint("user/five_top/end")]
internal sealed class TowerEnd() : BattleReport<Tov_NetTopGameEnd.userData, Tov_NetTopGameEnd.ResultInfo>(TowerStart.Start)
{
    /// <summary>What each floor brings the member of a guild.</summary>
    private const int GuildCoins = 3;

    protected override bool IsAbout(Battle battle, Tov_NetTopGameEnd.userData body) => battle.place == TowerBook.FromRequest(body.type);

    protected override Tov_NetTopGameEnd.ResultInfo Take(Tov_NetTopGameEnd.userData body, Battle battle, Call call)
    {
        int tower = battle.place;
        TowerBook book = call.Get<TowerBook>();

        // The floor that was played is the one above the highest cleared one. The rows begin with the first floor.
        TopMapData.Param map = call.Table<TopMapData>("mapdata").Rows(tower)[book.floors[tower]];
        var field = new StageField(map.data, call);
        call.Count(MissionEvent.HeroBeaten, field.HeroesBeaten(body.mission, call));

        // The mission asks for fights in the first tower only.
        if (tower == 0)
        {
            call.Count(MissionEvent.TowerFought);
        }

        RewardData[] gained = [];
        bool isWon = body.star > 0;
        if (isWon)
        {
            battle.CheckVictory(body.code, call);
            book.Clear(tower, call);

            // The highest cleared floor is now the one of this fight.
            gained = Pay(call.Data.GetTopInfoData(tower, book.floors[tower])!, call);

            // Each tower has its own event, in the order of the towers.
            call.Count(MissionEvent.TowerFloor + tower);
        }

        return new()
        {
            result = isWon ? 1 : 0,
            floor_tid = book.floors[tower],
            reward_list = [.. gained],
            mission = MissionBook.UpToDate(call).CountsOf(body.mission, call),
        };
    }

    /// <summary>Gives the player what a floor brings. An item that comes more than once is told as one reward.</summary>
    private static RewardData[] Pay(TopInfo.Param floor, Call call)
    {
        var gained = new OrderedDictionary<int, int>();
        (int Item, int Count)[] rewards =
        [
            .. floor.reward.Zip(floor.rewardcount),
            (floor.bonus, floor.bonuscount),
            ((int)Tov_Property.GuildPoint, GuildHall.OwnGuild(call) == null ? 0 : GuildCoins),
        ];
        foreach ((int item, int count) in rewards.Where(static reward => reward is { Item: > 0, Count: > 0 }))
        {
            gained[item] = gained.GetValueOrDefault(item) + count;
            Rewards.Give((Tov_Property)item, count, call);
        }

        return [.. gained.Select(static pair => new RewardData { type = pair.Key, cnt = pair.Value })];
    }
}

/// <summary>Ranks the residents and the player who asks by the floor they have reached, and on the same floor by who was there first.</summary>
[Endpoint("user/five_top/ranking")]
internal sealed class TowerRanking : Handler<Tov_NetTopRanking.userData, Tov_NetTopRanking.ResultInfo>
{
    private const int Shown = 50;

    protected override Tov_NetTopRanking.ResultInfo Answer(Tov_NetTopRanking.userData body, Call call)
    {
        int tower = TowerBook.FromRequest(body.type);
        TowerBook book = call.Get<TowerBook>();
        List<Resident> residents = Town.UpToDate(call).residents;
        var hall = GuildHall.UpToDate(call);
        Tov_NetTopRanking.TopRankingData mine = Row(call.UserKey, call.Account.Nickname, book.floors[tower], book.cleared[tower]);
        Tov_NetTopRanking.TopRankingData[] ranking = Rank(residents.Select(RowOf).Append(mine));
        return new()
        {
            my_floor_tid = book.floors[tower],
            my_rank = mine.rank,
            my_time = book.floors[tower] > 0 ? Wire.WriteTime(book.cleared[tower]) : "",
            rank_list = [.. ranking.Take(Shown)],
        };

        Tov_NetTopRanking.TopRankingData RowOf(Resident resident)
        {
            (int floor, DateTime cleared) = resident.TowerRecord(tower, call);
            return Row(resident.key, resident.name, floor, cleared);
        }

        Tov_NetTopRanking.TopRankingData Row(int key, string name, int floor, DateTime cleared) => new()
        {
            user_key = key,
            nickname = name,
            guild_name = hall.NameOf(key),
            floor_tid = floor,
            clear_date = Wire.WriteTime(cleared),
        };
    }

    /// <summary>Puts those who have cleared a floor in their order, and writes its rank into each row.</summary>
    private static Tov_NetTopRanking.TopRankingData[] Rank(IEnumerable<Tov_NetTopRanking.TopRankingData> rows)
    {
        Tov_NetTopRanking.TopRankingData[] ranking =
        [
            .. rows.Where(static row => row.floor_tid > 0)
                .OrderByDescending(static row => row.floor_tid)
                .ThenBy(static row => row.clear_date, StringComparer.Ordinal),
        ];
        for (int i = 0; i < ranking.Length; i++)
        {
            ranking[i].rank = i + 1;
        }

        return ranking;
    }
}
