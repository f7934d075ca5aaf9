using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lets everything below it drift with the wind. What leaves on one side comes back on the other.</summary>
public sealed class Drift : Component
{
    /// <summary>The speed to the right, in world units a second.</summary>
    public float speed;

    /// <summary>The width of the whole way, in world units.</summary>
    public float width;

    protected override void OnUpdate()
    {
        float step = speed * Stage.Clock.Delta;
        foreach (Node child in Node.Children)
        {
            // What has drifted out by more than half a width goes back by a whole one.
            float x = child.LocalPosition.X + step;
            float back = MathF.Round(x / width) * width;
            child.LocalPosition = new Vector2(x - back, child.LocalPosition.Y);
        }
    }
}
