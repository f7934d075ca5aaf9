using SkiaSharp;

namespace ContentBuilder.ChapterMaps;

/// <summary>What all pictures of the campaign's map are painted with.</summary>
internal static class Brush
{
    /// <summary>A paint with smooth edges. It fills shapes, until its style says that it draws lines.</summary>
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
