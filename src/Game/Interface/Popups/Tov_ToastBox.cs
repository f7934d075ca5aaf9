using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A short message that disappears by itself.</summary>
public sealed class Tov_ToastBox : Component
{
    /// <summary>The game seconds for which a toast shows. When a battle pauses, its toasts are removed.</summary>
    private const float Life = 3;

    /// <summary>The distance between two toasts.</summary>
    private const float Gap = 6;

    /// <summary>The seconds in which a toast comes in, as in its clip.</summary>
    private const float ComingTime = 0.16f;

    /// <summary>How much lower the toasts hang while news pass through the town's strip.</summary>
    private const float BelowNews = 54;

    private const int FramesBetweenLooks = 15;

    /// <summary>The distance between the places that a toast tries, and between the points where it looks for controls. No control is smaller.</summary>
    private const float Step = 40;

    public Text message;

    /// <summary>The paper behind the message.</summary>
    public Picture paper;

    /// <summary>The parent of the paper. It moves to where the toast covers nothing.</summary>
    public Node shelf;

    /// <summary>The paper behind a coloured text, which needs a light background.</summary>
    public Sprite? lightPaper;

    /// <summary>Where the toast hangs.</summary>
    private Vector2 place;

    /// <summary>Whether a popup or a side panel lay over the screen when the place was chosen.</summary>
    private bool wasCovered;

    /// <summary>The game time at which the toast came.</summary>
    private float shownAt;

    /// <summary>What the toast is about, if a newer one about the same replaces it.</summary>
    public string? Subject { get; set; }

    private float Height => paper.Node.Place!.ActualSize.Y;

    private static bool IsCovered => Tov_MessageManager.Instance.IsPopupOpen || Tov_MainUI.InstanceOrNone is { IsPanelOpen: true };

    /// <summary>Whether a side panel lies over the screen, and no popup over the panel.</summary>
    private static bool IsAtPanel => !Tov_MessageManager.Instance.IsPopupOpen && Tov_MainUI.InstanceOrNone is { IsPanelOpen: true };

    /// <summary>The height of the screen's upper edge. The toasts' parent lies below the top bar.</summary>
    private float ScreenEdge => Node.ToLocal(new Vector2(0, Stage.Screen.Height)).Y;

    /// <summary>The place in the middle below the top bar, or at the screen's edge where a popup or a side panel covers the bar.</summary>
    private Vector2 UsualPlace
    {
        get
        {
            float belowBar = Tov_MainUI.InstanceOrNone is { HasPassingNews: true } ? -BelowNews : 0;
            return new Vector2(0, IsCovered ? ScreenEdge : belowBar);
        }
    }

    private bool IsComing => Stage.Clock.Time - shownAt < ComingTime;

    /// <summary>Whether the toast looks at what lies below it in this frame: in every one while it comes in, and later now and then.</summary>
    private bool IsTimeToLook => IsComing || Stage.Clock.Frame % FramesBetweenLooks == 0;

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

    /// <summary>The newest toast looks for a free place, and the older ones hang below it.</summary>
    protected override void OnLateUpdate()
    {
        IEnumerable<Node> after = Tov_MessageManager.Instance.toastList.SkipWhile(toast => toast != Node).Skip(1);
        Tov_ToastBox[] newer = [.. after.Select(static toast => toast.Get<Tov_ToastBox>()).OfType<Tov_ToastBox>()];
        if (newer.Length > 0)
        {
            HangBelow(newer);
        }
        else if (MustLookForPlace())
        {
            wasCovered = IsCovered;
            place = FindPlace();
        }

        shelf.LocalPosition = place;
    }

    private bool MustLookForPlace()
    {
        if (wasCovered != IsCovered)
        {
            return true;
        }

        // While the toast comes in, a panel beside it may still be moving. Later it leaves its place only for something new, such as a question.
        return IsTimeToLook && (IsComing || !IsFree(place));
    }

    /// <summary>Hangs the toast below all newer ones. It hides if one of them says the same, or if it would cover something there.</summary>
    /// <param name="newer">The newer toasts, the newest last.</param>
    private void HangBelow(Tov_ToastBox[] newer)
    {
        float heightOfNewer = newer.Where(static toast => toast.shelf.ActiveSelf).Sum(static toast => toast.Height + Gap);
        Vector2 top = newer[^1].place;
        Vector2 below = top - new Vector2(0, heightOfNewer);
        if (IsTimeToLook || below != place)
        {
            place = below;
            bool isRepeated = newer.Any(toast => toast.message.Value == message.Value);
            shelf.SetActive(!isRepeated && IsFree(place));
        }
    }

