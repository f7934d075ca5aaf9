using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;

namespace Tests.Shop;

/// <summary>Steps that the tests of shop and mailbox share.</summary>
internal static class ShopPlay
{
    /// <summary>Takes all gifts out of the mailbox, from within the shop.</summary>
    public const string CollectMail = """
        tap toMail
        tap takeAll
        wait noMail
        tap closeMail
        """;

    /// <summary>Begins in a tab of the shop, with an empty mailbox.</summary>
    public static GameRun InShop(Tov_ShopType tab, Action<Call>? prepare = null, int days = 7)
    {
        GameRun game = GameRun.Grown(days, call =>
        {
            call.Get<Mailbox>().letters.Clear();
            prepare?.Invoke(call);
        });

        // The lobby may have news for the player.
        while (Tov_MessageManager.Instance.BackKey())
        {
            game.Stage.RunSeconds(0.5f);
        }

        Tov_MainUI.Instance.ShopMenu((int)tab);
        game.Play("""
            wait Shop
            gone busy
            """);
        return game;
    }

    /// <summary>Presses the back key until the presentation of a draw is over.</summary>
    public static void WatchDraw(GameRun game)
    {
        const int MostPresses = 30;
        for (int press = 0; press < MostPresses && NodeFinder.Find(game.Stage, "GachaFx") != null; press++)
        {
            game.Play("key back");
        }

        game.Play("gone GachaFx");
    }
}
