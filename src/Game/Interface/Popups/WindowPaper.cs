using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The paper of a window. It is hidden while a paper of about the same width or more lies over it, because ribbon and edges would stick out below.
/// </summary>
public sealed class WindowPaper : Component
{
    /// <summary>The seconds in which a paper disappears or comes back.</summary>
    private const float FadeTime = 0.1f;

    /// <summary>
    /// A paper is also hidden if it is wider than the one above it by no more than this, since so narrow a rim would look like a fault. The number
    /// counts both sides together.
    /// </summary>
    private const float Margin = 100;

    /// <summary>The papers that hide this one at present.</summary>
    private readonly List<WindowPaper> above = [];

    public FadeGroup group;

    private float Width => Node.Place!.ActualSize.X;

    private int Layer => Node.GetAbove<Canvas>()?.Order ?? 0;

    private bool IsClosing => Node.GetAbove<PopupMotion>() is { IsClosing: true };

    protected override void OnEnabled()
    {
        // A window opens above all others of its layer. Only a battle's pause panel can open below one, since a question may be there before the fight.
        foreach (WindowPaper other in Stage.Roots.SelectMany(static root => root.GetAllBelow<WindowPaper>()))
        {
            if (other == this)
            {
                continue;
            }

            (WindowPaper upper, WindowPaper lower) = other.Layer > Layer ? (other, this) : (this, other);
            if (lower.Width <= upper.Width + Margin)
            {
                lower.above.Add(upper);
            }
        }

        group.Alpha = above.Count > 0 ? 0 : 1;
    }

    protected override void OnDisabled()
    {
        above.Clear();
        group.Alpha = 1;
    }

    protected override void OnUpdate()
    {
        if (above.Count == 0 && group.Alpha == 1)
        {
            return;
        }

        above.RemoveAll(static other => !other.Exists() || !other.Node.IsActive || other.IsClosing);
        float step = Clock.FrameTime / FadeTime;
        group.Alpha = Math.Clamp(group.Alpha + (above.Count > 0 ? -step : step), 0, 1);
    }
}
