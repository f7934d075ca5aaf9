using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.ChapterMaps;

/// <summary>The ground of a land: hills behind each other, counted from the horizon. Some of them may be water.</summary>
internal sealed class LandHills(ChapterLand chapter, SKColor haze)
{
    /// <summary>Top of the farthest hill.</summary>
    public const float Horizon = 138;

    /// <summary>Hills reach beyond the page on both sides and below, so that no end of them shows.</summary>
    private const float BeyondSide = 700, BeyondFoot = 500;

    private static readonly float[] Tops = [Horizon, 62, -26, -126, -232, -340];

    /// <summary>The hill that shows at a height, or -1 for the sky. As crests are wavy, a hill counts from a little below its top.</summary>
    public static int At(float y) => Array.FindLastIndex(Tops, top => top - 6 > y);

    /// <summary>0 in front, 1 at the horizon.</summary>
    public static float Far(int hill) => 1 - (hill / (float)(Tops.Length - 1));

    public bool IsWet(int hill) => chapter.Wet?.Contains(hill) == true;

    public void Draw(SKCanvas canvas)
    {
        for (int hill = 0; hill < Tops.Length; hill++)
        {
            Draw(canvas, hill);
        }
    }

    private void Draw(SKCanvas canvas, int number)
    {
        bool isWet = IsWet(number);
        SKColor colour = isWet ? Tone.Mix(chapter.Water!.Value, haze, Far(number) * 0.3) : Tone.Mix(chapter.Land, haze, Far(number) * 0.5);
        using SKPath hill = Body(number);
        using (SKPaint shadow = Strokes.Paint(Tone.Shadow.WithAlpha(34)))
        {
            canvas.Save();
            canvas.Translate(7, -1);
            canvas.DrawPath(hill, shadow);
            canvas.Restore();
        }

        using (SKPaint rim = Strokes.Paint(Tone.Mix(colour, Tone.Cream, isWet ? 0.55 : 0.42)))
        {
            canvas.DrawPath(hill, rim);
        }

        canvas.Save();
        canvas.Translate(0, 2.6f);
        using (SKPaint fill = Strokes.Paint(colour))
        {
            canvas.DrawPath(hill, fill);
        }

        canvas.Restore();
        DrawFurrows(canvas, number, colour);
    }

    /// <summary>Draws the furrows of a hill. On water they are waves.</summary>
    private void DrawFurrows(SKCanvas canvas, int number, SKColor colour)
    {
        bool isWet = IsWet(number);
        using SKPaint line = Strokes.Paint((isWet ? Tone.Mix(colour, Tone.Cream, 0.45) : Tone.Shade(colour)).WithAlpha(isWet ? (byte)150 : (byte)60));
        (line.Style, line.StrokeWidth, line.StrokeCap) = (SKPaintStyle.Stroke, isWet ? 3 : 4, SKStrokeCap.Round);
        if (isWet)
        {
            line.PathEffect = SKPathEffect.CreateDash([34, 58, 18, 76], number * 31);
        }

        for (int i = 1; i <= (isWet ? 3 : chapter.Furrows); i++)
        {
            using SKPath furrow = Strokes.Join(Crest(number, i * 23));
            canvas.DrawPath(furrow, line);
        }
    }

    private static SKPath Body(int number)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(-BeyondSide, BeyondFoot);
        foreach (SKPoint point in Crest(number, 0))
        {
            builder.LineTo(point);
        }

        builder.LineTo(BeyondSide, BeyondFoot);
        builder.Close();
        return builder.Detach();
    }

    private static IEnumerable<SKPoint> Crest(int number, float below)
    {
        float phase = number * 310;
        for (float x = -BeyondSide; x <= BeyondSide; x += 10)
        {
            float wave = (15 * MathF.Sin((x + phase) / 190)) + (7 * MathF.Sin((x + phase) / 83));
            yield return new SKPoint(x, -Tops[number] + below - wave);
        }
    }
}
