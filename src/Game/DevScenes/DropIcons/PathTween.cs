using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Moves an object from where it stands along a smooth curve (Catmull-Rom) through some points, taking the same time for each.</summary>
internal static class PathTween
{
    public static IEnumerator<Wait> Run(Node node, IReadOnlyList<Vector2> path, float seconds)
    {
        // The curve between two points also depends on the one before and the one after them, so the ends count twice.
        Vector2[] points = [node.Position, node.Position, .. path, path[^1]];
        for (float passed = 0; passed < seconds; passed += Stage.Current.Clock.Delta)
        {
            float way = passed / seconds * path.Count;
            int i = Math.Min((int)way, path.Count - 1);
            node.Position = Between(points[i], points[i + 1], points[i + 2], points[i + 3], way - i);
            yield return Wait.Frame;
        }

        node.Position = path[^1];
    }

    /// <summary>The point on the curve between two points of the path.</summary>
    /// <param name="t">How far it is on the way from the one to the other, from 0 to 1.</param>
    private static Vector2 Between(Vector2 before, Vector2 from, Vector2 to, Vector2 after, float t)
    {
        Vector2 linear = to - before;
        Vector2 square = (2 * before) - (5 * from) + (4 * to) - after;
        Vector2 cubic = (3 * (from - to)) + after - before;
        return from + (0.5f * t * (linear + (t * (square + (t * cubic)))));
    }
}
