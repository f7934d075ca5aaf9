using SkiaSharp;

namespace ContentBuilder.Drawing;

/// <summary>Small helpers for pictures in memory.</summary>
public static class Pictures
{
    public static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    public static SKBitmap Paint(int width, int height, Action<SKCanvas> draw)
    {
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        draw(canvas);
        return bitmap;
    }

    /// <summary>The silhouette of whatever is drawn with it, in one colour.</summary>
    public static SKPaint Silhouette(SKColor colour) => new() { ColorFilter = SKColorFilter.CreateBlendMode(colour, SKBlendMode.SrcIn) };

    public static void Put(this SKCanvas canvas, SKBitmap picture, float x, float y, SKPaint? paint = null)
    {
        using SKImage image = SKImage.FromBitmap(picture);
        canvas.DrawImage(image, x, y, Smooth, paint);
    }
}
