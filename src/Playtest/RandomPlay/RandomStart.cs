using Hollin.TovRPG;
using Hollin.TovRPG.Server;

namespace Playtest;

/// <summary>The account on which a random player begins, and what it is most curious about. The seeds take them in turn.</summary>
/// <param name="Days">For how long the account has played.</param>
/// <param name="Name">What else is special about it.</param>
/// <param name="Prepare">Makes it so. Without it the player begins in an empty folder, with the download.</param>
/// <param name="Liking">A pattern for the paths of the controls that the player tries first and more often than others.</param>
internal sealed record RandomStart(int Days, string Name, Action<Call>? Prepare, string? Liking = null)
{
    private const string Campaign = "Lobby/world|setOff|^map/|ScenarioSlot/.*start|ResultUI", War = "Lobby/world|World/guild$|warDoor|^WarMap|^WarBattle|GuildWarSlot.*ok";

    private static readonly RandomStart[] All =
    [
        new(0, "at the first start", null, Campaign),
        new(7, "in a guild", static call => Settle(call).JoinGuild()),
        new(60, "leading a guild", static call => Settle(call).LeadGuild(), "Lobby/world|[gG]uild"),
        new(7, "at war", GoToWar, War) { Hours = 7 },
        new(60, "without a guild", static call => Settle(call), "Lobby/equip|^Equip|EquipmentLevelUp"),
        new(0, "after the guide", static _ => { }, Campaign),
        new(7, "with one squad only", static _ => { }, "Lobby/world|[eE]xplor"),
        new(60, "at war", GoToWar, War) { Hours = 7 },
        new(7, "in the arena", static call => Settle(call), "Lobby/world|arena|PVP"),
        new(60, "with full inventories", static call => Settle(call).FillInventories(), "[hH]ero"),
    ];

    /// <summary>How much later than on Monday at 09:00 it begins.</summary>
    private int Hours { get; init; }

    public static RandomStart Of(int seed) => All[(seed - 1) % All.Length];

    public GameRun Begin(int seed)
    {
        if (Prepare != null)
        {
            return GameRun.Grown(Days, Prepare, seed, popups: true, GameRun.Start.AddHours(Hours));
        }

        var game = new GameRun(downloads: true) { Seed = seed, ShowsDayPopups = true };
        game.StartServer();
        game.Restart();
        return game;
    }

    /// <summary>A player who deletes the account gets another one, perhaps on a day without a war.</summary>
    private static void GoToWar(Call call)
    {
        if (Settle(call).Today == GameRun.Start.Date)
        {
            call.JoinWar(fullFleets: true);
        }
    }

    /// <summary>Gives the account what a regular player has: squads for all modes, friends, a box in the mail, expeditions and a draw's full gauge.</summary>
    private static Call Settle(Call call)
    {
        call.JoinArena(score: 600, fame: 30);
        call.CopyCampaignSquad(SquadBook.WeekDungeon);
        call.JoinTower();
        call.GiveFriends(5);
        call.GiveLetter(Tov_Property.RandomMaterialBox, 2);
        call.SendExpeditions();
        call.Get<Draws>().heroes.gauge = DrawRules.FullGauge;
        return call;
    }
}
