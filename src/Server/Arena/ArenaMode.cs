namespace Hollin.TovRPG.Server;

/// <summary>
/// The regular arena or the limit battle, for the player who asks. Both have the same rules, but endpoints, squads and records of their own.
/// No screen leads to the limit battle yet.
/// </summary>
internal sealed partial class ArenaMode
{
    private const string LimitEndpoints = "user/limit/";

    /// <summary>The number of players with the best fitting power from whom an opponent is drawn.</summary>
    private const int Candidates = 4;

    /// <summary>The number of the last opponents who don't come again at once.</summary>
    public const int RecentOpponents = 4;

    /// <summary>The mean of what residents' squads do in duels for their power, as <see cref="SquadRules.DuelFactor"/> counts it.</summary>
    public const float UsualDuelFactor = 1.15f;

    /// <summary>
    /// The <see cref="Form"/> of a player who hasn't fought yet. It is lower for each tier that equally strong residents have reached: they have bought
    /// upgrades there, and whoever comes late has none.
    /// </summary>
    private const float FirstForm = 1, FormLostATier = 0.13f;

    private readonly Call call;

    /// <summary>The values of <see cref="Power"/> and <see cref="Strength"/>, once they were worked out.</summary>
    private int? power;
    private float? strength;

    /// <summary>The form before the first fight, once it was worked out.</summary>
    private float? firstForm;

    private ArenaMode(string endpoint, Call call)
    {
        this.call = call;
        IsLimit = endpoint.StartsWith(LimitEndpoints, StringComparison.Ordinal);
        ArenaBook book = call.Get<ArenaBook>();
        Standing = IsLimit ? book.limit : book.arena;
    }

    /// <summary>
    /// The arena to which the request's endpoint belongs, or the regular one, after it was brought up to date: what the player had earned on an earlier day or
    /// in a season that is over is paid.
    /// </summary>
    public static ArenaMode UpToDate(Call call) => UpToDate(call.Endpoint, call);

    /// <summary>The same for the arena to which another endpoint belongs.</summary>
    public static ArenaMode UpToDate(string endpoint, Call call)
    {
        var mode = new ArenaMode(endpoint, call);
        mode.PayPastDay();
        mode.EndPastSeasons();
        return mode;
    }

    /// <summary>Whether this is the limit battle.</summary>
    public bool IsLimit { get; }

    public ArenaStanding Standing { get; }

    /// <summary>The mode's sheet in the tables.</summary>
    public int Sheet => IsLimit ? Tov_PvpManager.LimitBattle : Tov_PvpManager.RegularArena;

    /// <summary>The squad that fights for the player here.</summary>
    public int FightingSquad => IsLimit ? SquadNumber.LimitBattle : SquadNumber.Arena;

    /// <summary>The endpoint on which the mode's fights begin.</summary>
    public string Start => IsLimit ? ArenaStart.Limit : ArenaStart.Arena;

    public ModeTickets Tickets => IsLimit ? call.Get<LimitTickets>() : call.Get<ArenaTickets>();

    /// <summary>The power of the player's squad here.</summary>
    public int Power => power ??= call.Get<SquadBook>().Power(FightingSquad, call);

    /// <summary>The power of the player's squad, times its <see cref="SquadRules.DuelFactor"/>.</summary>
    public float Strength => strength ??= Power * SquadRules.DuelFactor(
        [.. call.Get<SquadBook>().Of(FightingSquad).Select(key => call.Get<HeroBook>().Of(key)?.hero ?? 0)]);

    /// <summary>
    /// What the next search and the next fight cost, and what a fight changes on the score. All of it depends on the searches paid for today.
    /// </summary>
    public PvpInfoData.Param Terms
    {
        get
        {
            PvpInfoData.Param[] rows = call.Data.GetPvpInfoData(Sheet);
            return rows[Math.Min(Standing.searches.Today(call), rows.Length - 1)];
        }
    }

    /// <summary>The strength that the player has proved in fights. Upgrades and the options of equipment hardly count in <see cref="Strength"/>.</summary>
    private float ProvenStrength => Strength * Form;

    /// <summary>How strong the player is in fights, as a part of <see cref="Strength"/>.</summary>
    private float Form => Standing.duelForm ?? (firstForm ??= FormBeforeFights());

    private RankedPlayer Me => new(call.UserKey, call.Account.Nickname, Standing.score);

    /// <summary>The residents and the player who asks by score, the best first.</summary>
    public RankedPlayer[] Ranking() => ArenaSeasons.InOrder(Town.UpToDate(call).ArenaScores(call.Today).Append(Me));

