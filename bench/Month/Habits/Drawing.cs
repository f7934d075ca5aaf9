using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>Spends gems on heroes alone: eleven whenever it can, and single ones for missions. It never pays money.</summary>
internal sealed class Drawing(Visit visit) : Habit(visit)
{
    private const int Eleven = 0, One = 1;

    /// <summary>Eleven heroes at once are cheaper, so a single one is drawn only when a mission asks for it.</summary>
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
            if (draws.gauges[0].IsFull)
            {
                Hands.Tap("heroGauge");
                Hands.Settle();
            }
        }
    }

    private static bool CanDraw(int offer) =>
        Data.GetShopData((int)Tov_ShopType.Gotcha)[offer] is var row && Player.cash >= row.cost && Player.heroInven.Count + row.count <= Player.heroInven.MaxCount;
}
