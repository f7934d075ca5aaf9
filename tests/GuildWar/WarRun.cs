using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Tests.Guilds;

namespace Tests.GuildWar;

/// <summary>Ways into the guild war for tests. Wars begin on Monday and on Thursday, and their ships set sail at 14:00.</summary>
internal static class WarRun
{
    /// <summary>From the sea to the squad that will fight the enemy beside the player's ship.</summary>
    public const string ToSquad = """
        tap myShip
        tap attack
        tap takenCell
        tap fight
        """;

    /// <summary>Waits until the map has asked the server again, which it does every five seconds.</summary>
    public const string MapIsRenewed = "sleep 6";

    /// <summary>Opens the map at the start of the war, in which the player has the ships of <see cref="WarGifts.JoinWar"/>.</summary>
    public static GameRun AtSea(Action<War, Ship, Ship>? change = null)
    {
        var game = GameRun.Grown(7, call =>
        {
            (War war, Ship mine, Ship enemy) = call.JoinWar();
            call.SetAmount(Tov_Property.Gem, 500);
            change?.Invoke(war, mine, enemy);
        });
        game.Now = WarClock.At(game.Now).WarBegins;
        game.Play($"""
            {GuildRun.ToHub}
            tap warDoor
            wait Popup_GuildWarMatch 30
            key back
            """);
        return game;
    }

    public static Tov_WarMap Map(this GameRun game) => game.Stage.Roots.Select(static root => root.Get<Tov_WarMap>()).OfType<Tov_WarMap>().Single();

    /// <summary>Changes the war behind the client's back.</summary>
    /// <param name="change">Gets the war, the player's ship and the enemy beside it, which is the weakest one.</param>
    public static void ChangeWar(this GameRun game, Action<War, Ship, Ship> change) => game.Change(call =>
    {
        (War war, Ship mine) = call.MyWar();
        change(war, mine, war.theirs.ships.MinBy(static ship => ship.power)!);
    });

    /// <summary>Waits for a text that may take a while.</summary>
    public static void WaitFor(this GameRun game, string text) => game.Play($"wait \"{text}\" 30");

    /// <summary>The price in gems of a shortcut that was bought so many times before.</summary>
    public static int Price(WarShortcut kind, int boughtBefore) => Tov_Data.Instance.GetWarReduceItemData((int)kind, boughtBefore)!.value;
}
