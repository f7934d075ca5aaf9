using Stagecraft;

namespace Hollin.TovRPG;

// Credits purchases that were cut off after the store had taken the order.
public sealed partial class Tov_PurchaseManager
{
    /// <summary>Whether the last search for unfinished purchases is over.</summary>
    [State]
    public bool restoreEnd;

    /// <summary>The orders that the last search for unfinished purchases has found.</summary>
    [State]
    public ZPPurchaseResultData[] restorePurchaseData = [];

    /// <summary>Holds the busy sign while unfinished purchases are looked for and credited.</summary>
    private IDisposable? restoring;

    /// <summary>Credits purchases that the store has taken but the server doesn't know of. <see cref="restoreEnd"/> tells when that is done.</summary>
    public void CheckRestoreItem()
    {
        // While a purchase is under way, its order would count as unfinished too.
        if (restoring == null && buying == null)
        {
            restoreEnd = false;
            restoring = BusySign.Hold();
            Store.RetryUnfinishedPurchase(RetryPurchaseResult);
        }
    }

    private void RetryPurchaseResult(bool success, string text)
    {
        if (!IsDestroyed)
        {
            restorePurchaseData = success && Wire.TryRead(text, out ZPRestorePurchaseResponse? answer) && answer.value is { } orders ? orders : [];
            StartRoutine(RestorePurchase());
        }
    }

    private IEnumerator<Wait> RestorePurchase()
    {
        foreach (ZPPurchaseResultData order in restorePurchaseData)
        {
            purchaseResultData = order;

            // The store doesn't know the item's number in the cash shop, and the server doesn't need it: it finds the goods by their product id.
            yield return RequestPurchaseCash(cashItem: 0, order);
        }

        restoring?.Dispose();
        restoring = null;
        restoreEnd = true;
    }
}
