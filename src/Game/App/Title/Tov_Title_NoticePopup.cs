using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A message with one button or two that needs no downloaded content.</summary>
public sealed class Tov_Title_NoticePopup : Component
{
    private static readonly Vector2 Alone = new(0.1f, 0);
    private static readonly Vector2 BesideOk = new(-113, 0);

    public Text message;
    public Button btnClose;
    public Button btnOk;

    /// <summary>The close button's caption. It says OK when there is no other button.</summary>
    public Text closeText;

    /// <summary>The close button's pictures at rest and pressed: when it is the only button, and when it stands beside the other one.</summary>
    public Sprite[] aloneLook = [], besideLook = [];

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
        btnOk.Click.Add(CloseWithOk);
        if (btnCount == 1)
        {
            ShowClose(Alone, aloneLook, "Text_ok", "button");
            btnClose.Keys = ButtonKeys.Enter;
            btnClose.Click.Add(CloseWithOk);
        }
        else
        {
            ShowClose(BesideOk, besideLook, "Text_title_later", "button-plain");
            btnClose.Keys = ButtonKeys.Back;
            btnClose.Click.Add(Close);
        }
    }

    public void ClosePopup() => Node.SetActive(false);

    private void ShowClose(Vector2 place, Sprite[] look, string caption, string style)
    {
        btnClose.Node.LocalPosition = place;
        btnClose.ChangeLook(look[0], look[1]);
        closeText.Value = Tov_Language.STR_UI(caption);
        closeText.Style = style;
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
