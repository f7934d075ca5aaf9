using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A short message that disappears by itself.</summary>
public sealed class Tov_ToastBox : Component
{
    /// <summary>The seconds for which a toast shows.</summary>
    private const float Life = 3;

    /// <summary>The distance of <see cref="MoveUp()"/>, in heights of the toast.</summary>
    private const float StepUp = 1.2f;

    /// <summary>The distance between two toasts.</summary>
    private const float Gap = 6;

    /// <summary>How much lower the toasts hang while news pass through the town's strip.</summary>
    private const float BelowNews = 42;

    public Text message;

    /// <summary>The paper behind the message.</summary>
    public Picture paper;

    /// <summary>The parent of the paper. It moves down while newer toasts hang above.</summary>
    public Node shelf;

    /// <summary>The paper behind a coloured text, which needs a light background.</summary>
    public Sprite? lightPaper;

    private float Height => paper.Node.Place!.ActualSize.Y;

    public void SetMessage(string msg)
    {
        message.Value = msg;
        After(Life, () => Tov_MessageManager.Instance.DestroyToast(Node));
    }

    /// <param name="color">The text's colour as 0xRRGGBB.</param>
    public void SetColor(uint color)
    {
        message.Colour = kUtils.HexColor(color);
        if (lightPaper != null)
        {
            paper.Sprite = lightPaper;
        }
    }

    /// <summary>Moves the toast up by a step. Nothing calls it at present, since older toasts move down instead.</summary>
    public void MoveUp() => MoveUp(Tov_MessageManager.Instance.scalier);

    /// <summary>Does the same on a screen of another scale. Nothing else calls it at present.</summary>
    public void MoveUp(float scaler) =>
        Node.LocalPosition += new Vector2(0, Height * StepUp * scaler);

    /// <summary>Moves the toast down below newer ones, and hides it if a newer one says the same.</summary>
    protected override void OnLateUpdate()
    {
        // The parent lies below the tabs of menus. Popups and side panels have theirs higher, so over one the toasts hang from the top edge of the screen.
        Tov_MainUI? main = Tov_MainUI.InstanceOrNone;
        bool isHigher = Tov_MessageManager.Instance.IsPopupOpen || main is { IsPanelOpen: true };
        float top = isHigher ? Node.ToLocal(new Vector2(0, Stage.Screen.Height)).Y : main is { HasPassingNews: true } ? -BelowNews : 0;
        IEnumerable<Node> after = Tov_MessageManager.Instance.toastList.SkipWhile(toast => toast != Node).Skip(1);
        Tov_ToastBox[] newer = [.. after.Select(static toast => toast.Get<Tov_ToastBox>()).OfType<Tov_ToastBox>()];
        shelf.SetActive(!newer.Any(toast => toast.message.Value == message.Value));
        shelf.LocalPosition = new Vector2(0, top - newer.Where(static toast => toast.shelf.ActiveSelf).Sum(static toast => toast.Height + Gap));
    }
}
