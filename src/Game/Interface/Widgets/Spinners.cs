using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Turns a picture while something is on its way. A short wait doesn't show it.</summary>
public sealed class Tov_Indicator : Component
{
    private const float DegreesPerSecond = -300;

    /// <summary>The picture.</summary>
    public Node indicaterObject;

    /// <summary>The game seconds before the picture shows. In a paused battle it never does.</summary>
    public float delay = 0.5f;

    protected override void OnEnabled()
    {
        indicaterObject.SetActive(delay <= 0);
        if (delay > 0)
        {
            After(delay, () => indicaterObject.SetActive(true));
        }
    }

    protected override void OnUpdate() => indicaterObject.LocalRotation += new Vector3(0, 0, DegreesPerSecond * Stage.Clock.Delta);
}

/// <summary>Turns its own object in the plane of the screen.</summary>
public sealed class LoadingCircle : Component
{
    /// <summary>The speed in degrees a second.</summary>
    public float rotateSpeed = 200;

    protected override void OnUpdate() => Node.LocalRotation += new Vector3(0, 0, rotateSpeed * Stage.Clock.Delta);
}

/// <summary>Turns its own object about its upright axis, as a coin on its edge. Reserved: no template has it.</summary>
public sealed class Rotator : Component
{
    /// <summary>The speed in degrees a second.</summary>
    public float RotationSpeed = 70;

    protected override void OnUpdate() => Node.LocalRotation += new Vector3(0, RotationSpeed * Stage.Clock.Delta, 0);
}
