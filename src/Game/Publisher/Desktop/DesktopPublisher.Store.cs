using System.Globalization;
using System.Text.Json.Nodes;
using Stagecraft;
using ZenvoPlus;

namespace Hollin.TovRPG;

// The store, in which the player pays with pocket money.
public sealed partial class DesktopPublisher
{
    private PlayStore store = null!;

    /// <summary>The secret with which the store signs its receipts.</summary>
    private string appSecret = "";

    /// <summary>Gets a product and its price, and answers whether the purchase goes on. Without a window each one does.</summary>
    public Action<string, string, Action<bool>> AskPurchase { get; set; } = static (_, _, answer) => answer(true);

    /// <summary>How much pocket money comes on which day of the week, as in "₩6,000 comes every Friday".</summary>
    public string WeeklyMoneyText
    {
        get
        {
            // The names of the days count from 0 for Monday.
            int day = ((int)store.MoneyDay(Stage.Clock.Now) + 6) % 7;
            return Tov_Language.STR("value_store_weekly", PriceText(PocketMoney.AWeek), Tov_Language.STR($"value_week_{day}"));
        }
    }

    /// <summary>What the player can spend in the store, as the store writes it.</summary>
    public string MoneyText => PriceText(store.Money(Stage.Clock.Now));

    /// <summary>A number that changes whenever a purchase may have changed <see cref="MoneyText"/>. It stays the same when the week's money comes.</summary>
    public int MoneyChanges => memory.Changes;

    /// <summary>Whether the player can get a product, because there is enough pocket money or because it has been paid for already.</summary>
    public bool CanPay(string product) => store.CanPay(member, product, Stage.Clock.Now);

    /// <summary>Gives as much pocket money as can be saved, for accounts that are made to try things out.</summary>
    public void FillPurse() => store.FillPurse(Stage.Clock.Now);

    public void getPriceLocalization(string[] productIds)
    {
        var prices = new JsonObject();
        foreach (string product in productIds)
        {
            if (PlayStore.PriceOf(product) is { } price)
            {
                prices[product] = PriceText(price);
            }
        }

        if (prices.Count > 0)
        {
            // In spite of its name, "price_old" has the present prices.
            AnswerRecord(Constants.MainKey, "onPriceLocalization", new { value = new { price_old = prices } });
        }
        else
        {
            Answer(Constants.MainKey, "onPriceLocalizationFail", Constants.RESPONSE_LOGIC_FAIL);
        }
    }

    public bool purchase(string storeInAppId)
    {
        if (PlayStore.PriceOf(storeInAppId) is not { } price)
        {
            Log.Error($"The store doesn't sell {storeInAppId}");
            Answer(Constants.MainKey, "onPurchaseFail", Constants.RESPONSE_LOGIC_FAIL);
            return false;
        }

        AskPurchase(storeInAppId, PriceText(price), agreed =>
        {
            if (!agreed)
            {
                Answer(Constants.MainKey, "onPurchaseFail", Constants.RESPONSE_USER_CANCEL);
            }
            else if (store.Take(member, storeInAppId, Stage.Clock.Now, appSecret) is { } order)
            {
                AnswerRecord(Constants.MainKey, "onPurchase", new { response_code = Constants.ResponseCode.SUCCESS, value = order });
            }
            else
            {
                if (CanPay(storeInAppId))
                {
                    // The game only says that nothing was bought, and not why.
                    StorageFault.OfSave(Stage).Tell(Stage);
                }

                Answer(Constants.MainKey, "onPurchaseFail", Constants.RESPONSE_MARKET_FAIL);
            }
        });
        return true;
    }

    public void retryUnfinishedPurchase(string key)
    {
        Order[] orders = [.. store.Unfinished(member, appSecret)];
        AnswerRecord(key, "onRetryUnfinishedPurchase", new { response_code = Constants.ResponseCode.SUCCESS, value = orders });
    }

    public void finishPurchase(string purchaseId, string payId)
    {
        if (!store.Finish(purchaseId, payId))
        {
            Log.Warn($"The order {payId} of {purchaseId} is unknown or can't be stored as finished.");
        }
    }

    private static string PriceText(int won) => string.Create(CultureInfo.InvariantCulture, $"₩{won:N0}");
}
