namespace Hollin.TovRPG.Server;

/// <summary>One of the two arenas, for the player who asks: the same rules with different endpoints, squads and records.</summary>
internal sealed partial class ArenaMode
{
    private const string LimitEndpoints = "user/limit/";
    private const int NearScore = 100;

    /// <summary>So many of the last opponents don't come again while there is anybody else.</summary>
    private const int RecentOpponents = 4;

    /// <summary>A squad counts as the player's equal while its power differs by less than this part.</summary>
    private const float EqualPower = 0.1f;

    private readonly Call call;
    private int? power;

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

    /// <summary>Of the player's stored squad.</summary>
    public int Power => power ??= call.Get<SquadBook>().Power(Squad, call);

    public PvpInfoData.Param Prices
    {
        get
        {
            PvpInfoData.Param[] rows = call.Data.GetPvpInfoData(Sheet);
            return rows[Math.Min(Standing.searches.Today(call), rows.Length - 1)];
        }
    }

    private Rival Me => new(call.UserKey, call.Account.Nickname, Standing.score);

    /// <summary>Everybody by score, the best first.</summary>
    public Rival[] Ranking() => ArenaSeasons.InOrder(Town.Of(call).ArenaScores(call.Today).Append(Me));

    public int Rank() => Array.FindIndex(Ranking(), row => row.Key == call.UserKey) + 1;

    public int TierOf(int score) => 1 + call.Data.GetPvpTierInfo(Sheet).SkipLast(1).Count(row => score >= row.upPoint);

    /// <summary>How dangerous a squad is to the player's: one star for a weaker one, two for an equal, three for a stronger one.</summary>
    public int Stars(int otherPower) => otherPower < Power * (1 - EqualPower) ? 1 : otherPower <= Power * (1 + EqualPower) ? 2 : 3;

    /// <summary>Somebody of about the player's score whom the player hasn't just met.</summary>
    public Rival FindOpponent()
    {
        HashSet<int> met = [Standing.opponent, .. Standing.log.Take(RecentOpponents).SelectMany(static row => new[] { row.atk_user_key, row.def_user_key })];
        Rival[] others = [.. Town.Of(call).ArenaScores(call.Today).Where(rival => !met.Contains(rival.Key))];
        Rival[] Within(int distance) => [.. others.Where(rival => Math.Abs(rival.Score - Standing.score) <= distance)];
        Rival[] near = Array.Find([Within(NearScore), Within(2 * NearScore)], static rivals => rivals.Length > 0) ?? others;
        return near[call.Random.Next(near.Length)];
    }

    public Tov_NetPvpRankingList.UserBattleRankingData[] Rows() => [.. Ranking().Select((player, place) => Row(player, place + 1))];

    /// <summary>The player's own tier lags behind a falling score, so it is taken from the standing.</summary>
    private Tov_NetPvpRankingList.UserBattleRankingData Row(Rival player, int rank) => new()
    {
        user_key = player.Key,
        nickname = player.Name,
        score = player.Score,
        rank = rank,
        tier_tid = player.Key == call.UserKey ? Standing.tier : TierOf(player.Score),
        star = Stars(Town.Of(call).Find(player.Key)?.Curve(call).power ?? Power),
        guild = GuildHall.Of(call).NameOf(player.Key),
    };
}
