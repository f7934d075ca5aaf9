using Stagecraft;

namespace ZenvoPlus;

// Who is told what the publisher sends. A notice comes without a question, and any number of listeners can subscribe to its event. An answer goes to one
// handler, which was given with the last call of its kind. The desktop's publisher sends no notices.
public sealed partial class ZPPlugController
{
    public event Action<string>? OnViewClose;

    public event Action<string>? OnViewError;

    public event Action<string>? OnRetryPurchase;

    public event Action<string>? OnUnfinishPurchaseCount;

    public event Action<string>? OnRetryUnfinishedPurchaseStart;

    public event Action<string>? OnRetryUnfinishedPurchaseEnd;

    public event Action<string>? OnReceiveNotification;

    // The game listens to none of the following four.

    public event Action<string>? OnPromotion;

    public event Action<string>? OnPromotionFail;

    public event Action<string>? OnForceClose;

    public event Action<string>? OnInspection;

    /// <summary>The events by the names that the publisher gives them.</summary>
    private static readonly Dictionary<string, Func<ZPPlugController, Action<string>?>> Notices = new()
    {
        ["onViewClose"] = static bridge => bridge.OnViewClose,
        ["onViewError"] = static bridge => bridge.OnViewError,
        ["onRetryPurchase"] = static bridge => bridge.OnRetryPurchase,
        ["onUnfinishPurchaseCount"] = static bridge => bridge.OnUnfinishPurchaseCount,
        ["onRetryUnfinishedPurchaseStart"] = static bridge => bridge.OnRetryUnfinishedPurchaseStart,
        ["onRetryUnfinishedPurchaseEnd"] = static bridge => bridge.OnRetryUnfinishedPurchaseEnd,
        ["onReceiveNotification"] = static bridge => bridge.OnReceiveNotification,
        ["onPromotion"] = static bridge => bridge.OnPromotion,
        ["onPromotionFail"] = static bridge => bridge.OnPromotionFail,
        ["onForceClose"] = static bridge => bridge.OnForceClose,
        ["onInspection"] = static bridge => bridge.OnInspection,
    };

    // The handlers of answers. The game makes no call that sets OnLogout, OnRequest, OnConflict or one of the two that restore purchases.

    [State]
    public ZPEventHandler? OnLogin;

    [State]
    public ZPEventHandler? OnLogout;

    [State]
    public ZPEventHandler? OnPurchase;

    [State]
    public ZPEventHandler? OnRestoreCompletedPurchases;

    [State]
    public ZPEventHandler? OnRestoreCompleted;

    [State]
    public ZPEventHandler? OnPriceLocalization;

    [State]
    public ZPEventHandler? OnRequest;

    [State]
    public ZPEventHandler? OnCheckPublisherPolicy;

    [State]
    public ZPEventHandler? OnConflict;

    /// <summary>The handlers by the names that the publisher gives to their answers.</summary>
    private static readonly Dictionary<string, Func<ZPPlugController, ZPEventHandler?>> Handlers = new()
    {
        ["onLogin"] = static bridge => bridge.OnLogin,
        ["onLogout"] = static bridge => bridge.OnLogout,
        ["onPurchase"] = static bridge => bridge.OnPurchase,
        ["onRestoreCompletedPurchases"] = static bridge => bridge.OnRestoreCompletedPurchases,
        ["onRestoreCompleted"] = static bridge => bridge.OnRestoreCompleted,
        ["onPriceLocalization"] = static bridge => bridge.OnPriceLocalization,
        ["onRequest"] = static bridge => bridge.OnRequest,
        ["onCheckPublisherPolicy"] = static bridge => bridge.OnCheckPublisherPolicy,
        ["onConflict"] = static bridge => bridge.OnConflict,
    };
}
