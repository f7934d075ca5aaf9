using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>Spends gems on heroes: it draws eleven whenever it can, and single ones only for missions. It never pays money.</summary>
internal sealed class DrawingHeroes(Visit visit) : Habit(visit)
{
    /// <summary>The two offers, by their places in the shop.</summary>
    private const int Eleven = 0, One = 1;

    /// <summary>
    /// The offer that the player takes next, or null. Eleven heroes at once are cheaper, so a single one is drawn only if a mission asks for it.
    /// </summary>
    private static int? NextOffer
    {
        get
        {
            if (CanDraw(Eleven))
            {
                return Eleven;
            }

            return Wishes.Include(MissionEvent.HeroDrawn) && CanDraw(One) ? One : null;
        }
    }

    public override void Follow()
    {
        while (NextOffer is { } offer)
        {
            Ways.FromLobby<Tov_ShopMenuUI>("shop");
            Tov_ShopPanel_Gatcha draws = Ways.Open<Tov_ShopPanel_Gatcha>("toDraws");
            Hands.Tap(draws.cards[offer].buy.Node);
            Hands.Confirm<Tov_Popup_GotchaConfirm>();
            Hands.Repeat("the end of the draw", () => draws.effect is not { IsShown: true }, Hands.PressBack);
            if (draws.gauges[Tov_ShopPanel_Gatcha.HeroGauge].IsFull)
            {
                Hands.Tap("heroGauge");
                Hands.Settle();
            }
        }
    }

    private static bool CanDraw(int offer)
    {
        ShopData.Param row = Data.GetShopData((int)Tov_ShopType.Gotcha)[offer];
        return Player.Amount(Tov_Property.Gem) >= row.cost && Player.heroInven.Count + row.count <= Player.heroInven.MaxCount;
    }
}
