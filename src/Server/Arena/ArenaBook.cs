namespace Hollin.TovRPG.Server;

/// <summary>Seasons of the arena are the same for everybody.</summary>
internal static class ArenaSeason
{
    private const int Days = 14;

    /// <summary>A Monday.</summary>
    private static readonly DateTime First = new(2026, 1, 5);

    public static int Number(DateTime now) => (int)Math.Floor((now - First).TotalDays / Days) + 1;

    public static DateTime End(DateTime now) => First.AddDays(Number(now) * Days);
}

/// <summary>The player's standing in one of the two arenas.</summary>
internal sealed class ArenaStanding
{
    public const int MostTickets = 10;

    public int score;

    /// <summary>From 1.</summary>
    public int tier = 1;

    public int tickets = MostTickets;
}

[Stored("arena")]
internal sealed class ArenaBook
{
    public ArenaStanding arena = new();

    public ArenaStanding limit = new();
}

/// <summary>Nobody has fought yet, so nobody has a rank.</summary>
[Page("user/pvp/info")]
[Page("user/limit/battle")]
internal sealed class ArenaInfo : Handler<NoData, Tov_NetPvpInfo.ResultInfo>
{
    protected override Tov_NetPvpInfo.ResultInfo Answer(NoData body, Call call)
    {
        bool isLimit = call.Page == "user/limit/battle";
        ArenaBook book = call.Get<ArenaBook>();
        ArenaStanding standing = isLimit ? book.limit : book.arena;
        return new()
        {
            season_no = ArenaSeason.Number(call.Now),
            score = standing.score,
            battle_point = call.Get<SquadBook>().Power(isLimit ? SquadBook.LimitBattle : SquadBook.Arena, call),
            tier = standing.tier,
            ticket = standing.tickets,
            ticket_dt = Wire.WriteTime(call.Now),
            end_dt = Wire.WriteTime(ArenaSeason.End(call.Now)),
            upgrade_lv = isLimit ? [] : new int[12],
        };
    }
}