    /// <summary>Finds a free place. If none is free, the toast rather covers words than a control.</summary>
    private Vector2 FindPlace()
    {
        // The paper fits itself to its text once a frame, and may not have done so yet in this one.
        paper.Node.Get<FitText>()?.Rebuild();
        Vector2[] places = [.. PlacesToTry()];
        return places.Where(IsFree).Concat(places.Where(LeavesControlsFree)).FirstOrDefault(UsualPlace);
    }

    /// <summary>The places at which the toast may hang, the best one first.</summary>
    private IEnumerable<Vector2> PlacesToTry()
    {
        Vector2 usual = UsualPlace;
        float paperWidth = paper.Node.Place!.ActualSize.X;
        float[] toTheRight = [.. Steps(Node.ToLocal(new Vector2(Stage.Screen.Width, 0)).X - (paperWidth / 2))];
        IEnumerable<Vector2> besidePanel = IsAtPanel ? toTheRight.Select(static x => new Vector2(x, 0)).Where(IsBesidePanel) : [];
        IEnumerable<Vector2> furtherDown = Steps(Stage.Screen.Height / 2).Select(y => usual - new Vector2(0, y));
        IEnumerable<Vector2> furtherRight = toTheRight.Select(x => usual with { X = x });

        // In a battle, where there is no main UI, the units stand further down. So the sky to the right comes first.
        const int RowsOfSky = 3;
        IEnumerable<Vector2> sky =
            from y in Tov_MainUI.InstanceOrNone == null ? Steps(RowsOfSky * Step) : []
            from x in toTheRight
            select new Vector2(x, usual.Y - y);

        return [.. besidePanel, usual, new Vector2(0, ScreenEdge), .. sky, .. furtherDown, .. furtherRight];

        static IEnumerable<float> Steps(float room) => Enumerable.Range(1, Math.Max(0, (int)(room / Step))).Select(static step => step * Step);
    }

    /// <summary>
    /// Whether a toast at this place would lie beside the side panel. The panel is on the left, and its shade covers the rest of the screen. So what is at the
    /// screen's right edge is the shade, and the toast is beside the panel if its left corner lies on the shade too.
    /// </summary>
    private bool IsBesidePanel(Vector2 place)
    {
        Vector2 size = paper.Node.Place!.ActualSize;
        Vector2 lowerLeft = Node.ToWorld(place + new Vector2(-size.X / 2, -size.Y));
        Vector2 atRightEdge = lowerLeft with { X = Stage.Screen.Width - 1 };
        return Stage.Input.WidgetAt(lowerLeft) == Stage.Input.WidgetAt(atRightEdge);
    }

    /// <summary>
    /// Whether the toast would cover neither words, nor anything that can be pressed, nor what is to be seen. The toasts' own words don't count, and all toasts
    /// have the same parent.
    /// </summary>
    private bool IsFree(Vector2 place) =>
        LeavesControlsFree(place) && PointsAt(place).All(point => !Stage.Input.HasWordsAt(point, except: Node.Parent!) && !IsCleared(point));

    private static bool IsCleared(Vector2 point) =>
        Tov_MessageManager.Instance.ClearedPlaces.Exists(node => node.UsePlace().Area.Contains(node.ToLocal(point)));

    private bool LeavesControlsFree(Vector2 place) => PointsAt(place).All(point => Stage.Input.PressableAt(point) == null);

    /// <summary>Points of the screen that the toast would cover, so close together that no control lies between them.</summary>
    private IEnumerable<Vector2> PointsAt(Vector2 place)
    {
        // The toast may cover a narrow edge of a control. Its paper hangs a little below the place, as its clip says.
        const float Overlap = 10, PaperDepth = 3;
        Vector2 size = paper.Node.Place!.ActualSize;
        float width = size.X - (2 * Overlap);
        int steps = (int)(width / Step) + 1;
        return
            from step in Enumerable.Range(0, steps + 1)
            from depth in (float[])[0, size.Y / 2, size.Y - Overlap]
            select PointAt(step, depth);

        Vector2 PointAt(int step, float depth)
        {
            float fromMiddle = (width * step / steps) - (width / 2);
            return Node.ToWorld(place + new Vector2(fromMiddle, -PaperDepth - depth));
        }
    }

    // The rest is reserved: nothing calls it, since older toasts move down by themselves.

    /// <summary>The distance of <see cref="MoveUp()"/>, in heights of the toast.</summary>
    private const float StepUp = 1.2f;

    /// <summary>Moves the toast up by a step.</summary>
    public void MoveUp() => MoveUp(Tov_MessageManager.Instance.scalier);

    /// <summary>Does the same on a screen of another scale.</summary>
    public void MoveUp(float scaler) =>
        Node.LocalPosition += new Vector2(0, Height * StepUp * scaler);
}
