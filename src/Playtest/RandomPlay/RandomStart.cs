using Hollin.TovRPG;
using Hollin.TovRPG.Server;

namespace Playtest;

/// <summary>The account on which a random player begins, and what it is most curious about. The seeds take them in turn.</summary>
/// <param name="Days">For how many days the account has played.</param>
/// <param name="Name">What else is special about it.</param>
/// <param name="Prepare">Makes it so. Without it the player begins in an empty folder, with the download.</param>
/// <param name="Liking">A pattern for the paths of the controls that the player tries first and more often than others.</param>
internal sealed record RandomStart(int Days, string Name, Action<Call>? Prepare, string? Liking = null)
{
    /// <summary>The liking of a player who wants to get on in the campaign.</summary>
    private const string Campaign = "Lobby/world|setOff|^map/.*stage|ScenarioSlot/.*start|ResultUI";

    private static readonly RandomStart First = new(0, "at the first start", null, Campaign);

    /// <summary>The starts in the order in which the seeds take them. Some come again, as another seed plays another game on them.</summary>
    private static readonly RandomStart[] All =
    [
        First,
        new(7, "in a guild", JoinRaiders, "Lobby/world|World/guild$|raid"),
        Leader(60),
        AtWar(7),
        Smith(60),
        new(0, "after the guide", static _ => { }, Campaign),
        Newcomer(7),
        AtWar(60),
        Duellist(7),
        new(60, "with full inventories", static call => Settle(call).FillInventories(), "[hH]ero"),
        First,
        Leader(7),
        Smith(7),
        AtWar(7),
        Duellist(60),
        Smith(60),
        Newcomer(60),
        AtWar(60),
        new(0, "after the guide", static _ => { }),
        new(60, "in a guild", JoinRaiders, "Lobby/world|World/guild$|raid"),
    ];

    /// <summary>The hours from Monday at 09:00 until the game begins.</summary>
    private int Hours { get; init; }

    /// <summary>Whether the world still announces its modes, so that their guides haven't spoken yet.</summary>
    private bool MeetsGuides { get; init; }

    /// <summary>The start that belongs to a seed, from 1.</summary>
    public static RandomStart Of(int seed) => All[(seed - 1) % All.Length];

    /// <summary>Starts a game with such an account.</summary>
    public GameRun Begin(int seed)
    {
        if (Prepare == null)
        {
            var empty = new GameRun(downloads: true) { Seed = seed, ShowsDayPopups = true };
            empty.StartServer();
            empty.Restart();
            return empty;
        }

        GameRun game = GameRun.Grown(Days, Prepare, seed, popups: true, GameRun.Start.AddHours(Hours));
        if (MeetsGuides)
        {
            string[] seen = [.. UnlockStage.All.Select(UnlockStage.AnnouncedKey), .. Tov_TutorialManager.ModeGuides.Keys.Select(PreferenceKey.GuideSeen)];
            Array.ForEach(seen, game.Stage.Preferences.Delete);
        }

        return game;
    }

    private static RandomStart Leader(int days) =>
        new(days, "leading a guild", static call => Settle(call).LeadGuild().Require(call.UserKey).AddRaid(10_000), "Lobby/world|[gG]uild");

    private static RandomStart Newcomer(int days) =>
        new(days, "new to all modes", static call => call.Get<PlayerProgress>().SetTutorial((int)TutorialType.End), "Lobby/world|^World/") { MeetsGuides = true };

    /// <summary>An account without tickets, so that the arena and the first tower ask for gems instead.</summary>
    private static RandomStart Duellist(int days) =>
        new(days, "without tickets", SpendTickets, "Lobby/world|World/(arena|tower)|^Arena/(formation/find|match)|/climb");

    private static RandomStart Smith(int days) => new(days, "with a rich forge", FillForge, "Lobby/equip|^Equip/|EquipmentLevelUp");

    /// <summary>An account whose game begins at 16:00, two hours after the fleets have sailed.</summary>
    private static RandomStart AtWar(int days) =>
        new(days, "at war", GoToWar, "Lobby/world|World/guild$|warDoor|^WarMap/(myShip|.*Range)|orders/|^WarBattle|GuildWarSlot.*ok") { Hours = 7 };

    private static void SpendTickets(Call call)
    {
        ModeTickets tickets = ArenaMode.UpToDate(Settle(call)).Tickets;
        tickets.Take(tickets.Left(call), call);
        TowerBook towers = call.Get<TowerBook>();
        towers.plays.Add(towers.PlaysLeft(0, call), call);
    }

    /// <summary>Fills the inventories, and brings the equipment to the level before its last one. The last upgrade fails most often.</summary>
    private static void FillForge(Call call)
    {
        Settle(call).FillInventories();
        call.Give(Tov_Property.GoldCoin, 5_000_000);
        foreach (UserEquipData row in call.Get<EquipBook>().list)
        {
            var piece = Tov_InvenEquipData.From(row);
            piece.SetData();
            row.reinforce = Math.Max(0, piece.maxLevel - 1);
        }
    }

    /// <summary>Puts the player into a guild, with a score in the raid. Only a member who has scored sees the end of its season.</summary>
    private static void JoinRaiders(Call call) => Settle(call).JoinGuild().Require(call.UserKey).AddRaid(10_000);

    /// <summary>Puts the player among enemies and cards, with a squad that has grown since the fleets were matched.</summary>
    private static void GoToWar(Call call)
    {
        // A player who deletes the account gets a new one, which is prepared here too. By then it may be a day without a war.
        if (Settle(call).Today != GameRun.Start.Date)
        {
            return;
        }

        // The cards float around the ship.
        (War war, Ship mine, _) = call.JoinWar(fullFleets: true);
        foreach (int column in (int[])[-2, 0, 2])
        {
            foreach (int row in (int[])[-2, -1, 1, 2])
            {
                war.floating.Add(new() { x = mine.cell.X + column, y = mine.cell.Y + row, tid = WarCards.Pick(WarCards.Cards, call.Random.NextDouble(), call) });
            }
        }

        HeroBook heroes = call.Get<HeroBook>();
        IEnumerable<HeroCopy> matched = call.Get<SquadBook>().Of(SquadNumber.GuildWar).Select(key => heroes.Of(key)!);
        int[] squad = [.. matched.Select(hero => call.GiveHero(hero.hero, 2 * hero.level).key)];
        call.Get<SquadBook>().Set(SquadNumber.GuildWar, squad, call);
    }

    /// <summary>
    /// Gives the account what a regular player has: squads for the arena, the dungeons and the first tower, friends, a box in the mail, expeditions and a
    /// draw's full gauge.
    /// </summary>
    private static Call Settle(Call call)
    {
        call.JoinArena(score: 600, fame: 30);
        call.CopyCampaignSquad(SquadNumber.WeekDungeon);
        call.JoinTower();
        call.GiveFriends(5);
        call.GiveLetter(Tov_Property.RandomMaterialBox, 2);
        call.SendExpeditions();
        call.Get<Draws>().heroes.gauge = DrawRules.FullGauge;
        return call;
    }
}
