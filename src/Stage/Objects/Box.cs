/*
 * Keeps a rectangle as a corner and a size, with Y pointing up; Max and Centre are worked out on
 * each read.
 */
using System.Numerics;

namespace Stagecraft;

/// <summary>A rectangle: lower left corner and size.</summary>
public readonly record struct Box(Vector2 Min, Vector2 Size)
{
    public Vector2 Max => Min + Size;

    public Vector2 Centre => Min + (Size / 2);

    public static Box Around(Vector2 centre, Vector2 size) => new(centre - (size / 2), size);

    /// <summary>
    /// Takes opposite corners in any order: (3, 1) and (1, 4) give Min (1, 1) and Size (2, 3).
    /// </summary>
    public static Box Between(Vector2 a, Vector2 b) => new(Vector2.Min(a, b), Vector2.Abs(b - a));

    public bool Contains(Vector2 point) =>
        point.X >= Min.X && point.Y >= Min.Y && point.X <= Max.X && point.Y <= Max.Y;

    /// <summary>
    /// Strict, unlike Contains: boxes that only share an edge don't overlap.
    /// </summary>
    public bool Overlaps(Box other) =>
        Min.X < other.Max.X && other.Min.X < Max.X && Min.Y < other.Max.Y && other.Min.Y < Max.Y;

    public Box Join(Box other)
    {
        Vector2 min = Vector2.Min(Min, other.Min);
        return new Box(min, Vector2.Max(Max, other.Max) - min);
    }
}
