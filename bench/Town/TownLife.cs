using Hollin.TovRPG;
using Hollin.TovRPG.Server;

namespace Bench.Town;

/// <summary>
/// One player's first weeks in a town that is as old as the player, on the server alone. The player grows by the usual curve on each day of play, and joins
/// the guild that is recommended first, or founds one. How battles end is drawn (<see cref="Odds"/>).
/// </summary>
internal sealed class TownLife : IDisposable
{
    /// <summary>How many days the player stays away, if the <see cref="Lifestyle"/> says so.</summary>
    private const int DaysAway = 30;

    /// <summary>The hours at which the player looks in. They are the same as in the bench that plays a month.</summary>
    private static readonly int[] Hours = Month.Visit.Hours;

    private readonly TownServer server;
    private readonly Random dice;

    /// <summary>The last day before the player stays away. Half of them play for a few days until then, and the others for three weeks.</summary>
    private readonly int lastDay;

    /// <summary>The days of play after which others are as far as this player is now. <see cref="TownServer.Join"/> gives the account its first one.</summary>
    private int played = 1;

    /// <summary>The running war.</summary>
    private WarRecord? war;

    public TownLife(int seed, Lifestyle lifestyle)
    {
        Lifestyle = lifestyle;
        dice = new Random(seed);
        lastDay = seed % 2 == 0 ? 6 : 20;

        // The players begin on all days of the week.
        server = new TownServer(new DateTime(2026, 5, 4, Hours[^1], 0, 0).AddDays(seed), seed);
        server.Join();
    }

    public Lifestyle Lifestyle { get; }

    public List<WarRecord> Wars { get; } = [];

    public List<ContestRecord> Contests { get; } = [];

    public List<DuelRecord> Duels { get; } = [];

    /// <summary>The player's place in the arena on the evening of each day on which they have fought there.</summary>
    public Dictionary<int, int> Places { get; } = [];

    public void Dispose() => server.Dispose();

    public void Run(int days)
    {
        // The account comes into being on the evening of the first day.
        DateTime first = server.Now.Date;
        for (int day = 1; day <= days; day++)
        {
            bool isAway = Lifestyle.StaysAway && day > lastDay && day <= lastDay + DaysAway;
            foreach (int hour in isAway ? [] : Hours.Where(hour => day > 1 || hour == Hours[^1]))
            {
                server.Now = first.AddDays(day - 1).AddHours(hour);
                Visit(day);
            }

            if (!isAway)
            {
                played++;
                server.Do(Grow);
            }
        }
    }

    /// <summary>Gives the player what somebody has after as many days of play.</summary>
    private void Grow(Call call)
    {
        ProgressCurve.Param goal = call.Table<ProgressCurve>().At(played);
        call.Get<HeroBook>().list.Clear();
        call.Get<EquipBook>().list.Clear();
        call.Get<Mailbox>().letters.Clear();
        GrownAccount.GrowProgress(goal, call);
        GrownAccount.GrowHeroes(goal, call);
        call.CopyCampaignSquad(SquadNumber.Arena);
        call.CopyCampaignSquad(SquadNumber.GuildWar);
    }

    private void Visit(int day)
    {
        if (server.Do(static call => call.Get<CampaignBook>().Won < UnlockStage.Guild))
        {
            return;
        }

        if (server.Do(static call => GuildHall.OwnGuild(call) == null) && Lifestyle.Founds)
        {
            server.Do(static call => call.SetAmount(Tov_Property.GoldCoin, Tov_GuildManager.GuildMakeCost));
            server.Ask(new Tov_NetGuildMake { data = { name = "Moonlit", open = GuildJoining.AtOnce } });
        }
        else if (server.Do(static call => GuildHall.OwnGuild(call) == null))
        {
            int guild = server.Ask(new Tov_NetGuildRecommend()).Answer.guild_list.First(static row => row.open == GuildJoining.AtOnce).guild_key;
            server.Ask(new Tov_NetGuildJoin { data = { guild_key = guild } });
        }

        server.Do(call => HearOfContest(day, call));
        if (Lifestyle.Fights && server.Now.Hour == Hours[^1])
        {
            server.Do(Raid);
            server.Do(call => Duel(day, call));
        }

        server.Do(call => LookAtWar(day, call));
        if (Lifestyle.Fights && war != null)
        {
            new Sailing(server, dice).Go(war);
        }
    }

    private void HearOfContest(int day, Call call)
    {
        Guild guild = GuildHall.OwnGuild(call)!;
        Membership membership = call.Get<Membership>();
        if (membership.contestResult is { my_guild_match: { } match })
        {
            Contests.Add(new ContestRecord(day, match.winner_guild_key == guild.key));
            membership.contestResult = null;
        }
    }

    /// <summary>Fights one raid, as the players of the month do every day.</summary>
    private void Raid(Call call)
    {
        int power = call.Get<SquadBook>().Power(SquadNumber.Campaign1, call);
        if (power >= Tov_GuildRaidPage.EnterPowerScore)
        {
            GuildHall.OwnGuild(call)!.Require(call.UserKey).AddRaid((int)Odds.RaidScore(power, dice) * Tov_RaidManager.ScorePerPoint);
        }
    }

    /// <summary>Fights the day's five fights in the arena.</summary>
    private void Duel(int day, Call call)
    {
        for (int i = 0; i < Tov_PvpManager.FightsForReward && call.Get<CampaignBook>().Won >= UnlockStage.Arena; i++)
        {
            var mode = ArenaMode.UpToDate(call);
            RankedPlayer rival = mode.FindOpponent();
            Resident resident = Hollin.TovRPG.Server.Town.UpToDate(call).Find(rival.Key)!;
            int power = resident.Power(call);
            bool isWon = Odds.IsWon((int)mode.Strength, (int)(power * resident.DuelFactor(call)), dice);
            Duels.Add(new DuelRecord(day, IsEven: mode.StrengthStars(power * ArenaMode.UsualDuelFactor) == 2, isWon));
            mode.Standing.takesPart = true;
            mode.Standing.defendedUntil = call.Now;
            mode.Standing.fighting = rival;
            mode.EndFight(stars: isWon ? 3 : 0);
            Places[day] = mode.Rank();
        }
    }

    /// <summary>Hears how the last war has ended, and sees who sails in the present one.</summary>
    private void LookAtWar(int day, Call call)
    {
        War? running = War.UpToDate(GuildHall.OwnGuild(call)!, call);
        Captain captain = call.Get<Captain>();
        if (captain.result is { match: { } match })
        {
            if (war != null && war.Season == match.season_idx)
            {
                war.IsWon = match.winner_guild_key == match.my_guild_key;
                Wars.Add(war);
            }

            war = null;
            captain.result = null;
        }

        if (war == null && running is { HasSailed: true } && running.ours.Find(call.UserKey) is { } mine)
        {
            // The rivals stand first in the list, before an enemy for each resident. A full fleet leaves room for only one, and a latecomer has none.
            int residents = running.ours.ships.Count(static ship => !ship.IsReal);
            int[] rivals = [.. running.theirs.ships.SkipLast(residents).Select(static ship => ship.power).Order()];
            double rival = rivals.Length > 0 ? rivals[rivals.Length / 2] : 0;
            war = new WarRecord(running.season, day, rival / Math.Max(1, mine.power));
        }
    }
}
