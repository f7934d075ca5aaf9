using System.Globalization;
using Stagecraft;

namespace ZenvoPlus;

// All answers that the publisher knows. The desktop's publisher sends only those to calls that the game makes, and no notices.
public sealed partial class ZPPlugController
{
    /// <summary>The handlers of answers under the key "main", by the method that an answer names.</summary>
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

    /// <summary>The events that tell of notices, by the method that a notice names.</summary>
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

    /// <summary>The handlers of calls that wait for their answer, by the keys of the calls.</summary>
    private readonly Dictionary<string, ZPEventHandler> handlerMap = [];

    /// <summary>The pieces that have come of long answers: by the key and method of the answer, and then by the piece's place, counted from 0.</summary>
    private readonly Dictionary<string, Dictionary<int, string>> splitMsgsMap = [];

    // Notices, which belong to no call

    public event Action<string>? OnViewClose;

    public event Action<string>? OnViewError;

    public event Action<string>? OnRetryPurchase;

    public event Action<string>? OnUnfinishPurchaseCount;

    public event Action<string>? OnRetryUnfinishedPurchaseStart;

    public event Action<string>? OnRetryUnfinishedPurchaseEnd;

    public event Action<string>? OnReceiveNotification;

    public event Action<string>? OnPromotion;

    public event Action<string>? OnPromotionFail;

    public event Action<string>? OnForceClose;

    public event Action<string>? OnInspection;

    // Handlers of answers under the key "main": each is that of the last call of its kind. The game makes no call at present that sets OnLogout, OnRequest,
    // OnConflict or one of the two that restore purchases.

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

    /// <summary>Receives an answer: key|method|text. The text may hold further bars.</summary>
    public void OnEvent(string msg)
    {
        string[] parts = msg.Split('|', 3);
        if (parts is not [string key, string method, string param])
        {
            ReportDamage(msg, "an answer has at least two bars");
        }
        else if (handlerMap.Remove(key, out ZPEventHandler? handler))
        {
            handler.Invoke(method, param);
        }
        else if (key == Constants.MainKey)
        {
            Dispatch(method, param);
        }
        else
        {
            ZPUtils.LogWarning($"Unregistered callback handler: {method}");
        }
    }

    /// <summary>Receives one piece of a long answer: key|method|index|count|text, the index from 1.</summary>
    public void OnEvent2(string msg)
    {
        // The text isn't logged. It may have a secret token in it, which couldn't be found and masked if it is cut in two.
        string[] parts = msg.Split('|', 5);
        string shown = parts.Length == 5 ? $"{string.Join('|', parts[..4])}|***" : msg;
        ZPUtils.Log($"OnEvent2 Msg : {shown}");
        if (parts is not [string key, string method, string indexText, string countText, string payload])
        {
            ReportDamage(shown, "a piece has at least four bars");
            return;
        }

        if (!int.TryParse(indexText, CultureInfo.InvariantCulture, out int index)
            || !int.TryParse(countText, CultureInfo.InvariantCulture, out int count))
        {
            ReportDamage(shown, "index and count are whole numbers");
            return;
        }

        if (index < 1 || index > count)
        {
            ReportDamage(shown, "the index lies between 1 and the count");
            return;
        }

        string answer = key + method;
        if (!splitMsgsMap.TryGetValue(answer, out Dictionary<int, string>? pieces))
        {
            splitMsgsMap[answer] = pieces = [];
        }

        if (!pieces.TryAdd(index - 1, payload))
        {
            ReportDamage(shown, "this piece has come before");
            return;
        }

        if (pieces.Count == count)
        {
            splitMsgsMap.Remove(answer);
            string text = string.Concat(Enumerable.Range(0, count).Select(place => pieces.GetValueOrDefault(place)));
            OnEvent($"{key}|{method}|{text}");
        }
    }

    /// <summary>Gives an answer under the key "main" to whoever waits for it.</summary>
    private void Dispatch(string method, string param)
    {
        bool isFailure = method.EndsWith(ZPEventHandler.Failure, StringComparison.Ordinal);
        string call = isFailure ? method[..^ZPEventHandler.Failure.Length] : method;
        if (Notices.TryGetValue(method, out Func<ZPPlugController, Action<string>?>? notice))
        {
            notice(this)?.Invoke(param);
        }
        else if (!Handlers.TryGetValue(call, out Func<ZPPlugController, ZPEventHandler?>? handler))
        {
            ZPUtils.Log($"Callback handler method : {method}");
        }
        else if (handler(this) is { } known)
        {
            known.Invoke(method, param);
        }
        else if (call == "onPurchase" && OnRetryPurchase != null)
        {
            // A phone's store may deliver a purchase of an earlier run by itself. The desktop's store waits until the game asks.
            ZPUtils.LogWarning($"call OnRetryPurchase for iOS. param:{param}");
            OnRetryPurchase(param);
        }
    }

    private static void ReportDamage(string source, string problem) =>
        ZPUtils.LogError($"ZPListener parse error. source:{source},e:{problem}");
}
