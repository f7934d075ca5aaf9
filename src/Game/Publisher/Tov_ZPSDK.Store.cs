using ZenvoPlus;

namespace Hollin.TovRPG;

// The store. Each action gets whether the call went well, and the answer's text.
public sealed partial class Tov_ZPSDK
{
    /// <summary>Asks for the prices of products in the player's currency.</summary>
    public void GetPriceLocalize(string[] productID, Action<bool, string> actionResult) =>
        Bridge.GetPriceLocalization(productID, Handler("GetPriceLocalization", actionResult));

    /// <summary>Asks for purchases that were paid but never finished, so that the game can credit them.</summary>
    public void RetryUnfinishedPurchase(Action<bool, string> actionResult)
    {
        ZPUtils.Log("ZP::show retryUnfinishedPurchase");
        Bridge.RetryUnfinishedPurchase(Handler("retryUnfinishedPurchase", actionResult));
    }

    /// <summary>Buys a product in the store that <see cref="ZenvoPlusSettings.AndroidMarket"/> names.</summary>
    public void PurchaseGoogle(string pid, Action<bool, string> actionResult)
    {
        ZPUtils.Log($"ZP::Purchase storeInAppId - {pid}");
        Bridge.Purchase(pid, Handler("Purchase", actionResult));
    }

    /// <summary>Tells the store that a purchase is done. Call it once the game server has credited the goods.</summary>
    public void FinishPurchase(string pid, string payId) => Bridge.FinishPurchase(pid, payId);

    private static ZPEventHandler Handler(string call, Action<bool, string> result) => new()
    {
        Success = answer =>
        {
            ZPUtils.Log($"{call} succ: {answer}");
            result(true, answer);
        },
        Fail = answer =>
        {
            ZPUtils.Log($"{call} fail: {answer}");
            result(false, answer);
        },
    };
}
