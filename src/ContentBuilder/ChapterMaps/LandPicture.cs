using ContentBuilder.Building;
using ContentBuilder.Landscapes;
using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.ChapterMaps;

/// <summary>
/// Paints a land as cards behind each other: sky, horizon, hills, the way, and what stands beside it. The upper and lower edges show only in windows
/// that are higher than usual.
/// </summary>
internal sealed class LandPicture(ThemeBook themes, Theme theme, ChapterLand chapter, ChapterWay way, PieceFolder pieces)
{
    private const float Pixels = SpriteSource.PixelsPerUnit;
    private const float Horizon = 138;
    private const float StripScale = 0.72f;

    /// <summary>Room that stages need around them, with their stars and numbers.</summary>
    private const float AroundStage = 62;

    private static readonly float[] Hills = [Horizon, 62, -26, -126, -232, -340];
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private readonly Dictionary<(string, int, bool), CutPiece> cuts = [];
    private readonly Dictionary<string, SKColor> colours = new([.. themes.Colours.Where(c => !theme.Colours.ContainsKey(c.Key)), .. theme.Colours]);

    private SKColor Haze => colours["haze"];

    public SKBitmap Draw(uint seed)
    {
        var dice = new Dice(seed * 977);
        var bitmap = new SKBitmap((int)(ChapterWay.Size.X * Pixels), (int)(ChapterWay.Size.Y * Pixels), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Translate(bitmap.Width / 2f, bitmap.Height / 2f);
        canvas.Scale(Pixels);
        DrawSky(canvas);
        DrawHorizon(canvas, dice);
        for (int i = 0; i < Hills.Length; i++)
        {
            DrawHill(canvas, i);
        }

        DrawWay(canvas);
        foreach (Standing thing in Things(dice).OrderByDescending(static thing => thing.At.Y))
        {
            Put(canvas, thing);
        }

        return bitmap;
    }

    private void DrawSky(SKCanvas canvas)
    {
        canvas.Clear(theme.Sky[0]);
        var light = new SKPoint((float)(((theme.Light?.X ?? 10) / Layout.View * ChapterWay.Size.X) - (ChapterWay.Size.X / 2)), -Horizon - 116);
        for (int i = 1; i < theme.Sky.Length; i++)
        {
            int ring = theme.Sky.Length - 1 - i;
            using SKPaint paint = Paint(theme.Sky[i]);
            canvas.DrawCircle(light, 120 + (ring * 170), paint);
        }

        if (theme.Light is { } lamp)
        {
            Put(canvas, new Standing("sky/" + lamp.Piece, new SKPoint(light.X, -light.Y), 0.62f, 1));
        }
    }

    /// <summary>The far strips of the land's battles, so that the player knows the place again.</summary>
    private void DrawHorizon(SKCanvas canvas, Dice dice)
    {
        foreach (ThemeCard card in theme.Cards.Where(static card => card is { At: "far" or "back", Strip: not null }))
        {
            Depth depth = themes.Depths[card.At];
            SKColor main = Tone.Mix(card.Main ?? colours.GetValueOrDefault(card.At, Haze), Haze, depth.Haze);
            float scale = StripScale * (float)card.Scale;
            CutPiece strip = Cut(card.Strip!, scale, main, depth.Haze, mirrored: false);
            float width = strip.Image.Width / Pixels;
            float foot = -Horizon + 14 - (float)(card.Raise * 63 * StripScale);
            for (float x = (-ChapterWay.Size.X / 2) - (float)(dice.Next() * width); x < ChapterWay.Size.X / 2; x += width)
            {
                Put(canvas, strip, new SKPoint(x, foot));
            }
        }
    }

    private void DrawHill(SKCanvas canvas, int number)
    {
        bool isWet = IsWet(number);
        SKColor colour = ColourOf(number);
        using SKPath hill = Hill(number, 0);
        using (SKPaint shadow = Paint(Tone.Shadow.WithAlpha(34)))
        {
            canvas.Save();
            canvas.Translate(7, -1);
            canvas.DrawPath(hill, shadow);
            canvas.Restore();
        }

        using (SKPaint rim = Paint(Tone.Mix(colour, Tone.Cream, isWet ? 0.55 : 0.42)))
        {
            canvas.DrawPath(hill, rim);
        }

        canvas.Save();
        canvas.Translate(0, 2.6f);
        using (SKPaint fill = Paint(colour))
        {
            canvas.DrawPath(hill, fill);
        }

        canvas.Restore();
        using SKPaint line = Paint((isWet ? Tone.Mix(colour, Tone.Cream, 0.45) : Tone.Shade(colour)).WithAlpha(isWet ? (byte)150 : (byte)60));
        (line.Style, line.StrokeWidth, line.StrokeCap) = (SKPaintStyle.Stroke, isWet ? 3 : 4, SKStrokeCap.Round);
        if (isWet)
        {
            line.PathEffect = SKPathEffect.CreateDash([34, 58, 18, 76], number * 31);
        }

        for (int i = 1; i <= (isWet ? 3 : chapter.Furrows); i++)
        {
            using SKPath furrow = Ridge(number, i * 23);
            canvas.DrawPath(furrow, line);
        }
    }

    private void DrawWay(SKCanvas canvas)
    {
        SKColor road = chapter.Road ?? Tone.Mix(chapter.Land, Tone.Cream, 0.55);
        using SKPath path = Line(way.All);
        foreach ((float width, SKColor colour, float shift) in new[] { (27f, Tone.Shadow.WithAlpha(46), 3f), (26f, Tone.Mix(road, Tone.Shade(chapter.Land), 0.6), 0f), (20f, road, 0f) })
        {
            using SKPaint paint = Paint(colour);
            (paint.Style, paint.StrokeWidth, paint.StrokeCap, paint.StrokeJoin) = (SKPaintStyle.Stroke, width, SKStrokeCap.Round, SKStrokeJoin.Round);
            canvas.Save();
            canvas.Translate(shift, shift);
            canvas.DrawPath(path, paint);
            canvas.Restore();
        }
    }

    /// <summary>Throws pieces over the land and keeps those that cover neither the way nor a stage nor each other.</summary>
    private List<Standing> Things(Dice dice)
    {
        var things = new List<Standing>((chapter.Place ?? []).Select(static spot => new Standing(spot.Piece, new SKPoint((float)spot.X, (float)spot.Y), (float)spot.Size, 1)));
        SKPoint[] road = [.. way.All];
        var onLand = new Deck(chapter.Pieces, dice);
        Deck? onWater = chapter.Afloat is { } afloat ? new Deck(afloat, dice) : null;
        for (int i = 0; i < 420; i++)
        {
            var at = new SKPoint((float)dice.Between(-590, 590), (float)dice.Between(-400, Horizon - 12));
            int hill = Array.FindLastIndex(Hills, top => top - 6 > at.Y);
            if (hill < 0 || (IsWet(hill) && onWater == null))
            {
                continue;
            }

            // Nearer is larger, in three steps, so that few sizes have to be cut.
            float near = at.Y > 20 ? 0.42f : at.Y > -150 ? 0.52f : 0.62f;
            string piece = IsWet(hill) ? onWater!.Deal() : onLand.Deal();
            var thing = new Standing(piece, at, near, 1 - (hill / (float)(Hills.Length - 1)), dice.Next() < 0.5);
            SKRect body = Body(thing);
            if (!road.Any(point => Grown(body, 15).Contains(point))
                && !way.Stages.Any(stage => Grown(body, AroundStage).Contains(stage))
                && !things.Any(other => Crowds(body, Body(other))))
            {
                things.Add(thing);
            }
        }

        return things;
    }

    private SKRect Body(Standing thing)
    {
        SKSize size = pieces.Size(thing.Piece);
        float scale = thing.Size * Scale.Pixels / Pixels;
        return new SKRect(thing.At.X - (size.Width * scale / 2), thing.At.Y, thing.At.X + (size.Width * scale / 2), thing.At.Y + (size.Height * scale));
    }

    private static SKRect Grown(SKRect body, float by) => SKRect.Inflate(body, by, by);

    /// <summary>Feet may stand close, but nobody hides more than a third of another.</summary>
    private static bool Crowds(SKRect a, SKRect b)
    {
        SKRect shared = SKRect.Intersect(a, b);
        return shared.Width * shared.Height > 0.16f * Math.Min(a.Width * a.Height, b.Width * b.Height);
    }

    private void Put(SKCanvas canvas, Standing thing)
    {
        SKColor main = Tone.Mix(colours.GetValueOrDefault("near", colours.GetValueOrDefault("mid", Haze)), Haze, thing.Far * 0.3);
        CutPiece cut = Cut(thing.Piece, thing.Size, main, thing.Piece.StartsWith("sky/") ? 0 : thing.Far * 0.35, thing.Mirrored);
        Put(canvas, cut, new SKPoint(thing.At.X, -thing.At.Y));
    }

    private static void Put(SKCanvas canvas, CutPiece cut, SKPoint at)
    {
        SKRect area = SKRect.Create(at.X - (cut.Hold.X / Pixels), at.Y - (cut.Hold.Y / Pixels), cut.Image.Width / Pixels, cut.Image.Height / Pixels);
        using SKImage image = SKImage.FromBitmap(cut.Image);
        canvas.DrawImage(image, area, Smooth);
    }

    private CutPiece Cut(string piece, float scale, SKColor main, double haze, bool mirrored)
    {
        (string, int, bool) key = ($"{piece} {Tone.Hex(main)}", (int)(scale * 100), mirrored);
        if (!cuts.TryGetValue(key, out CutPiece? cut))
        {
            ColourBox box = new ColourBox(colours).Change((_, colour) => Tone.Mix(colour, Haze, haze)).With("main", main);
            bool isStrip = Cutter.Repeats(piece);
            var card = new Card((isStrip ? 1.6f : 1.8f) * Pixels, Tone.Mix(main, Tone.Cream, isStrip ? 0.4 : 0.75), (isStrip ? 4 : 3.5f) * Pixels, 0.9);
            cuts[key] = cut = new Cutter(pieces).Cut(piece, box, Scale.Pixels * scale, card, mirrored);
        }

        return cut;
    }

    private bool IsWet(int hill) => chapter.Wet?.Contains(hill) == true;

    private SKColor ColourOf(int hill)
    {
        float far = 1 - (hill / (float)(Hills.Length - 1));
        return IsWet(hill) ? Tone.Mix(chapter.Water!.Value, Haze, far * 0.3) : Tone.Mix(chapter.Land, Haze, far * 0.5);
    }

    private static SKPath Hill(int number, float below)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(-700, 500);
        foreach (SKPoint point in Crest(number, below))
        {
            builder.LineTo(point);
        }

        builder.LineTo(700, 500);
        builder.Close();
        return builder.Detach();
    }

    private static SKPath Ridge(int number, float below) => Joined(Crest(number, below));

    private static SKPath Line(IEnumerable<SKPoint> points) => Joined(points.Select(static point => new SKPoint(point.X, -point.Y)));

    private static SKPath Joined(IEnumerable<SKPoint> points)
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

    private static IEnumerable<SKPoint> Crest(int number, float below)
    {
        float phase = number * 310;
        for (float x = -700; x <= 700; x += 10)
        {
            float wave = (15 * MathF.Sin((x + phase) / 190)) + (7 * MathF.Sin((x + phase) / 83));
            yield return new SKPoint(x, -Hills[number] + below - wave);
        }
    }

    private static SKPaint Paint(SKColor colour) => new() { Color = colour, IsAntialias = true };

    /// <param name="At">Its foot, y up.</param>
    /// <param name="Far">0 in front, 1 at the horizon.</param>
    private sealed record Standing(string Piece, SKPoint At, float Size, float Far, bool Mirrored = false);
}
