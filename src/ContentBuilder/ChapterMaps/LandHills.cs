using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.ChapterMaps;

/// <summary>The ground of a land: hills behind each other, counted from the horizon. Some of them may be water.</summary>
internal sealed class LandHills(LandDesign design, SKColor haze)
{
    /// <summary>The top of the farthest hill. All heights are measured from the middle of the page, y up.</summary>
    public const float Horizon = 138;

    /// <summary>Hills reach beyond the page on both sides and below, so that no end of them shows.</summary>
    private const float BeyondSide = 700, BeyondFoot = 500;

    /// <summary>How far the shadow of a hill lies to the right and above its crest, and how wide the pale rim along the crest is.</summary>
    private const float ShadowAside = 7, ShadowAbove = 1, RimWidth = 2.6f;

    /// <summary>How far below the hill's crest its first furrow runs, and how far below each other the next ones.</summary>
    private const float FurrowDistance = 23;

    /// <summary>The height of each hill's crest, from the farthest to the nearest.</summary>
    private static readonly float[] Tops = [Horizon, 62, -26, -126, -232, -340];

    /// <summary>The hill that shows at a height, or -1 for the sky. As crests are wavy, a hill counts from a little below its top.</summary>
    public static int HillAt(float y)
    {
        const float BelowTop = 6;
        return Array.FindLastIndex(Tops, top => top - BelowTop > y);
    }

    /// <summary>How far away a hill is: 0 for the nearest one, 1 at the horizon.</summary>
    public static float Far(int hill) => 1 - (hill / (float)(Tops.Length - 1));

    public bool IsWet(int hill) => design.Wet?.Contains(hill) == true;

    public void Draw(SKCanvas canvas)
    {
        for (int hill = 0; hill < Tops.Length; hill++)
        {
            Draw(canvas, hill);
        }
    }

    /// <summary>Draws a hill on its shadow and on a pale copy of itself, of which only the rim above the crest shows.</summary>
    private void Draw(SKCanvas canvas, int number)
    {
        bool isWet = IsWet(number);

        // Far water stays clearer in the haze than far land.
        SKColor colour = isWet ? Tone.Mix(design.Water!.Value, haze, Far(number) * 0.3) : Tone.Mix(design.Land, haze, Far(number) * 0.5);
        SKColor rim = Tone.Mix(colour, Tone.Cream, isWet ? 0.55 : 0.42);
        using SKPath hill = Body(number);
        Fill(canvas, hill, Tone.Shadow.WithAlpha(34), right: ShadowAside, down: -ShadowAbove);
        Fill(canvas, hill, rim, right: 0, down: 0);
        Fill(canvas, hill, colour, right: 0, down: RimWidth);
        DrawFurrows(canvas, number, colour);
    }

    /// <summary>Fills an area, which lies a little beside its own place.</summary>
    private static void Fill(SKCanvas canvas, SKPath area, SKColor colour, float right, float down)
    {
        using SKPaint paint = Brush.Paint(colour);
        canvas.Save();
        canvas.Translate(right, down);
        canvas.DrawPath(area, paint);
        canvas.Restore();
    }

    /// <summary>Draws the furrows of a hill. On water they are waves.</summary>
    private void DrawFurrows(SKCanvas canvas, int number, SKColor colour)
    {
        bool isWet = IsWet(number);
        SKColor tone = isWet ? Tone.Mix(colour, Tone.Cream, 0.45).WithAlpha(150) : Tone.Shade(colour).WithAlpha(60);
        using SKPaint line = Brush.Paint(tone);
        (line.Style, line.StrokeWidth, line.StrokeCap) = (SKPaintStyle.Stroke, isWet ? 3 : 4, SKStrokeCap.Round);
        if (isWet)
        {
            // Long and short waves by turns. On each hill they begin at another place.
            line.PathEffect = SKPathEffect.CreateDash([34, 58, 18, 76], number * 31);
        }

        int count = isWet ? 3 : design.Furrows;
        for (int i = 1; i <= count; i++)
        {
            using SKPath furrow = Brush.Join(Crest(number, i * FurrowDistance));
            canvas.DrawPath(furrow, line);
        }
    }

    /// <summary>The area of a hill, from its crest down beyond the page's foot.</summary>
    private static SKPath Body(int number)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(-BeyondSide, BeyondFoot);
        foreach (SKPoint point in Crest(number, below: 0))
        {
            builder.LineTo(point);
        }

        builder.LineTo(BeyondSide, BeyondFoot);
        builder.Close();
        return builder.Detach();
    }

    /// <summary>
    /// A line that follows a hill's crest at a distance below it: a long wave with a shorter one on it. Here y goes down, as on the canvas.
    /// </summary>
    private static IEnumerable<SKPoint> Crest(int number, float below)
    {
        const float Step = 10;

        // Each hill has another part of the waves in view.
        float phase = number * 310;
        for (float x = -BeyondSide; x <= BeyondSide; x += Step)
        {
            float wave = (15 * MathF.Sin((x + phase) / 190)) + (7 * MathF.Sin((x + phase) / 83));
            yield return new SKPoint(x, -Tops[number] + below - wave);
        }
    }
}
