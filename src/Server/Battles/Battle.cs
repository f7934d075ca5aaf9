namespace Hollin.TovRPG.Server;

/// <summary>
/// The player's last battle, in whatever mode of play. Clients report how it went; the battle says whether that can be true.
/// <para>A battle is open from its start until its report, for a day at most. An open battle whose report never comes has been paid for in vain, so the
/// player may begin it anew for nothing (<see cref="IsAlreadyPaid"/>), or gets the price back at the next login (<see cref="SettleBrokenOff"/>). In an
/// arena and in the guild war that login finds it lost instead. A player who has left a battle on purpose gets nothing (<see cref="Leave"/>).</para>
/// </summary>
[Stored("battle")]
internal sealed class Battle
{
    /// <summary>The seconds in which nobody can win. Even the opening and the closing of a battle take longer.</summary>
    private const int Shortest = 2;

    /// <summary>The seconds for which a battle stays open. After that, its price is lost.</summary>
    private const int OpenFor = 24 * 3600;

    /// <summary>The endpoint of its start; empty when there was none.</summary>
    public string mode = "";

    /// <summary>Stage, floor or whatever else the mode calls the place.</summary>
    public int place;

    /// <summary>The squad that fights: a <see cref="SquadNumber"/>.</summary>
    public int squad;

    /// <summary>The keys of the heroes in the battle.</summary>
    public int[] heroes = [];

    /// <summary>The time at which it began, in seconds since 1970. With the next two fields it makes the value by which a victory is checked.</summary>
    public int time;

    /// <summary>The player's level at that time, counted from 0, and the number of heroes that the player had.</summary>
    public int level, heroesOwned;

    /// <summary>The answer to the battle's report, or null before there is one. A client that missed it reports again and gets the same.</summary>
    public string? answer;

    /// <summary>The login that began it.</summary>
    public string login = "";

    /// <summary>The gems that the battle has cost, in a mode that takes gems.</summary>
    public int gems;

    /// <summary>
    /// The login at which the price of a battle came back, until the next battle begins; otherwise empty. <see cref="Notices"/> tells the player of it.
    /// </summary>
    public string refundLogin = "";

    /// <summary>
    /// The same for a battle in an arena or in the guild war that broke off: the login at which the player hears that it counts as lost.
    /// </summary>
    public string forfeitLogin = "";

    /// <summary>The mode's own tickets that it has cost. The arena doesn't note them here: a fight there costs one ticket, or else gems.</summary>
    public int tickets;

    /// <summary>
    /// Begins a battle. The request is refused for an empty squad, and if it comes from an older login. A battle before it that was never reported is
    /// over. If it was another one, the answer to its start was lost and the player has gone elsewhere, so its price comes back.
    /// </summary>
    public static Battle Begin(string mode, int place, int squad, Call call)
    {
        call.RequireNewestLogin();
        int[] heroes = [.. call.Get<SquadBook>().Of(squad).Where(static key => key > 0)];
        if (heroes.Length == 0)
        {
            throw Refusal.NotPossible($"squad {squad} is empty");
        }

        Battle battle = call.Get<Battle>();
        if (battle.IsOpen(call) && !battle.IsAlreadyPaid(mode, place, call))
        {
            battle.GiveBack(call.UserKey, call);
        }

        battle.mode = mode;
        battle.place = place;
        battle.squad = squad;
        battle.heroes = heroes;
        battle.time = Seconds(call);
        battle.level = call.Get<PlayerProgress>().level;
        battle.heroesOwned = call.Get<HeroBook>().list.Count;
        battle.answer = null;
        battle.gems = battle.tickets = 0;
        battle.login = call.Account.UniqueKey;
        battle.refundLogin = battle.forfeitLogin = "";
        return battle;
    }

    /// <summary>
    /// Whether the player has already paid for a battle in this place that was never reported, since the answer to its start or the report itself was lost.
    /// It may begin anew without a second price.
    /// </summary>
    public bool IsAlreadyPaid(string mode, int place, Call call) => this.mode == mode && this.place == place && IsOpen(call);

    /// <summary>
    /// Whether the answer to the battle's start was lost, when a client that isn't in a battle asks. The client that is in it has the same login, and reports
    /// it before anything else.
    /// </summary>
    public bool IsClientUnaware(string mode, int place, Call call) => IsAlreadyPaid(mode, place, call) && login == call.Account.UniqueKey;

    /// <summary>
    /// Whether the battle began so lately that nobody can have won it or picked up anything yet. If the clock was set back since, that is unknown, and
    /// this is false.
    /// </summary>
    public bool IsTooSoon(Call call) => Seconds(call) - time is >= 0 and < Shortest;

