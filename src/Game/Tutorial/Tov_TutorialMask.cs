using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Circles a control and points at it.</summary>
public sealed class Tov_TutorialMask : Component
{
    /// <summary>Above this height of the screen the arrow points from below.</summary>
    private const float High = 500;

    public Node maskCircle;
    public Node arrow;

    /// <summary>The control.</summary>
    [State]
    public Node? position;

    public void SetCirclePos(Node target)
    {
        position = target;
        maskCircle.Position = arrow.Position = target.Position;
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
        arrow.Position = target.Position;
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
}
