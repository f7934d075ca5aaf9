using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

// Toasts and line notices. They disappear by themselves, and take neither touches nor the back key.
public sealed partial class Tov_MessageManager
{
    /// <summary>The toasts in view, the newest last.</summary>
    [State]
    public List<Node> toastList = [];

    /// <summary>What no toast may cover, although it has neither words nor a button; see <see cref="ClearOfToasts"/>.</summary>
    internal List<Node> ClearedPlaces { get; } = [];

    /// <summary>The parent of line notices. Without one they stand where the toasts do.</summary>
    public Node? noticePos;

    /// <param name="msg">The text.</param>
    /// <param name="color">The text's colour as 0xRRGGBB. 0 keeps that of the toast.</param>
    /// <param name="subject">What the toast is about, if it replaces an older one about the same.</param>
    public void ShowToast(string msg, uint color, string? subject = null)
    {
        if (subject != null)
        {
            toastList.FindAll(toast => toast.Get<Tov_ToastBox>()?.Subject == subject).ForEach(DestroyToast);
        }

        if (Create(toastBoxName, ToastRoot) is not { } toast)
        {
            return;
        }

        toastList.Add(toast);
        if (toast.Get<Tov_ToastBox>() is { } box)
        {
            box.SetMessage(msg);
            box.Subject = subject;
            if (color != 0)
            {
                box.SetColor(color);
            }
        }
    }

    public void DestroyToast(Node toast)
    {
        toastList.Remove(toast);
        toast.Destroy();
    }

    /// <summary>Removes all toasts.</summary>
    public void ClearToasts()
    {
        toastList.ForEach(static toast => toast.Destroy());
        toastList.Clear();
    }

    public void ShowLineNotice(string msg)
    {
        Node root = noticePos.Exists() ? noticePos : ToastRoot;
        Create("LineNotice", root)?.Get<Tov_LineNotice>()?.SetMessage(msg);
    }

    /// <summary>
    /// Whether a line notice may show: its last day must not be over, and none may have been shown since the program started. One without a readable
    /// end isn't shown.
    /// </summary>
    public bool CheckNoticeTime(string endTime) =>
        DateTime.TryParse(endTime, CultureInfo.InvariantCulture, out DateTime end)
        && end >= Stage.Clock.Now.Date
        && !Tov_GameManager.Instance.noticeView;

    /// <summary>Makes a toast or a line notice. Returns null, after an error in the log, if its template can't be loaded.</summary>
    private static Node? Create(string template, Node root)
    {
        Node? made = Tov_AssetLoader.Instance.InstantiateFromFile("interface", template, root);
        if (made == null)
        {
            Log.Error("Toast object null");
        }

        return made;
    }

    // The rest is reserved: nothing uses it.

    /// <summary>The scale of the screen on which toasts stand. It sets how far <see cref="Tov_ToastBox.MoveUp()"/> moves one.</summary>
    [State]
    public float scalier = 1;

    /// <summary>Gives the following toasts another place.</summary>
    public void SetToast(Node pos, float scale)
    {
        toastPos = pos;
        scalier = scale;
    }

    /// <summary>Gives the following line notices a place of their own.</summary>
    public void SetLineNotice(Node pos) => noticePos = pos;
}
