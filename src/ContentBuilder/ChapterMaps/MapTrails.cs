using ContentBuilder.Building;
using Hollin.TovRPG;
using SkiaSharp;

namespace ContentBuilder.ChapterMaps;

/// <summary>
/// The dotted trails on a page of the map. One leads to each stage from the one before, and shows once the stage is open. Those to the campaign's first and
/// last stage are drawn too, but the map never shows them.
/// </summary>
internal sealed class MapTrails(ChapterWay way)
{
    /// <summary>The distance from a stage at which a trail begins or ends.</summary>
    private const float Gap = 40;

    /// <summary>The trail's dots: from one to the next, and the radius of a dot with and without its edge.</summary>
    private const float DotDistance = 21, EdgeRadius = 6.4f, DotRadius = 4.2f;

    private static readonly SKColor Edge = SKColor.Parse("#6B4A3A");
    private static readonly SKColor Dot = SKColor.Parse("#FFF7E4");

    /// <summary>The pictures of all trails.</summary>
    public IEnumerable<SpriteSource> Draw() => Enumerable.Range(0, Tov_Data.StagesInChapter).Select(stage =>
    {
        SKPoint[] points = PointsTo(stage);
        SKRect box = Around(points);
        const float Pixels = SpriteSource.PixelsPerUnit;
        (int width, int height) = ((int)MathF.Ceiling(box.Width * Pixels), (int)MathF.Ceiling(box.Height * Pixels));
        var bitmap = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);

        // From here on y goes up, as it does for the way. So the bottom of the box, its highest y, is its upper edge.
        canvas.Scale(Pixels, -Pixels);
        canvas.Translate(-box.Left, -box.Bottom);
        foreach (SKPoint point in Spread(points, DotDistance))
        {
            using SKPaint edge = Brush.Paint(Edge);
            using SKPaint dot = Brush.Paint(Dot);
            canvas.DrawCircle(point, EdgeRadius, edge);
            canvas.DrawCircle(point, DotRadius, dot);
        }

        return new SpriteSource($"trail-{stage}", bitmap);
    });

    /// <summary>The area that the trail to a stage covers.</summary>
    public SKRect AreaOf(int stage) => Around(PointsTo(stage));

    /// <summary>The part of the way to a stage on which the trail shows: on the page, and not at a stage.</summary>
    private SKPoint[] PointsTo(int stage)
    {
        // A dot may hang a little over the page's edge.
        const float Overhang = 4;
        SKPoint[] all = way.To(stage);
        SKPoint[] free = [.. all
            .Where(point => !way.Stages.Any(other => SKPoint.Distance(other, point) < Gap))
            .Where(static point => Math.Abs(point.X) < (ChapterWay.Size.X / 2) + Overhang)];

        // Between two stages that are close together there is room for one dot.
        return free.Length > 0 ? free : [all[all.Length / 2]];
    }

    /// <summary>The area of a trail with the whole of its dots.</summary>
    private static SKRect Around(SKPoint[] points)
    {
        const float Room = 8;
        var box = new SKRect(points.Min(static p => p.X), points.Min(static p => p.Y), points.Max(static p => p.X), points.Max(static p => p.Y));
        box.Inflate(Room, Room);
        return box;
    }

    /// <summary>Points at even distances along a way, from its first point to its last.</summary>
    private static IEnumerable<SKPoint> Spread(SKPoint[] points, float distance)
    {
        // The last point is reached only nearly, since the lengths are rounded.
        const float Rounding = 0.01f;
        if (points is [var only])
        {
            yield return only;
        }

        float length = points.Zip(points.Skip(1), SKPoint.Distance).Sum();
        float step = length / Math.Max(1, MathF.Round(length / distance));
        float next = 0;
        float walked = 0;
        for (int i = 1; i < points.Length; i++)
        {
            float part = SKPoint.Distance(points[i - 1], points[i]);
            for (; next <= walked + part + Rounding; next += step)
            {
                float share = part > 0 ? (next - walked) / part : 0;
                (SKPoint from, SKPoint to) = (points[i - 1], points[i]);
                yield return new SKPoint(from.X + ((to.X - from.X) * share), from.Y + ((to.Y - from.Y) * share));
            }

            walked += part;
        }
    }
}
