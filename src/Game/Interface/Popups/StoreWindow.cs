using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Declines a purchase that costs more than the pocket money that is left. It lies over everything else, and names both. Any other purchase goes on at once,
/// since the game has just shown the price and asked.
/// </summary>
public sealed class StoreWindow : Component
{
    public Text product, price, money;
    public Button ok;

    /// <param name="productId">The product's id in the store.</param>
    /// <param name="priceText">The price with its currency.</param>
    /// <param name="answered">Gets whether the player buys.</param>
    public static void Open(string productId, string priceText, Action<bool> answered)
    {
        DesktopPublisher publisher = Stage.Current.Service<DesktopPublisher>();
        if (publisher.CanPay(productId))
        {
            answered(true);
        }
        else if (Tov_AssetLoader.Instance.InstantiateFromFile("popup", "store")?.Get<StoreWindow>() is { } window)
        {
            window.product.Value = Tov_Language.STR_Data(PlayStore.NameOf(productId));
            window.price.Value = priceText;
            window.money.Value = Tov_Language.STR("value_store_short", publisher.MoneyText, publisher.WeeklyMoneyText);
            window.ok.Click.Add(() =>
            {
                window.Node.Destroy();
                answered(false);
            });
        }
        else
        {
            answered(false);
        }
    }
}
