using SkiaSharp;

namespace ContentBuilder.ChapterMaps;

/// <summary>The winding way of a chapter: in from the left, past eight stages, out to the right. Measured from the middle of the page, y up.</summary>
/// <param name="Stages">Their places.</param>
/// <param name="Enters">Comes from a chapter before.</param>
/// <param name="Leaves">Goes on to a next one.</param>
internal sealed record ChapterWay(SKPoint[] Stages, bool Enters, bool Leaves)
{
    /// <summary>Straight pieces that make up the curve from one stage to the next.</summary>
    private const int Steps = 24;

    /// <summary>The way goes on for so long beyond the page's edge.</summary>
    private const float BeyondEdge = 90;

    public static readonly SKPoint Size = new(1208, 820);

    private SKPoint[] Corners =>
    [
        new(-(Size.X / 2) - BeyondEdge, Stages[0].Y - 20),
        .. Stages,
        new((Size.X / 2) + BeyondEdge, Stages[^1].Y + 20),
    ];

    /// <summary>The way to a stage from the one before; for the first one from the edge, for the ninth out to the other edge.</summary>
    public SKPoint[] To(int stage)
    {
        SKPoint[] corners = Corners;
        SKPoint At(int i) => corners[Math.Clamp(i, 0, corners.Length - 1)];
        return [.. Enumerable.Range(0, Steps + 1).Select(i => Between(At(stage - 1), At(stage), At(stage + 1), At(stage + 2), (float)i / Steps))];
    }

    public IEnumerable<SKPoint> All => Enumerable.Range(0, Stages.Length + 1)
        .Where(stage => (stage > 0 || Enters) && (stage < Stages.Length || Leaves))
        .SelectMany(To);

    /// <summary>A point of the smooth curve from b to c, which comes from a and goes on to d (a Catmull-Rom spline).</summary>
    /// <param name="t">0 at b, 1 at c.</param>
    private static SKPoint Between(SKPoint a, SKPoint b, SKPoint c, SKPoint d, float t)
    {
        float Part(float p, float q, float r, float s) =>
            0.5f * ((2 * q) + ((r - p) * t) + (((2 * p) - (5 * q) + (4 * r) - s) * t * t) + (((3 * q) - p - (3 * r) + s) * t * t * t));
        return new SKPoint(Part(a.X, b.X, c.X, d.X), Part(a.Y, b.Y, c.Y, d.Y));
    }
}
