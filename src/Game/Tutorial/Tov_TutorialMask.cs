using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Circles a control and points at it.</summary>
public sealed class Tov_TutorialMask : Component
{
    /// <summary>Above this height of the screen the arrow points from below.</summary>
    private const float High = 500;

    /// <summary>Room between the control and the circle.</summary>
    private const float Rim = 16;

    public Node maskCircle;
    public Node arrow;

    /// <summary>The control.</summary>
    [State]
    public Node? position;

    public void SetCirclePos(Node target)
    {
        position = target;
        maskCircle.Position = arrow.Position = MiddleOf(target);
        if (target.Place is { } place)
        {
            maskCircle.UsePlace().SetActualSize(place.ActualSize + new Vector2(Rim));
        }

        arrow.LocalRotation = Vector3.Zero;
    }

    public void SetEnable(bool enable)
    {
        Node.SetActive(enable);
        arrow.SetActive(enable);
    }

    public void SetArrowPos(Node target)
    {
        arrow.SetActive(true);
        position = target;
        arrow.Position = MiddleOf(target);
        arrow.LocalRotation = new Vector3(0, 0, target.Position.Y > High ? 180 : 0);
    }

    /// <summary>The control may only now have found its place.</summary>
    protected override void OnStarted() => After(0.1f, () =>
    {
        if (position.Exists())
        {
            SetCirclePos(position);
        }
    });

    /// <summary>Controls hang on any of their corners.</summary>
    private static Vector2 MiddleOf(Node target) => target.Place is { } place ? target.ToWorld(place.Area.Centre) : target.Position;
}
