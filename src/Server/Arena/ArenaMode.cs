namespace Hollin.TovRPG.Server;

/// <summary>One of the two arenas, for the player who asks: the same rules with different endpoints, squads and records.</summary>
internal sealed class ArenaMode
{
    private const string LimitEndpoints = "user/limit/";
    private const int NearScore = 100;

    private readonly Call call;

    public ArenaMode(Call call)
    {
        this.call = call;
        IsLimit = call.Endpoint.StartsWith(LimitEndpoints, StringComparison.Ordinal);
        ArenaBook book = call.Get<ArenaBook>();
        Standing = IsLimit ? book.limit : book.arena;
        Renew();
    }

    public bool IsLimit { get; }

    public ArenaStanding Standing { get; }

    /// <summary>Sheet of the tables.</summary>
    public int Sheet => IsLimit ? 0 : 1;

    public int Squad => IsLimit ? SquadBook.LimitBattle : SquadBook.Arena;

    public ModeTickets Tickets => IsLimit ? call.Get<LimitTickets>() : call.Get<ArenaTickets>();

    public PvpInfoData.Param Prices
    {
        get
        {
            PvpInfoData.Param[] rows = call.Data.GetPvpInfoData(Sheet);
            return rows[Math.Min(Standing.searches.Today(call), rows.Length - 1)];
        }
    }

    /// <summary>Everybody by score, the best first.</summary>
    public (int Key, string Name, int Score)[] Ranking() =>
    [
        .. Town.Of(call).residents.Select(resident => (Key: resident.key, Name: resident.name, Score: resident.Score(call)))
            .Append((Key: call.UserKey, Name: call.Account.Nickname, Score: Standing.score)).OrderByDescending(static row => row.Score).ThenBy(static row => row.Key),
    ];

    public int Rank() => Array.FindIndex(Ranking(), row => row.Key == call.UserKey) + 1;

    public int TierOf(int score) => Math.Max(1, call.Data.GetPvpTierInfo(Sheet).Count(row => row.id == 1 || score >= call.Data.GetPvpTierInfo(Sheet)[row.id - 2].upPoint));

    /// <summary>Somebody of about the player's score, as far as there is anybody.</summary>
    public int FindOpponent()
    {
        Resident[] others = [.. Town.Of(call).residents.Where(resident => resident.key != Standing.opponent)];
        Resident[] near = [.. others.Where(resident => Math.Abs(resident.Score(call) - Standing.score) <= NearScore)];
        near = near.Length > 0 ? near : [.. others.Where(resident => Math.Abs(resident.Score(call) - Standing.score) <= 2 * NearScore)];
        near = near.Length > 0 ? near : others;
        return near[call.Random.Next(near.Length)].key;
    }

    public Tov_NetPvpRankingList.UserBattleRankingData Row((int Key, string Name, int Score) player, int rank) => new()
    {
        user_key = player.Key,
        nickname = player.Name,
        score = player.Score,
        rank = rank,
        tier_tid = TierOf(player.Score),
        guild = GuildHall.Of(call).NameOf(player.Key),
    };

    /// <summary>A new season begins with half the score. The last one's reward comes by mail.</summary>
    private void Renew()
    {
        int number = ArenaSeason.Number(call.Today);
        if (Standing.season >= number)
        {
            return;
        }

        if (Standing.season > 0 && Standing.log.Count > 0)
        {
            Reward(Standing.season);
            Standing.Gain(-(Standing.score + 1) / 2, Sheet, call);
        }

        Standing.season = number;
        Standing.opponent = 0;
    }

    private void Reward(int season)
    {
        (int Key, string Name, int Score)[] best = Ranking();
        TierReward.Param? reward = call.Table<TierReward>().Rows(0).Find(row => row.id == Standing.tier);
        Standing.notice = new()
        {
            season_no = season,
            reward_type = (int)Tov_Property.Gem,
            reward_cnt = reward?.gems ?? 0,
            rank1_name = best[0].Name,
            rank1_score = best[0].Score,
            rank1_tier = TierOf(best[0].Score),
            rank2_name = best[1].Name,
            rank2_score = best[1].Score,
            rank2_tier = TierOf(best[1].Score),
            rank3_name = best[2].Name,
            rank3_score = best[2].Score,
            rank3_tier = TierOf(best[2].Score),
            tier = Standing.tier,
            rank = Rank(),
            score = Standing.score,
        };
        if (reward == null)
        {
            return;
        }

        call.Get<ArenaBook>().points += reward.points;
        foreach ((Tov_Property item, int count) in new[] { (Tov_Property.Gem, reward.gems), (Tov_Property.Upgrade_1, reward.elixir), ((Tov_Property)reward.box, reward.box > 0 ? 1 : 0) })
        {
            if (count > 0)
            {
                call.Get<Mailbox>().Send("letter_season", item, count, call);
            }
        }
    }
}
