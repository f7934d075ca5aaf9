using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Circles a control and points at it. The template's pictures around the circle darken and block the rest of the screen. All of it follows the control, and is
/// hidden while the control is.
/// </summary>
public sealed class Tov_TutorialMask : Component
{
    /// <summary>Above this part of the screen's height the arrow points from below.</summary>
    private const float High = 500f / 720;

    /// <summary>How much wider and higher the circle is than the control, in units of the screen.</summary>
    private const float Rim = 16;

    // How far and how fast the arrow hops.
    private const float HopHeight = 12;
    private const float HopPace = 5;

    public Node maskCircle;
    public Node arrow;

    /// <summary>The control that is circled.</summary>
    [State]
    public Node? position;

    public void SetCirclePos(Node target)
    {
        maskCircle.Position = MiddleOf(target);
        if (target.Place is { } place)
        {
            maskCircle.UsePlace().SetActualSize(place.ActualSize + new Vector2(Rim));
        }

        SetArrowPos(target);
    }

    public bool IsOnCircle(Vector2 point) => maskCircle.Place is { } place && place.Area.Contains(maskCircle.ToLocal(point));

    public void SetEnable(bool enable)
    {
        Node.SetActive(enable);
        arrow.SetActive(enable);
    }

    public void SetArrowPos(Node target)
    {
        position = target;
        arrow.SetActive(true);
        arrow.Position = MiddleOf(target);
        bool isHigh = arrow.Position.Y > High * Stage.Screen.Height;

        // The arrow's movement counts frames, since the game's clock may stand still.
        float halfTarget = (target.Place?.ActualSize.Y ?? 0) / 2;
        float hop = HopHeight * MathF.Abs(MathF.Sin(Stage.Clock.Frame * Clock.FrameTime * HopPace));
        float distance = halfTarget + hop;
        arrow.LocalPosition += new Vector2(0, isHigh ? -distance : distance);
        arrow.LocalRotation = new Vector3(0, 0, isHigh ? 180 : 0);
    }

    protected override void OnLateUpdate()
    {
        bool isThere = position is { IsDestroyed: false, IsActive: true };
        maskCircle.SetActive(isThere);
        arrow.SetActive(isThere);
        if (isThere)
        {
            SetCirclePos(position!);
            AnswerPressBeside();
        }
    }

    /// <summary>Tells a player who presses something in the dark what to press.</summary>
    private void AnswerPressBeside()
    {
        Input input = Stage.Input;
        if (input.WentDown && input.PressableAt(input.Pointer) == null)
        {
            Popups.Toast(Tov_Language.STR("value_guide_press"));
        }
    }

    /// <summary>The middle of a control, whose own position may be any of its corners.</summary>
    private static Vector2 MiddleOf(Node target) => target.Place is { } place ? target.ToWorld(place.Area.Centre) : target.Position;
}
