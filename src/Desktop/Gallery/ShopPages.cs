using Hollin.TovRPG.Server;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The tabs of the shop, and their popups.</summary>
internal sealed class ShopPages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("gold", ""),
        Page("gold-question", "tap GoldShop2/buy"),
        Page("gems", "tap toGems"),
        Page("store", "tap toGems\ntap GemShop1/buy\ntap ok"),
        Page("items", "tap toItems\ntap ItemShop1/buy\ntap ok\nwait Popup_Message\nkey back", seconds: 2),
        Page("item-question", "tap toItems\ntap ItemShop2/buy"),
        Page("stamps", "tap toItems\ntap stampInfo"),
        Page("draws", "tap toDraws"),
        Page("draw-question", "tap toDraws\ntap elevenHeroes/buy"),
        Page("draw-bonus", "tap toDraws\ntap heroGauge/claim", seconds: 2),
        Page("odds-heroes", "tap odds"),
        Page("odds-others", "tap odds\ntap piecePage"),
        Page("events", "tap toEvents"),
    ];

    private static GamePage Page(string name, string steps, float seconds = 1) =>
        new($"shop-{name}") { Menu = Tov_MenuType.Shop, Prepare = HaveDrawn, Steps = steps, Seconds = seconds };

    private static void HaveDrawn(Call call)
    {
        call.SetAmount(Tov_Property.Gem, 1645);
        Draws draws = call.Get<Draws>();
        (draws.heroes.count, draws.heroes.gauge, draws.equipment.count, draws.equipment.gauge) = (4, 55, 1, 12);
    }
}
