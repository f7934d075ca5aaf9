using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The page after the opening, on which a new player chooses a name for the account. Somebody who has an account and has watched the opening again comes
/// here too, and keeps the old name whatever they type.
/// </summary>
public sealed class Tov_NicknameInputUI : Component
{
    public InputField inputNicknam;

    /// <summary>Runs when the server has accepted the name.</summary>
    [State]
    public Action? actionLogin;

    /// <summary>The question whether to quit, while it is open.</summary>
    [State]
    public Tov_Popup? messagePopup;

    /// <summary>Whether a message lies over the page.</summary>
    private bool isCovered;

    private static Tov_GameManager Manager => Tov_GameManager.Instance;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private static Tov_MessageManager Messages => Tov_MessageManager.Instance;

    /// <summary>The name that the player has typed. Blanks around it, which nobody sees, don't count.</summary>
    private string TypedName => inputNicknam.Value.Trim();

    /// <summary>Makes an account with the typed name, if it can be used. The page's button calls it.</summary>
    public void SetNickName()
    {
        if (CheckName(TypedName))
        {
            ConnectToServer();
        }
    }

    public void ClosePopup()
    {
        messagePopup?.Close();
        messagePopup = null;
    }

    public void ExitGame()
    {
        ClosePopup();
        Stage.Device.Quit();
    }

    protected override void OnEnabled()
    {
        // After the opening story the page comes up by itself, while the player may still press for the next line.
        Stage.Input.TakeBySurprise();
        inputNicknam.BeginEdit();
    }

    protected override void OnUpdate()
    {
        // An open question waits for its answer. By the rules of the game the back key doesn't close it here.
        if (Stage.Input.Back && !messagePopup.Exists())
        {
            GoBack();
        }

        // When a message has been closed, in whatever way, the player can go on typing the name. And while nothing is typed, a press beside the field doesn't
        // take the caret away, since the page has no other field.
        bool wasCovered = isCovered;
        isCovered = Messages.IsPopupOpen || messagePopup.Exists();
        bool isUntouched = !inputNicknam.IsEditing && inputNicknam.Value.Length == 0;
        if (!isCovered && (wasCovered || isUntouched))
        {
            inputNicknam.BeginEdit();
        }
    }

    /// <summary>Closes the message that lies over the page. If there is none, it asks whether to quit.</summary>
    private void GoBack()
    {
        if (!Messages.BackKey())
        {
            string question = $"{Tov_Language.STR(MessageKey.QuitGame)}\n{Tov_Language.STR(MessageKey.QuitWithoutName)}";
            messagePopup = Popups.ConfirmEnd(question, "Text_title_quit", ExitGame, ClosePopup);
        }
    }

    /// <summary>Whether a name can be used. If it can't, the player is told why.</summary>
    private static bool CheckName(string name)
    {
        string? problem = name.Length switch
        {
            < NameRule.Shortest => "value_popup_nickname_short",
            > NameRule.Longest => "value_popup_nickname_long",
            _ when !name.All(NameRule.IsAllowed) => "value_popup_nickname_special",
            _ => null,
        };
        if (problem != null)
        {
            Popups.Message(Tov_Language.STR(problem));
        }

        return problem == null;
    }

    /// <summary>Asks the server for an account with the typed name, and then enters the lobby.</summary>
    private void ConnectToServer()
    {
        Player.snsKey = Manager.loginUserId;
        var account = new Tov_UserConnect.userData
        {
            zp_key = Player.zpKey,
            nickname = TypedName,
            sns_type = (int)Player.snsType,
            sns_key = Manager.loginUserId,
            email = "",
            nation = Player.language,
        };

        // This must be known before the request, since its answer gives a new account a key.
        bool isNew = Player.userKey <= 0;
        this.Ask(new Tov_UserConnect { data = account }, show: _ => EndLogIn(isNew), known: new()
        {
            [Tov_NetErrorCode.NOT_USE_NICKNAME] = static () => Popups.Message(Tov_Language.STR("value_popup_nickname_banter")),
            [Tov_NetErrorCode.EXIST_NICKNAME] = static () => Popups.Message(Tov_Language.STR("value_popup_nickname_same")),
        });
    }

    /// <summary>Enters the lobby. Only a new account begins with the tutorial and counts in the publisher's statistics.</summary>
    private void EndLogIn(bool isNew)
    {
        // Both arenas begin anew, without an earlier player's score and upgrades.
        Player.SetPvpData();
        Tov_TutorialManager guide = Tov_TutorialManager.Instance;
        if (guide.tutorialEnable && isNew)
        {
            // The main guide begins with its first step, which the server stores.
            guide.LoadWord((int)TutorialType.Guide_1);
            guide.SendTutorialType();
        }

        if (isNew)
        {
            Manager.ZPSDK.AfSendEvent("af_create_acconunt", $"{Player.userKey}");
        }

        StartRoutine(LoadMain());
        actionLogin?.Invoke();
    }

    /// <summary>Opens the lobby a frame later, so that <see cref="actionLogin"/> runs first.</summary>
    private static IEnumerator<Wait> LoadMain()
    {
        yield return Wait.Frame;
        Manager.SetMainSceneInit();
    }
}
