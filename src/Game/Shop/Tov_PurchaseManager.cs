using System.Globalization;
using System.Text.Json.Nodes;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Runs every purchase in the store: the store takes the order, the game server credits it, and only then the store is told that it is finished.
/// What was cut off in between is credited at the next visit of the lobby.
/// </summary>
public sealed partial class Tov_PurchaseManager : kISingleton<Tov_PurchaseManager>
{
    /// <summary>Values of <see cref="shopType"/>: how the server is asked to credit a purchase.</summary>
    private const int CashShop = 0, EventGoods = 100;

    /// <summary>The server's answer for a purchase that it has credited before. All that is left is to tell the store that it is done.</summary>
    public const int AlreadyCredited = -1200;

    /// <summary>The price texts by the store's product ids; null before the first <see cref="LoadPrice"/>.</summary>
    [State]
    public Dictionary<string, string>? priceList;

    /// <summary>
    /// What happens after a purchase, and after one that has credited nothing. The buying screen sets them before each purchase, and they are
    /// forgotten after it.
    /// </summary>
    [State]
    public Action? actionPurchaseFinished, actionPurchaseFailed;

    /// <summary>Runs after a purchase in the cash shop, and gets the number of times that the player has now bought the goods.</summary>
    [State]
    public Action<int>? actionPurchaseFinishedCount;

    /// <summary>The order that is being credited, or was credited last. Reserved: nothing reads it.</summary>
    [State]
    public ZPPurchaseResultData purchaseResultData = new();

    /// <summary>The purchase that is under way: how it is credited, and its number in the cash shop.</summary>
    [State]
    public int shopType, tid;

    /// <summary>The place of an event's goods in their offer. Reserved: nothing uses it, since the server finds them by their id at the store.</summary>
    [State]
    public int itemIndex;

    /// <summary>Holds the busy sign while a purchase is under way.</summary>
    private IDisposable? buying;

    private static Tov_ZPSDK Store => Tov_GameManager.Instance.ZPSDK;

    /// <summary>Takes the server's prices, and asks the store how it writes them.</summary>
    public void LoadPrice(Tov_NetCashShopList.ShopData[] rows)
    {
        priceList = rows.Where(static row => row.google_pid.Length > 0).DistinctBy(static row => row.google_pid)
            .ToDictionary(static row => row.google_pid, static row => row.price.ToString(CultureInfo.InvariantCulture));
        Store.GetPriceLocalize([.. priceList.Keys], ResultGetPrice);
    }

    public string GetPrice(string pid) => priceList?.GetValueOrDefault(pid) ?? "";

    private void ResultGetPrice(bool success, string text)
    {
        // In spite of its name, "price_old" has the present prices.
        if (success && priceList != null && JsonNode.Parse(text)?["value"]?["price_old"] is { } prices)
        {
            priceList = priceList.ToDictionary(static price => price.Key, price => (string?)prices[price.Key] ?? price.Value);
        }
    }

    /// <summary>Buys goods of an event's offer, by the store's product id.</summary>
    public void PurchaseEventGoods(string pid) => Begin(pid, EventGoods, cashItem: 0);

    /// <summary>Buys an item of the cash shop.</summary>
    /// <param name="pid">The store's product id.</param>
    /// <param name="tid">The item's number in the cash shop.</param>
    public void PurchaseItem(string pid, int tid) => Begin(pid, CashShop, tid);

    private void Begin(string pid, int type, int cashItem)
    {
        if (buying == null)
        {
            shopType = type;
            tid = cashItem;
            buying = BusySign.Hold();
            Store.PurchaseGoogle(pid, PurchaseResult);
        }
    }

    private void PurchaseResult(bool success, string text)
    {
        if (IsDestroyed)
        {
            return;
        }

        if (!success || !Wire.TryRead(text, out ZPPurchaseResponse? answer) || answer.value is not { } order)
        {
            Popups.Message(Tov_Language.STR(MessageKey.NothingWasBought));
            End(isCredited: false);
            return;
        }

        purchaseResultData = order;
        if (shopType == EventGoods)
        {
            RequestPurchasePid(order);
        }
        else
        {
            RequestPurchaseCash(tid, order);
        }
    }

    /// <param name="cashItem">The item's number in the cash shop, or 0 if it isn't known. The server goes by the product id alone.</param>
    /// <param name="order">The order that the store has taken.</param>
    private Wait RequestPurchaseCash(int cashItem, ZPPurchaseResultData order) => Credit(order, ResultPurchaseCash, new Tov_NetCashShopBuy
    {
        data = new()
        {
            tid = cashItem,
            pid = order.store_product_id,
            purchase_token = order.purchase_token,
            transaction_id = order.transaction_id,
            developer_payload = order.developer_payload,
            is_qa = Store.zpType,
        },
    });

    private Wait RequestPurchasePid(ZPPurchaseResultData order) => Credit(order, ResultPurchasePID, new Tov_NetShopBuyCashPID
    {
        data = new()
        {
            is_android = 1,

            // Here the payment's id is meant. In the cash shop's request the same name means the product's.
            pid = order.pay_id,
            product_id = order.store_product_id,
            transaction_id = order.transaction_id,
            developer_payload = order.developer_payload,
            purchase_token = order.purchase_token,
            is_qa = Store.zpType,
        },
    });

    /// <summary>Asks the server to credit an order. A refused one stays unfinished, so that the store returns it later.</summary>
    private Wait Credit<TBody, TAnswer>(ZPPurchaseResultData order, Action<TAnswer> credited, Tov_NetRequest<TBody, TAnswer> request)
        where TBody : class, new()
        where TAnswer : class, new()
    {
        Dictionary<int, Action> known = new()
        {
            [AlreadyCredited] = Finish,
            [Tov_NetErrorCode.CONNECTION_ERROR] = Tov_GameManager.TellNoAnswer,
        };
        return this.Ask(request, apply: _ => Finish(), show: credited, known: known, quiet: true, failed: code =>
        {
            // This also runs after the known codes, which need no further message. The store has the money by now, so the player also reads what becomes of it.
            if (!known.ContainsKey(code))
            {
                Popups.Message($"{Tov_Language.STR(MessageKey.RequestFailed)}\n{Tov_Language.STR("value_store_unfinished")}");
            }

            End(isCredited: false);
        });

        void Finish() => Store.FinishPurchase(order.store_product_id, order.pay_id);
    }

    private void ResultPurchaseCash(Tov_NetCashShopBuy.ResultInfo answer) => End(isCredited: true, answer.buy_cnt);

    private void ResultPurchasePID(Tov_NetShopBuyCashPID.ResultInfo answer) => End(isCredited: true);

    /// <summary>Lets the buying screen go on, after a purchase or a failed one.</summary>
    /// <param name="isCredited">Whether the server has credited the purchase.</param>
    /// <param name="timesBought">How often the player has now bought the goods, if the server counts that.</param>
    private void End(bool isCredited, int? timesBought = null)
    {
        // The actions are forgotten before one of them runs, since it may begin the next purchase.
        Action? finished = actionPurchaseFinished;
        Action<int>? counted = actionPurchaseFinishedCount;
        Action? failed = actionPurchaseFailed;
        actionPurchaseFinished = null;
        actionPurchaseFinishedCount = null;
        actionPurchaseFailed = null;
        buying?.Dispose();
        buying = null;
        if (!isCredited)
        {
            failed?.Invoke();
            return;
        }

        Tov_SoundManager.Play(SoundId.Purchase);
        Receipts.Show(byMail: true);
        finished?.Invoke();
        if (timesBought is { } times)
        {
            counted?.Invoke(times);
        }
    }
}
