using Hollin.TovRPG;
using Hollin.TovRPG.Server;

namespace Playtest;

/// <summary>The account on which a random player begins. The seeds take them in turn.</summary>
/// <param name="Days">For how long it has played.</param>
/// <param name="Name">What else is special about it.</param>
/// <param name="Prepare">Makes it so. Without it the player begins at the very first start, and has no account yet.</param>
internal sealed record RandomStart(int Days, string Name, Action<Call>? Prepare)
{
    private static readonly RandomStart[] All =
    [
        new(0, "at the first start", null),
        new(7, "in a guild", static call => Settle(call).JoinGuild()),
        new(60, "leading a guild", static call => Settle(call).LeadGuild()),
        new(7, "at war", static call => GoToWar(Settle(call))) { Hours = 5 },
        new(60, "without a guild", static call => Settle(call)),
        new(0, "after the guide", static _ => { }),
        new(7, "without a guild", static _ => { }),
        new(60, "at war", static call => GoToWar(Settle(call))) { Hours = 5 },
        new(7, "leading a guild", static call => Settle(call).LeadGuild()),
        new(60, "with full inventories", static call => Settle(call).FillInventories()),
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

        var game = new GameRun { Seed = seed };
        game.StartServer();
        game.Restart();
        return game;
    }

    /// <summary>A player who deletes the account gets another one, perhaps at a time without a war.</summary>
    private static void GoToWar(Call call)
    {
        if (call.Today == GameRun.Start.Date)
        {
            call.JoinWar();
        }
    }

    /// <summary>The modes get their squads.</summary>
    private static Call Settle(Call call)
    {
        call.JoinArena(score: 600, fame: 30);
        call.CopyCampaignSquad(SquadBook.WeekDungeon);
        call.JoinTower();
        call.GiveFriends(5);
        call.GiveLetter(Tov_Property.RandomMaterialBox, 2);
        return call;
    }
}
