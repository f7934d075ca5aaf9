using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A message with one button or two that needs no downloaded content.</summary>
public sealed class Tov_Title_NoticePopup : Component
{
    /// <summary>The places of two buttons, and of a single one. A tenth of a unit off the middle can't be seen.</summary>
    private static readonly Vector2 Left = new(-113, 0), Right = new(113, 0), Alone = new(0.1f, 0);

    public Text message;
    public Button btnClose;
    public Button btnOk;

    /// <summary>The buttons' captions. The close button says OK when there is no other one.</summary>
    public Text closeText, okText;

    /// <summary>The pictures of a button at rest and pressed: of the inviting one, and of the plain one beside it. A single button is inviting.</summary>
    public Sprite[] invitingLook = [], plainLook = [];

    /// <summary>What the two buttons do. Both stay set until the next notice changes them.</summary>
    [State]
    public Action? actionClose, actionOk;

    /// <param name="msg">The text.</param>
    /// <param name="btnCount">The number of buttons, 1 or 2. A single one is the close button, which then says OK and runs <see cref="actionOk"/>.</param>
    public void SetNotice(string msg, int btnCount)
    {
        btnOk.Click.Clear();
        btnClose.Click.Clear();
        Node.SetActive(true);
        message.Value = msg;
        btnOk.Node.SetActive(btnCount != 1);
        btnOk.Keys = ButtonKeys.Enter;
        Invite(btnOk, okText, Right, "Text_ok");
        btnOk.Click.Add(CloseWithOk);
        if (btnCount == 1)
        {
            Invite(btnClose, closeText, Alone, "Text_ok");

            // There is nothing to turn down here, so the back key does nothing.
            btnClose.Keys = ButtonKeys.Enter;
            btnClose.Click.Add(CloseWithOk);
        }
        else
        {
            Offer(btnClose, closeText, Left, "Text_title_later");
            btnClose.Keys = ButtonKeys.Back;
            btnClose.Click.Add(Close);
        }
    }

    /// <summary>
    /// Asks before something that a careless press mustn't do, such as quitting. Enter, the back key and the inviting button cancel.
    /// </summary>
    /// <param name="question">The text.</param>
    /// <param name="verb">The key of the label that says what the other button does. It runs <see cref="actionOk"/>.</param>
    public void AskBefore(string question, string verb)
    {
        SetNotice(question, btnCount: 2);
        Offer(btnOk, okText, Left, verb);
        Invite(btnClose, closeText, Right, "Text_cancel");
        btnOk.Keys = ButtonKeys.None;
        btnClose.Keys = ButtonKeys.EnterOrBack;
    }

    public void ClosePopup() => Node.SetActive(false);

    /// <summary>Makes a button the only or the inviting one.</summary>
    private void Invite(Button button, Text text, Vector2 place, string caption) => Show(button, text, place, invitingLook, caption, "button");

    /// <summary>Makes a button the plain one beside the inviting one.</summary>
    private void Offer(Button button, Text text, Vector2 place, string caption) => Show(button, text, place, plainLook, caption, "button-plain");

    private static void Show(Button button, Text text, Vector2 place, Sprite[] look, string caption, string style)
    {
        button.Node.LocalPosition = place;
        button.ChangeLook(look[0], look[1]);
        text.Value = Tov_Language.STR_UI(caption);
        text.Style = style;
    }

    private void CloseWithOk()
    {
        ClosePopup();
        actionOk?.Invoke();
    }

    private void Close()
    {
        ClosePopup();
        actionClose?.Invoke();
    }
}
