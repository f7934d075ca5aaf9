using Hollin.TovRPG.Server;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The tabs of the shop, and their popups. In the steps, "gone busy" waits until the server has answered.</summary>
internal sealed class ShopPages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("gold", ""),
        Page("gold-question", "tap GoldShop2/buy"),
        Page("gems", "tap toGems"),
        Page("gems-question", "tap toGems\ngone busy\ntap GemShop1/buy"),
        new GamePage("shop-store")
        {
            Menu = Tov_MenuType.Shop,

            // The first purchase leaves too little for the second.
            Steps = "tap toGems\ngone busy\ntap GemShop4/buy\ntap ok\ntap Popup_Message/ok\ntap GemShop4/buy\ntap ok\nwait Store",
            StaysBusy = true,
        },
        Page("terms", "tap toGems\ngone busy\ntap terms"),

        // One purchase sells these goods out, and the page shows that too.
        Page("items", "tap toItems\ngone busy\ntap ItemShop1/buy\ntap ok\nwait Popup_Message\nkey back", seconds: 2),
        Page("item-question", "tap toItems\ngone busy\ntap ItemShop2/buy"),
        Page("stamps", "tap toItems\ngone busy\ntap stampInfo"),
        Page("draws", "tap toDraws"),
        Page("draw-question", "tap toDraws\ngone busy\ntap elevenHeroes/buy"),
        Page("draw-bonus", "tap toDraws\ngone busy\ntap heroGauge/claim\nwait prize", seconds: 2),
        Page("odds-heroes", "tap odds"),
        Page("odds-others", "tap odds\ntap piecePage"),
        Page("odds-boxes", "tap odds\ntap boxPage"),
        Page("odds-combining", "tap odds\ntap combinePage"),
        Page("events", "tap toEvents"),
    ];

    /// <param name="name">Follows "shop-".</param>
    private static GamePage Page(string name, string steps, float seconds = 1) =>
        new($"shop-{name}") { Menu = Tov_MenuType.Shop, Prepare = HaveDrawn, Steps = steps, Seconds = seconds };

    /// <summary>Gives the player gems, and gauges that some draws have filled.</summary>
    private static void HaveDrawn(Call call)
    {
        call.SetAmount(Tov_Property.Gem, 1645);
        Draws draws = call.Get<Draws>();
        (draws.heroes.count, draws.heroes.gauge) = (4, 55);
        (draws.equipment.count, draws.equipment.gauge) = (1, 12);
    }
}
