using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Speeds with which a thrown thing reaches a place.</summary>
public static class Trajectory
{
    /// <param name="origin">Where it is thrown.</param>
    /// <param name="target">Where it comes down.</param>
    /// <param name="offsetY">Height by which it rises above a higher target.</param>
    public static Vector2 GetParableInitialVelocity(Vector2 origin, Vector2 target, float offsetY)
    {
        float gravity = Math.Max(0.1f, Stage.Current.Physics.Gravity.Length());
        Vector2 way = target - origin;
        float height = Math.Max(0.1f, Math.Abs(way.Y + offsetY));
        float distance = Math.Abs(way.X);
        float up = way.Y > 1 ? MathF.Sqrt(2 * gravity * height) : way.Y < -1 ? 0 : MathF.Sqrt(2 * gravity * distance / 4);
        float time = way.Y > 1 ? up / gravity : way.Y < -1 ? MathF.Sqrt(2 * height / gravity) : 2 * up / gravity;
        float along = distance / time;
        return float.IsNaN(along) ? Vector2.Zero : new Vector2(way.X > 0 ? along : -along, up);
    }
}
