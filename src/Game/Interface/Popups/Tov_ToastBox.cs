using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A short message that disappears by itself.</summary>
public sealed class Tov_ToastBox : Component
{
    /// <summary>The seconds for which a toast shows.</summary>
    private const float Life = 3;

    /// <summary>The distance between two toasts.</summary>
    private const float Gap = 6;

    /// <summary>The seconds in which a toast comes in, as in its clip.</summary>
    private const float ComingTime = 0.16f;

    /// <summary>How much lower the toasts hang while news pass through the town's strip.</summary>
    private const float BelowNews = 42;

    /// <summary>The distance between the places that are tried, and between the points that are looked at. No control is smaller.</summary>
    private const float Step = 40;

    public Text message;

    /// <summary>The paper behind the message.</summary>
    public Picture paper;

    /// <summary>The parent of the paper. It moves down while newer toasts hang above.</summary>
    public Node shelf;

    /// <summary>The paper behind a coloured text, which needs a light background.</summary>
    public Sprite? lightPaper;

    /// <summary>The place that <see cref="Hook"/> has chosen, and what was in view then.</summary>
    private Vector2 hook;
    private View? hookView;

    /// <summary>The game time at which the toast came.</summary>
    private float shownAt;

    private float Height => paper.Node.Place!.ActualSize.Y;

    public void SetMessage(string msg)
    {
        message.Value = msg;
        shownAt = Stage.Clock.Time;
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

    /// <summary>Moves the toast down below newer ones, and hides it if a newer one says the same.</summary>
    protected override void OnLateUpdate()
    {
        IEnumerable<Node> after = Tov_MessageManager.Instance.toastList.SkipWhile(toast => toast != Node).Skip(1);
        Tov_ToastBox[] newer = [.. after.Select(static toast => toast.Get<Tov_ToastBox>()).OfType<Tov_ToastBox>()];
        shelf.SetActive(!newer.Any(toast => toast.message.Value == message.Value));
        float depth = newer.Where(static toast => toast.shelf.ActiveSelf).Sum(static toast => toast.Height + Gap);
        shelf.LocalPosition = (newer.LastOrDefault() ?? this).Hook() - new Vector2(0, depth);
    }

    /// <summary>
    /// The place of the newest toast, from which the others hang down. It is chosen while the toast comes in, since a panel may do so at the same moment,
    /// and again when something else comes into view.
    /// </summary>
    private Vector2 Hook()
    {
        Tov_MainUI? main = Tov_MainUI.InstanceOrNone;
        bool isCovered = Tov_MessageManager.Instance.IsPopupOpen || main is { IsPanelOpen: true };
        bool hasNews = main is { HasPassingNews: true };
        var view = new View(isCovered, hasNews, main?.curMenuType, Stage.Screen.Size);
        bool isComing = Stage.Clock.Time - shownAt < ComingTime;
        if (isComing || hookView != view)
        {
            hookView = view;

            // The parent lies below the top bar. Popups and side panels reach higher, so over one the toasts hang from the top edge of the screen.
            float edge = Node.ToLocal(new Vector2(0, Stage.Screen.Height)).Y;
            float belowBar = hasNews ? -BelowNews : 0;
            float top = isCovered ? edge : belowBar;
            hook = main == null ? new Vector2(0, top) : FreePlace(top, edge);
        }

        return hook;
    }

    /// <summary>
    /// A place where the toast covers nothing that can be pressed: beside a side panel and below the purses, the usual one, at the top edge, or further to
    /// the right. If there is none, it is the usual one.
    /// </summary>
    /// <param name="top">The height of the usual place.</param>
    /// <param name="edge">The height of the screen's top edge.</param>
    private Vector2 FreePlace(float top, float edge)
    {
        paper.Node.Get<FitText>()?.Rebuild();
        Vector2 size = paper.Node.Place!.ActualSize;
        float room = Node.ToLocal(new Vector2(Stage.Screen.Width, 0)).X - (size.X / 2);
        int stepsToTheRight = Math.Max(0, (int)(room / Step));
        float[] distances = [.. Enumerable.Range(1, stepsToTheRight).Select(static step => step * Step)];
        bool isAtPanel = !Tov_MessageManager.Instance.IsPopupOpen && Tov_MainUI.InstanceOrNone is { IsPanelOpen: true };
        IEnumerable<Vector2> besidePanel = isAtPanel ? distances.Select(static x => new Vector2(x, 0)).Where(IsBesidePanel) : [];
        var usual = new Vector2(0, top);
        var atTopEdge = new Vector2(0, edge);
        IEnumerable<Vector2> furtherRight = distances.Select(x => new Vector2(x, top));
        return besidePanel.Append(usual).Append(atTopEdge).Concat(furtherRight).FirstOrDefault(IsFree, usual);

        // The panel's shade fills the screen, so at the right edge it is what lies on top.
        bool IsBesidePanel(Vector2 place)
        {
            Vector2 corner = Node.ToWorld(place + new Vector2(-size.X / 2, -size.Y));
            return Stage.Input.WidgetAt(corner) == Stage.Input.WidgetAt(corner with { X = Stage.Screen.Width - 1 });
        }

        bool IsFree(Vector2 place)
        {
            // The toast may cover a narrow edge of a control. Its paper hangs a little below the place, as its clip says.
            const float Edge = 10, PaperDepth = 3;
            float width = size.X - (2 * Edge);
            int steps = (int)(width / Step) + 1;
            return Enumerable.Range(0, steps + 1).All(step =>
            {
                float x = (width * step / steps) - (width / 2);
                bool isTopClear = IsClear(x, PaperDepth);
                bool isMiddleClear = IsClear(x, PaperDepth + (size.Y / 2));
                bool isFootClear = IsClear(x, PaperDepth + size.Y - Edge);
                return isTopClear && isMiddleClear && isFootClear;
            });

            bool IsClear(float x, float y) => Stage.Input.PressableAt(Node.ToWorld(place + new Vector2(x, -y))) == null;
        }
    }

    /// <summary>What decides where toasts hang.</summary>
    private readonly record struct View(bool IsCovered, bool HasNews, Tov_MenuType? Menu, Vector2 Screen);

    // Nothing calls the rest at present, since older toasts move down by themselves.

    /// <summary>The distance of <see cref="MoveUp()"/>, in heights of the toast.</summary>
    private const float StepUp = 1.2f;

    /// <summary>Moves the toast up by a step.</summary>
    public void MoveUp() => MoveUp(Tov_MessageManager.Instance.scalier);

    /// <summary>Does the same on a screen of another scale.</summary>
    public void MoveUp(float scaler) =>
        Node.LocalPosition += new Vector2(0, Height * StepUp * scaler);
}
