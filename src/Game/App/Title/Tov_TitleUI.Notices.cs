namespace Hollin.TovRPG;

// The messages and questions of the title.
public sealed partial class Tov_TitleUI
{
    /// <summary>Shows a notice with one button.</summary>
    public void Tell(string key, Action? closed = null) => TellText(Tov_Language.STR(key), closed);

    /// <summary>Shows a notice that comes back after each press of its button, because the player can do nothing else here.</summary>
    public void TellAgain(string key, Action closed) => Tell(key, () =>
    {
        closed();
        TellAgain(key, closed);
    });

    /// <summary>Asks a question that comes back until the player answers "Later", which leads on.</summary>
    /// <param name="key">The key of the question.</param>
    /// <param name="verb">The key of the label that says what the inviting button does.</param>
    /// <param name="ok">Runs at each press of the inviting button.</param>
    /// <param name="close">Runs after "Later", and after the back key, which presses that button.</param>
    public void AskAgain(string key, string verb, Action ok, Action close)
    {
        noticePopup.actionOk = () =>
        {
            ok();
            AskAgain(key, verb, ok, close);
        };
        noticePopup.actionClose = close;
        noticePopup.SetNotice(Tov_Language.STR(key), btnCount: 2);
        noticePopup.okText.Value = Tov_Language.STR_UI(verb);
    }

    /// <summary>Asks before a new game begins, since the save has one already, to which another login provider leads.</summary>
    public void AskForNewGame(Action begin, Action back)
    {
        noticePopup.actionOk = begin;
        noticePopup.actionClose = back;
        noticePopup.AskBefore(Tov_Language.STR("title_new_game"), "Text_title_new_game");
    }

    /// <summary>Asks for one account after the other whether the player wants it, until that is so.</summary>
    public void AskForAccount(string[] names, Action<int> chosen)
    {
        EndLogIn();
        Ask(place: 0);

        void Ask(int place)
        {
            noticePopup.actionOk = () =>
            {
                ShowIndicator();
                chosen(place);
            };
            noticePopup.actionClose = () => Ask((place + 1) % names.Length);
            noticePopup.SetNotice(Tov_Language.STR("title_account", names[place]), btnCount: 2);
            noticePopup.closeText.Value = Tov_Language.STR_UI("Text_title_other_account");
        }
    }

    private void TellText(string text, Action? closed)
    {
        noticePopup.actionOk = closed;
        noticePopup.actionClose = null;
        noticePopup.SetNotice(text, btnCount: 1);
    }
}
