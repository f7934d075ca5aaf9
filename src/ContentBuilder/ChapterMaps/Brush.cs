using SkiaSharp;

namespace ContentBuilder.ChapterMaps;

/// <summary>What is drawn with a pen: its colour, and lines through points.</summary>
internal static class Strokes
{
    public static SKPaint Paint(SKColor colour) => new() { Color = colour, IsAntialias = true };

    /// <summary>A line through all points.</summary>
    public static SKPath Join(IEnumerable<SKPoint> points)
    {
        using var builder = new SKPathBuilder();
        foreach ((int i, SKPoint point) in points.Index())
        {
            if (i == 0)
            {
                builder.MoveTo(point);
            }
            else
            {
                builder.LineTo(point);
            }
        }

        return builder.Detach();
    }
}
