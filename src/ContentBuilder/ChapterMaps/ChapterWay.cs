using SkiaSharp;

namespace ContentBuilder.ChapterMaps;

/// <summary>The winding way of a chapter: in from the left, past eight stages, out to the right. Measured from the middle of the page, y up.</summary>
/// <param name="Stages">Their places.</param>
/// <param name="Enters">Whether it comes from a chapter before.</param>
/// <param name="Leaves">Whether it goes on to a next chapter.</param>
internal sealed record ChapterWay(SKPoint[] Stages, bool Enters, bool Leaves)
{
    /// <summary>The size of the page.</summary>
    public static readonly SKPoint Size = new(1208, 820);

    /// <summary>Straight pieces that make up the curve from one stage to the next. <see cref="AirshipGraph"/> needs a multiple of 4.</summary>
    private const int Steps = 24;

    /// <summary>
    /// How far the way goes on beyond the page's edge, and how much lower it begins than the first stage and higher it ends than the last.
    /// </summary>
    private const float BeyondEdge = 90, Rise = 20;

    /// <summary>The points through which the way leads: where it comes from, all stages, and where it goes.</summary>
    private SKPoint[] Corners =>
    [
        new(-(Size.X / 2) - BeyondEdge, Stages[0].Y - Rise),
        .. Stages,
        new((Size.X / 2) + BeyondEdge, Stages[^1].Y + Rise),
    ];

    /// <summary>
    /// The way to a stage, counted from 0, from the one before. It leads to stage 0 from the left edge, and to stage 8 out at the right one.
    /// </summary>
    public SKPoint[] To(int stage)
    {
        // Corner 0 is the left edge, so stage 0 is corner 1.
        int to = stage + 1;
        int from = to - 1;
        SKPoint[] corners = Corners;
        SKPoint Corner(int i) => corners[Math.Clamp(i, 0, corners.Length - 1)];
        return [.. Enumerable.Range(0, Steps + 1).Select(i => Between(Corner(from - 1), Corner(from), Corner(to), Corner(to + 1), t: (float)i / Steps))];
    }

    /// <summary>The points of the whole way, without the ends that lead to no other chapter.</summary>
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
