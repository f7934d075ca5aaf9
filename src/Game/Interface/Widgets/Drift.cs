using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lets everything below it drift with the wind. What leaves on one side comes back on the other.</summary>
public sealed class Drift : Component
{
    /// <summary>World units a second, to the right.</summary>
    public float speed;

    /// <summary>World units from end to end.</summary>
    public float width;

    protected override void OnUpdate()
    {
        float step = speed * Stage.Clock.Delta;
        foreach (Node child in Node.Children)
        {
            float x = child.LocalPosition.X + step;
            child.LocalPosition = new Vector2(x - (MathF.Round(x / width) * width), child.LocalPosition.Y);
        }
    }
}
