using SkiaSharp;

namespace ContentBuilder.Drawing;

/// <summary>Small helpers for pictures in memory.</summary>
public static class Pictures
{
    /// <summary>How pictures are drawn in another size than their own.</summary>
    public static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    /// <summary>Makes a picture, which is transparent wherever <paramref name="draw"/> leaves it so.</summary>
    public static SKBitmap Paint(int width, int height, Action<SKCanvas> draw)
    {
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        draw(canvas);
        return bitmap;
    }

    /// <summary>A paint that turns whatever is drawn with it into a silhouette of one colour.</summary>
    public static SKPaint Silhouette(SKColor colour) => new() { ColorFilter = SKColorFilter.CreateBlendMode(colour, SKBlendMode.SrcIn) };

    /// <summary>Draws a picture. The place is that of its upper left corner.</summary>
    public static void Put(this SKCanvas canvas, SKBitmap picture, float x, float y, SKPaint? paint = null)
    {
        using SKImage image = SKImage.FromBitmap(picture);
        canvas.DrawImage(image, x, y, Smooth, paint);
    }
}
