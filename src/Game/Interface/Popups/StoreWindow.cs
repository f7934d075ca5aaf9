using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Asks the player before a purchase whether to buy. It lies over everything else, shows the pocket money, and offers no purchase that costs more.
/// </summary>
public sealed class StoreWindow : Component
{
    public Text product, price, money;
    public Button pay, refuse;

    /// <param name="productId">The product's id in the store.</param>
    /// <param name="priceText">The price with its currency.</param>
    /// <param name="answered">Gets whether the player buys.</param>
    public static void Open(string productId, string priceText, Action<bool> answered)
    {
        if (Tov_AssetLoader.Instance.InstantiateFromFile("popup", "store")?.Get<StoreWindow>() is not { } window)
        {
            answered(false);
            return;
        }

        window.product.Value = Tov_Language.STR_Data(PlayStore.NameOf(productId));
        window.price.Value = priceText;
        DesktopPublisher publisher = window.Stage.Service<DesktopPublisher>();
        bool canPay = publisher.CanPay(productId);
        string sentence = canPay ? "value_store_money" : "value_store_short";
        window.money.Value = Tov_Language.STR(sentence, publisher.MoneyText, publisher.WeeklyMoneyText);
        if (!canPay)
        {
            window.price.Style = PriceButton.ShortStyle;

            // Only the button that refuses is left, in the middle.
            window.pay.Node.SetActive(false);
            window.refuse.Keys = ButtonKeys.EnterOrBack;
            window.refuse.Node.LocalPosition = window.refuse.Node.LocalPosition with { X = 0 };
        }

        window.pay.Click.Add(() => window.Close(answered, buys: true));
        window.refuse.Click.Add(() => window.Close(answered, buys: false));
    }

    private void Close(Action<bool> answered, bool buys)
    {
        Node.Destroy();
        answered(buys);
    }
}
