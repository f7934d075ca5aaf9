using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Asks a guest before a provider's login leads to the account.</summary>
public sealed class Tov_Popup_Warning : Tov_Popup
{
    public Text question, verb;

    /// <summary>Whether the login has led to the account before, so that the player only signs in with it again.</summary>
    [State]
    public bool isLinked;

    public override void SetPopup()
    {
        if (isLinked)
        {
            question.Value = Tov_Language.STR_UI("Text_account_again");
            verb.Value = Tov_Language.STR_UI("Text_option_sign_in");
        }
    }
}
