using System.Globalization;
using Stagecraft;

namespace ZenvoPlus;

// Takes the publisher's messages apart, and gives each to whoever waits for it. A message names the key of the call that it answers. The key "main" stands
// for the handlers and the notices that ZPPlugController.Listeners.cs lists.
public sealed partial class ZPPlugController
{
    /// <summary>The handlers of calls that wait for their answer, by the keys of the calls.</summary>
    private readonly Dictionary<string, ZPEventHandler> handlerMap = [];

    /// <summary>The pieces that have come of long answers: by the key and method of the answer, and then by the piece's place, counted from 0.</summary>
    private readonly Dictionary<string, Dictionary<int, string>> splitMsgsMap = [];

    /// <summary>Receives an answer: key|method|text. The text may hold further bars.</summary>
    public void OnEvent(string msg)
    {
        string[] parts = msg.Split('|', 3);
        if (parts is not [string key, string method, string param])
        {
            ReportDamage(msg, "an answer must have at least two bars");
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
            ReportDamage(shown, "a piece must have at least four bars");
            return;
        }

        if (!int.TryParse(indexText, CultureInfo.InvariantCulture, out int index)
            || !int.TryParse(countText, CultureInfo.InvariantCulture, out int count))
        {
            ReportDamage(shown, "index and count must be whole numbers");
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

    /// <summary>Gives a notice or an answer under the key "main" to whoever listens. The answer to a call that failed is named like "onLoginFail".</summary>
    private void Dispatch(string method, string param)
    {
        bool isFailure = method.EndsWith(ZPEventHandler.Failure, StringComparison.Ordinal);
        string answer = isFailure ? method[..^ZPEventHandler.Failure.Length] : method;
        if (Notices.TryGetValue(method, out Func<ZPPlugController, Action<string>?>? notice))
        {
            notice(this)?.Invoke(param);
        }
        else if (!Handlers.TryGetValue(answer, out Func<ZPPlugController, ZPEventHandler?>? handler))
        {
            ZPUtils.Log($"Callback handler method : {method}");
        }
        else if (handler(this) is { } known)
        {
            known.Invoke(method, param);
        }
        else if (answer == "onPurchase" && OnRetryPurchase != null)
        {
            // Nobody has bought anything in this run. A phone's store may deliver a purchase of an earlier run by itself, and that is heard like a notice.
            ZPUtils.LogWarning($"call OnRetryPurchase for iOS. param:{param}");
            OnRetryPurchase(param);
        }
    }

    private static void ReportDamage(string source, string problem) =>
        ZPUtils.LogError($"ZPListener parse error. source:{source},e:{problem}");
}
