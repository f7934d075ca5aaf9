using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Finds the speed with which something must be thrown to a place, or over a place that lies higher. Reserved: nothing calls it.</summary>
public static class Trajectory
{
    /// <param name="origin">The point from which it is thrown.</param>
    /// <param name="target">The point at which it comes down. If that lies more than 1 higher, the curve has its top there instead.</param>
    /// <param name="offsetY">How far the top lies above such a higher target. For a lower target it must be 0, because it changes the time of the fall.</param>
    public static Vector2 GetParableInitialVelocity(Vector2 origin, Vector2 target, float offsetY)
    {
        // Both numbers are at least 0.1, so that a flight up or down always takes some time.
        float gravity = Math.Max(0.1f, Stage.Current.Physics.Gravity.Length());
        Vector2 way = target - origin;
        float height = Math.Max(0.1f, Math.Abs(way.Y + offsetY));
        float distance = Math.Abs(way.X);
        float up;
        float time;
        if (way.Y > 1)
        {
            // The top of the curve lies over a higher target.
            up = MathF.Sqrt(2 * gravity * height);
            time = up / gravity;
        }
        else if (way.Y < -1)
        {
            // To a lower one the throw begins level.
            up = 0;
            time = MathF.Sqrt(2 * height / gravity);
        }
        else
        {
            // On even ground the curve rises to a quarter of the distance.
            up = MathF.Sqrt(2 * gravity * distance / 4);
            time = 2 * up / gravity;
        }

        // A throw on the spot takes no time, and then this is no number.
        float along = distance / time;
        return float.IsNaN(along) ? Vector2.Zero : new Vector2(way.X > 0 ? along : -along, up);
    }
}