    /// <summary>The part of the <see cref="Ranking"/> that belongs to a tier, with the places in the whole one, counted from 0.</summary>
    public IEnumerable<(int Place, RankedPlayer Player)> RankingOf(int tier) => Ranking().Index().Where(row => TierOf(row.Item) == tier);

    public int Rank() => Array.FindIndex(Ranking(), row => row.Key == call.UserKey) + 1;

    /// <summary>
    /// The tier that goes with a score. It begins at 1 and rises by one with each tier whose upper score is reached. The last tier has no upper end. A
    /// player's own tier can be higher, because it follows a falling score late.
    /// </summary>
    public int TierOf(int score) => 1 + call.Data.GetPvpTierInfo(Sheet).SkipLast(1).Count(row => score >= row.upPoint);

    /// <summary>The tier of somebody in the ranking. That of the player who asks is stored, and everybody else's follows from the score.</summary>
    public int TierOf(RankedPlayer player) => player.Key == call.UserKey ? Standing.tier : TierOf(player.Score);

    /// <summary>The best tier that a resident has reached so far. A new season takes the score and not the upgrades, so these go by this tier.</summary>
    public int BestTierOf(int resident) =>
        TierOf(ArenaLadder.BestScore(Town.UpToDate(call).Find(resident)?.DaysPlayed(call.Today) ?? 0));

    /// <summary>The stars for the threat of an opponent: the player wins most fights with one star, about half of those with two, and few with three.</summary>
    /// <param name="other">The power of the opponent's squad, times its <see cref="SquadRules.DuelFactor"/>.</param>
    public int StrengthStars(float other) => SquadRules.Threat(ProvenStrength, other);

    /// <summary>Finds somebody of about the player's strength whom the player hasn't just met or paid to be rid of.</summary>
    /// <param name="onlineAt">The time at which the opponent must have been online, or null if that doesn't matter.</param>
    public RankedPlayer FindOpponent(DateTime? onlineAt = null)
    {
        HashSet<int> met =
        [
            Standing.opponent,
            .. Standing.passed,
            .. Standing.log.Take(RecentOpponents).SelectMany(static fight => new[] { fight.atk_user_key, fight.def_user_key }),
        ];

        // The squad of the last fight counts too, so that nobody finds an opponent with a weak squad and fights with a strong one.
        float wanted = Math.Max(Strength, Standing.lastStrength) * Form;

        // The distance counts twice for an opponent who is too strong. So if only few players fit, the opponent is rather a weaker one.
        float Distance(float other) => other > wanted ? 2 * (other - wanted) : wanted - other;
        Town town = Town.UpToDate(call);
        bool WasThere(RankedPlayer rival) => onlineAt is not { } time || town.Find(rival.Key)!.IsOnline(time);
        IEnumerable<RankedPlayer> others = town.ArenaScores(call.Today).Where(rival => !met.Contains(rival.Key) && WasThere(rival));
        RankedPlayer[] near = [.. others.OrderBy(rival => Distance(StrengthOf(rival))).Take(Candidates)];

        // There is always somebody, since nearly a fifth of the town is online at any time.
        return near[call.Random.Next(near.Length)];
    }

    /// <summary>A row of the <see cref="Ranking"/> as clients read it.</summary>
    /// <param name="row">The player, with the place counted from 0.</param>
    public Tov_NetPvpRankingList.UserBattleRankingData Row((int Place, RankedPlayer Player) row)
    {
        Resident? resident = Town.UpToDate(call).Find(row.Player.Key);
        return new()
        {
            user_key = row.Player.Key,
            nickname = row.Player.Name,
            score = row.Player.Score,
            rank = row.Place + 1,
            tier_tid = TierOf(row.Player),
            star = StrengthStars(resident == null ? ProvenStrength : resident.Power(call) * resident.DuelFactor(call)),
            guild = GuildHall.UpToDate(call).NameOf(row.Player.Key),
        };
    }

    private float FormBeforeFights()
    {
        Resident equal = Town.UpToDate(call).residents.MinBy(resident => Math.Abs(StrengthOf(resident) - Strength))!;
        return Math.Max(ArenaStanding.LeastForm, FirstForm - (FormLostATier * (BestTierOf(equal.key) - 1)));
    }

    /// <summary>About how strong an opponent is, who is always a resident.</summary>
    private float StrengthOf(RankedPlayer opponent) => StrengthOf(Town.UpToDate(call).Find(opponent.Key)!);

    /// <summary>About how strong a resident is. Making up the squads of all of them for a comparison would take too long.</summary>
    private float StrengthOf(Resident resident) => resident.UsualPower(call) * UsualDuelFactor;
}