    /// <summary>Refuses the request if the battle can't have been won.</summary>
    /// <param name="value">The check value that the client sends with a victory; see <see cref="VictoryProof"/>.</param>
    /// <param name="knowsTime">False in a mode whose start answers no time; its clients put 0 in its place.</param>
    public void CheckVictory(int value, Call call, bool knowsTime = true)
    {
        if (IsTooSoon(call) || value != VictoryProof.Of(level, heroesOwned, knowsTime ? time : 0))
        {
            throw new Refusal(Tov_NetErrorCode.DO_NOT_REWARD, $"{mode} {place} can't have been won like this");
        }
    }

    /// <summary>
    /// Closes a battle that was never reported, so that the next login has nothing to settle. A mode whose battles can be left without a report calls this
    /// when the player is back on the screen from which they begin. What began before the present login is left to <see cref="SettleBrokenOff"/>.
    /// </summary>
    public void Leave(string mode, Call call)
    {
        if (this.mode == mode && answer == null && login == call.Account.UniqueKey)
        {
            this.mode = "";

            // Players come to the lobby with a request that otherwise only reads.
            call.MustStore();
        }
    }

    /// <summary>
    /// Settles a battle that the end of the program broke off. What it cost comes back, but in an arena and in the guild war it counts as lost. To be called
    /// at a new login, whose client knows nothing of the battle.
    /// </summary>
    /// <param name="account">Who logs in. The request itself doesn't name the player yet.</param>
    public static void SettleBrokenOff(Account account, Call call)
    {
        int player = account.UserKey;
        Battle battle = call.Of<Battle>(player);
        battle.KeepUntoldNews(account, call.Of<Captain>(player).newsLogin);
        if (battle is { mode: ArenaStart.Arena or ArenaStart.Limit or WarAttack.Start, answer: null })
        {
            // It is lost however long ago it began.
            battle.mode = "";
            battle.forfeitLogin = account.UniqueKey;
            return;
        }

        if (battle.IsOpen(call) && battle.GiveBack(player, call))
        {
            battle.refundLogin = account.UniqueKey;
        }
    }

    /// <summary>
    /// Takes back a battle that the client knows nothing of, since the answer to its start was lost. Only the client that has begun it may ask for that.
    /// </summary>
    public static void TakeBackUnanswered(Call call)
    {
        Battle battle = call.Get<Battle>();
        if (!battle.IsClientUnaware(battle.mode, battle.place, call))
        {
            return;
        }

        switch (battle.mode)
        {
            case ArenaStart.Arena or ArenaStart.Limit:
                ArenaMode.UpToDate(battle.mode, call).EndAbandonedFight();
                break;
            case WarAttack.Start:
                WarOffice.UpToDate(call).OpenBattle(call)?.Ship.Stop(call.Now);
                battle.mode = "";
                break;
            default:
                battle.GiveBack(call.UserKey, call);
                break;
        }
    }

    /// <summary>Gives back what the battle has cost, and closes it. Returns false for a battle that costs nothing before its end.</summary>
    private bool GiveBack(int player, Call call)
    {
        if (this is { tickets: 0, gems: 0 })
        {
            return false;
        }

        // What is limited per day comes back for today, even if the battle began before midnight.
        switch (mode)
        {
            case StageBattle.Start:
                call.Of<Tickets>(player).count += tickets;
                break;
            case GuildRaid.Start:
                call.Of<RaidTickets>(player).used.Add(-tickets, call);
                break;
            case TowerStart.Start:
                call.Of<TowerBook>(player).PlaysIn(place).Add(-tickets, call);
                call.Of<Bag>(player).Add(Tov_Property.Gem, gems);
                break;
            default:
                // A battle that the player has left, or an arena's fight, which ArenaMode settles.
                return false;
        }

        mode = "";
        return true;
    }

    /// <summary>
    /// Lets the new login tell what has become of a battle if the login that settled it never came to the lobby. Otherwise the player has read it there.
    /// </summary>
    /// <param name="toldAt">The last login at which the lobby has told something.</param>
    private void KeepUntoldNews(Account account, string toldAt)
    {
        refundLogin = refundLogin.Length == 0 || refundLogin == toldAt ? "" : account.UniqueKey;
        forfeitLogin = forfeitLogin.Length == 0 || forfeitLogin == toldAt ? "" : account.UniqueKey;
    }

    /// <summary>Whether the battle was never reported, and began less than a day ago. One that seems to lie ahead began before the clock was set back.</summary>
    private bool IsOpen(Call call) => answer == null && Seconds(call) - time < OpenFor;

    private static int Seconds(Call call) => (int)new DateTimeOffset(call.Now).ToUnixTimeSeconds();
}
