using System.Numerics;
using ContentBuilder.Building;
using SkiaSharp;
using Stagecraft;

namespace ContentBuilder.Landscapes;

/// <summary>Makes the white shapes from which all skies are put together; a sky gives them its colours.</summary>
public sealed class SkyStep : IStep
{
    public const string Package = "sky";

    /// <summary>
    /// The length of a wave, and half the height of the strip in which it swings, in world units. The wave itself rises above the strip's middle by less than a
    /// third of that half.
    /// </summary>
    public const float WaveLength = 3.2f, Swing = 0.35f;

    /// <summary>
    /// How many waves there are beside each other: as many as fill the widest view, and one more on each side, since skies shift them by up to a wave.
    /// </summary>
    private const int Waves = (int)(Layout.Widest / WaveLength) + 3;

    private const float UnitPixels = Sprite.UnitsPerWorldUnit * SpriteSource.PixelsPerUnit;

    public string Name => "sky";

    public IEnumerable<string> Inputs => [];

    public void Make(string root, Output output)
    {
        Vector2 middle = new(0.5f), middleOfFoot = new(0.5f, 0);
        output.Add(Package, Draw("white", 8, 8, static (canvas, paint) => canvas.DrawPaint(paint), middle));

        // Two sizes, so that neither small nor large rings lose their clean edge.
        output.Add(Package, Draw("round", 1200, 1200, static (canvas, paint) => canvas.DrawCircle(600, 600, 599, paint), middle));
        output.Add(Package, Draw("round-small", 400, 400, static (canvas, paint) => canvas.DrawCircle(200, 200, 199, paint), middle));
        output.Add(Package, Draw("waves", (int)(WaveLength * Waves * UnitPixels), (int)(2 * Swing * UnitPixels), DrawWaves, middleOfFoot));
    }

    private static void DrawWaves(SKCanvas canvas, SKPaint paint)
    {
        float step = WaveLength * UnitPixels;
        float swing = Swing * UnitPixels;
        using var builder = new SKPathBuilder();
        builder.MoveTo(0, swing);
        for (float x = 0; x < step * Waves; x += step)
        {
            builder.CubicTo(x + (step * 0.3f), 0, x + (step * 0.7f), 2 * swing, x + step, swing);
        }

        builder.LineTo(step * Waves, 2 * swing);
        builder.LineTo(0, 2 * swing);
        builder.Close();
        using SKPath wave = builder.Detach();
        canvas.DrawPath(wave, paint);
    }

    private static SpriteSource Draw(string name, int width, int height, Action<SKCanvas, SKPaint> draw, Vector2 pivot)
    {
        var bitmap = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.Clear(SKColors.Transparent);
        draw(canvas, paint);
        return new SpriteSource(name, bitmap, pivot);
    }
}
