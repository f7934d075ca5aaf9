using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;

namespace Tests.Events;

/// <summary>Steps that the tests of events and missions share.</summary>
internal static class EventPlay
{
    // Items that letters bring.
    public const int Gold = (int)Tov_Property.GoldCoin, Gems = (int)Tov_Property.Gem, Ticket = (int)Tov_Property.Ticket;
    public const int Elixir = (int)Tov_Property.Upgrade_1, PrismStones = (int)Tov_Property.Promotion_5;

    // Boxes that letters bring, with the ranks that may come out of them.
    public const int HeroBox = (int)Tov_Property.RandomHero1, HeroBoxB = (int)Tov_Property.HeroCoupon_2, HeroBoxA = (int)Tov_Property.HeroCoupon_3;
    public const int HeroBoxAS = (int)Tov_Property.Hero_AS, PieceBoxBA = (int)Tov_Property.EquipCoupon_BA;

    /// <summary>
    /// The seconds for which a test waits until the lobby has all that it asks for when it opens. No busy sign shows that, so there is nothing else to
    /// wait for.
    /// </summary>
    private const float LobbyLoads = 2;

    /// <summary>Agrees to a purchase, and closes the receipt.</summary>
    public const string Pay = """
        tap ok
        wait "It's yours!"
        gone busy
        tap ok
        gone Popup_Message
        """;

    /// <summary>A new account in its lobby, with an empty mailbox.</summary>
    public static GameRun Begin(Action<Call>? prepare = null, bool popups = false)
    {
        var game = GameRun.Grown(0, prepare, popups: popups);
        game.Stage.RunSeconds(LobbyLoads);
        game.TakeLetters();
        return game;
    }

    /// <param name="level">As the player reads it.</param>
    public static Action<Call> AtLevel(int level) => call => call.Get<PlayerProgress>().level = level - 1;

    /// <summary>Waits for what is on its way, then empties the mailbox and tells what it held.</summary>
    public static (int Item, int Count)[] TakeLetters(this GameRun game)
    {
        game.Play("""
            gone busy
            # Some requests show no busy sign.
            sleep 0.5
            """);
        (int, int)[] gifts = [];
        game.Change(call =>
        {
            gifts = [.. call.Get<Mailbox>().letters.SelectMany(static letter => letter.gifts).Select(static gift => ((int)gift.Item, gift.Count))];
            call.Get<Mailbox>().letters.Clear();
        });
        return gifts;
    }

    /// <summary>Lets some days pass without the game, and starts it again.</summary>
    public static void ComeBackIn(this GameRun game, int days)
    {
        game.Now += TimeSpan.FromDays(days);
        game.Reload();
        game.Stage.RunSeconds(LobbyLoads);
    }

    /// <summary>Presses a control in one cell of the list that shows, after scrolling to it.</summary>
    public static void TapCell<TCell>(this GameRun game, string list, int index, string control)
        where TCell : Component
    {
        game.Play($"""
            wait {list}/{control}
            gone busy
            sleep 0.3
            """);
        CellList cells = NodeFinder.Find(game.Stage, list)!.Get<CellList>()!;
        cells.ScrollTo(index);
        game.Stage.RunSeconds(0.1f);
        game.Stage.Tap(cells.Cells<TCell>().ElementAt(index).Node.FindBelow(control)!);
    }
}
