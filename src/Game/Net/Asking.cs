using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The way in which screens ask the game server. See docs/screens.md.</summary>
public static class Asking
{
    /// <summary>
    /// Sends a request with the player's key and holds the busy sign until it is answered. A second press is dropped: a screen that repeats its last
    /// request while that is still on its way sends nothing, and the callbacks of the repeat don't run.
    /// </summary>
    /// <param name="screen">Who asks. Code that belongs to no screen asks through the player: <c>Player.Ask(…)</c>.</param>
    /// <param name="request">A new request with its body filled in.</param>
    /// <param name="apply">Carries a good answer into the player state. It also runs when the screen is gone, so it must touch no widget.</param>
    /// <param name="show">Shows a good answer, after <paramref name="apply"/>, if the screen still exists.</param>
    /// <param name="known">
    /// What the screen does for the result codes that it knows, in place of the standard error message and the error in the log.
    /// </param>
    /// <param name="failed">Runs with the result code after every failure, known or not, if the screen still exists.</param>
    /// <param name="busy">False lets the player go on playing: for polling and for reports in the background.</param>
    /// <param name="quiet">
    /// True leaves the standard error message out. A player who waits behind the busy sign still reads that the game can't save.
    /// </param>
    /// <returns>What a routine yields to wait for the answer.</returns>
    public static Wait Ask<TBody, TAnswer>(
        this Component screen,
        Tov_NetRequest<TBody, TAnswer> request,
        Action<TAnswer>? apply = null,
        Action<TAnswer>? show = null,
        Dictionary<int, Action>? known = null,
        Action<int>? failed = null,
        bool busy = true,
        bool quiet = false)
        where TBody : class, new()
        where TAnswer : class, new()
    {
        List<OpenRequest> open = Tov_Network.Instance.openRequests;
        var asked = new OpenRequest(screen, request.page, request.data == null ? "" : Wire.Write(request.data));
        OpenRequest? last = open.FindLast(other => other.Screen == screen && other.Page == request.page);
        if (!request.MayRepeat && last != null && last.Body == asked.Body)
        {
            return Wait.Until(() => !open.Contains(last));
        }

        open.Add(asked);
        IDisposable? sign = busy ? BusySign.Hold() : null;
        request.KnownCodes = known?.Keys;
        request.ResultEvent(Finish);
        request.Request(Tov_UserInfo.Instance.userKey);
        return Wait.Until(() => !open.Contains(asked));

        void Finish(bool success)
        {
            // Somebody may send the same request object once more. This listener hears that answer too, but has done its work with the first one.
            if (!open.Remove(asked))
            {
                return;
            }

            sign?.Dispose();
            if (success)
            {
                apply?.Invoke(request.resultInfo);
                WhileAlive(() => show?.Invoke(request.resultInfo));
                return;
            }

            if (known?.GetValueOrDefault(request.ResultCode) is { } handle)
            {
                WhileAlive(handle);
            }
            else
            {
                if (!quiet || (busy && request.ResultCode == Tov_NetErrorCode.NOT_STORED))
                {
                    Tov_GameManager.Instance.NetErrorMessage(request.ResultCode);
                }

                if (busy && IsRefusal(request.ResultCode))
                {
                    // The screen has offered something that can't be done. Mostly the player has gone on with this account elsewhere, and then reads so.
                    Tov_GameManager.Instance.CheckSection();
                }
            }

            WhileAlive(() => failed?.Invoke(request.ResultCode));
        }

        void WhileAlive(Action action)
        {
            if (screen.Exists())
            {
                action();
            }
        }
    }

    /// <summary>Whether the server has refused what was asked, and not just failed. Of a login that is over, the player has read already.</summary>
    private static bool IsRefusal(int code) =>
        code is not (Tov_NetErrorCode.CONNECTION_ERROR or Tov_NetErrorCode.NOT_STORED or Tov_NetErrorCode.SECTION_TIME_OVER);

    /// <summary>Makes a handler for a failed request. It runs an action, but only if the result code isn't among those in <paramref name="known"/>.</summary>
    public static Action<int> IfNotListed(this Dictionary<int, Action> known, Action act) => code =>
    {
        if (!known.ContainsKey(code))
        {
            act();
        }
    };
}

/// <summary>A request that a screen has sent and that has no answer yet.</summary>
internal sealed class OpenRequest(Component screen, string page, string body)
{
    public Component Screen => screen;

    public string Page => page;

    public string Body => body;
}
