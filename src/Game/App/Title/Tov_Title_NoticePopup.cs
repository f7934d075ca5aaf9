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

    /// <summary>The close button's pictures at rest and pressed. When it is the only button, it is the green one.</summary>
    public Sprite[] aloneLook = [], besideLook = [];

    /// <summary>What the two buttons do. Both stay set until the next notice changes them.</summary>
    [State]
    public Action? actionClose, actionOk;

    /// <param name="msg">The text.</param>
    /// <param name="btnCount">The number of buttons, 1 or 2. A single button runs <see cref="actionOk"/>.</param>
    public void SetNotice(string msg, int btnCount)
    {
        btnOk.Click.Clear();
        btnClose.Click.Clear();
        Node.SetActive(true);
        message.Value = msg;
        closeText.Value = Tov_Language.STR_UI(btnCount == 1 ? "Text_ok" : "Text_title_later");
        btnOk.Node.SetActive(btnCount != 1);
        btnClose.Node.LocalPosition = btnCount == 1 ? Alone : BesideOk;
        ShowLook(btnCount == 1 ? aloneLook : besideLook, btnCount == 1 ? "button" : "button-plain");
        btnOk.Keys = ButtonKeys.Enter;
        btnClose.Keys = btnCount == 1 ? ButtonKeys.Enter : ButtonKeys.Back;
        btnOk.Click.Add(CloseWithOk);
        btnClose.Click.Add(btnCount == 1 ? CloseWithOk : Close);
    }

    public void ClosePopup() => Node.SetActive(false);

    private void ShowLook(Sprite[] look, string words)
    {
        btnClose.ChangeLook(look[0], look[1]);
        closeText.Style = words;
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
