using Stagecraft;

namespace Hollin.TovRPG;

// Messages of failures, which can come in any scene.
public sealed partial class Tov_GameManager
{
    /// <summary>
    /// Tells the player that the server can't save. Some quiet requests give this as <c>known</c> when they ask (<see cref="Asking"/>): those without the busy
    /// sign, which would tell nothing otherwise, and those that have a message of their own for unknown failures, which would come on top of this one.
    /// </summary>
    public static Dictionary<int, Action> TellsNotStored => new()
    {
        [Tov_NetErrorCode.NOT_STORED] = static () => Instance.NetErrorMessage(Tov_NetErrorCode.NOT_STORED),
    };

    private Tov_Popup_Message? failurePopup;

    /// <summary>Whether the device has a network. If it hasn't, the player is told, and the message leads to the title.</summary>
    public bool CheckOnline()
    {
        bool isOnline = Stage.Device.Network() != Reach.None;
        if (!isOnline)
        {
            NetErrorMessage(Tov_NetErrorCode.CONNECTION_ERROR);
        }

        return isOnline;
    }

    /// <summary>
    /// For a quiet request that costs something. Without an answer the server may have done it all the same, so the player mustn't simply press again. This
    /// message leads to the title, and the next login shows what has happened.
    /// </summary>
    public static void TellNoAnswer() => Instance.NetErrorMessage(Tov_NetErrorCode.CONNECTION_ERROR);

    /// <summary>Tells the player of a failed request. <see cref="Asking"/> calls it for the result codes that a screen doesn't handle.</summary>
    /// <param name="errcode">The request's result.</param>
    /// <param name="read">Runs when the player has read a message that leads nowhere by itself.</param>
    public void NetErrorMessage(int errcode, Action? read = null)
    {
        switch (errcode)
        {
            case Tov_NetErrorCode.SERVER_ERROR or Tov_NetErrorCode.EXIST_NOT_DATA:
                ShowFailure(Tov_Language.STR(MessageKey.ServerFailed), Logout);
                break;
            case Tov_NetErrorCode.EXIST_NOT_USER when User.userKey == 0 && CurScene() == Scene.Main:
                // The account was just deleted, and its lobby goes on for a moment.
                break;
            case Tov_NetErrorCode.SECTION_TIME_OVER when sessionEndPopup.Exists():
                // The player already reads why the session has ended.
                break;
            case Tov_NetErrorCode.SECTION_TIME_OVER:
                ShowFailure(Tov_Language.STR(MessageKey.SessionHasExpired), Logout);
                break;
            case Tov_NetErrorCode.CONNECTION_ERROR:
                // The server may have done what it was asked. Only a fresh load shows that.
                ShowFailure(Tov_Language.STR(MessageKey.ServerOutOfReach), Logout);
                break;
            case Tov_NetErrorCode.PVP_SEASON_END:
                // Only the main scene has a lobby to go back to.
                ShowFailure(Tov_Language.STR("value_popup_Guild_season_end"), Tov_MainUI.InstanceOrNone is { } main ? main.BackToLobby : read);
                break;
            case Tov_NetErrorCode.NOT_POSSIBLE:
                ShowFailure(Tov_Language.STR("NET_NOT_POSSIBLE"), read);
                break;
            case Tov_NetErrorCode.NOT_STORED:
                ShowFailure(StorageFault.OfSave(Stage).Text, read);
                break;
            default:
                ShowFailure($"{Tov_Language.STR(MessageKey.ServerFailed)}\n CODE: {errcode}", read);
                break;
        }

        if (CurScene() == Scene.Main)
        {
            Tov_MainUI.InstanceOrNone?.HideIndicator();
        }
    }

    /// <summary>Leads to the title, which checks all downloaded packages and fetches those that are damaged. This may run on any thread.</summary>
    private void TellDamage(Tov_AssetLoader loader, kSceneManager scenes)
    {
        // The number is 0 until the title opens for the first time, and the title is where this message leads.
        bool isPastTitle = (Scene)scenes.CurrentSceneId is not (0 or Scene.Title);
        if (loader.downloadAsset && isPastTitle)
        {
            new Mishap("mishap_package", OnRead: Logout).Tell(Stage);
        }
    }

    /// <summary>
    /// Shows that a request has failed. When the server can't be reached, many requests fail in a row, and only the first one opens a message.
    /// </summary>
    /// <param name="text">The message.</param>
    /// <param name="read">Runs however the player closes the message. A battle that is over has no other way out.</param>
    private void ShowFailure(string text, Action? read)
    {
        if (!failurePopup.Exists() || failurePopup.message != text)
        {
            failurePopup = Popups.Message(text);
        }

        // The first of the failed requests may have had nothing to do afterwards.
        if (failurePopup is { closed: null })
        {
            failurePopup.closed = read;
        }
    }
}
