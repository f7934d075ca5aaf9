using ContentBuilder.Building;
using ContentBuilder.Drawing;
using ContentBuilder.Landscapes;
using ContentBuilder.Paper;
using SkiaSharp;
using Sprite = Stagecraft.Sprite;

namespace ContentBuilder.ChapterMaps;

/// <summary>
/// Paints a land as cards behind each other: sky, horizon, hills, the way, and what stands beside it. The upper and lower edges show only in windows
/// that are higher than usual.
/// </summary>
internal sealed class LandPicture(ThemeBook themes, Theme theme, LandDesign design, ChapterWay way, PieceFolder pieces)
{
    private const float Pixels = SpriteSource.PixelsPerUnit;

    /// <summary>Factor on the size of the strips that battles show at their horizon.</summary>
    private const float StripScale = 0.72f;

    /// <summary>The pictures of pieces that were made already.</summary>
    private readonly Dictionary<(string Piece, SKColor Main, double Haze, int SizeInPercent, bool IsMirrored), CutPiece> cuts = [];

    private readonly Dictionary<string, SKColor> colours = themes.ColoursOf(theme);

    private SKColor Haze => colours["haze"];

    public SKBitmap Draw(uint seed)
    {
        // The factor has no meaning, but with another one the things of all lands would stand elsewhere.
        var dice = new Dice(seed * 977);
        var bitmap = new SKBitmap((int)(ChapterWay.Size.X * Pixels), (int)(ChapterWay.Size.Y * Pixels), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Translate(bitmap.Width / 2f, bitmap.Height / 2f);
        canvas.Scale(Pixels);
        DrawSky(canvas);
        DrawHorizon(canvas, dice);
        var hills = new LandHills(design, Haze);
        hills.Draw(canvas);
        DrawWay(canvas);
        foreach (Standing thing in new LandThings(design, way, pieces, hills).Throw(dice).OrderByDescending(static thing => thing.At.Y))
        {
            Put(canvas, thing);
        }

        return bitmap;
    }

    /// <summary>Draws rings of colour around the sun or the moon.</summary>
    private void DrawSky(SKCanvas canvas)
    {
        const float AboveHorizon = 116, InnerRing = 120, RingWidth = 170;

        // Without a sun or a moon, the rings hang about in the middle of a battle's view.
        const double NoLight = 10;
        canvas.Clear(theme.Sky[0]);
        double lightShare = (theme.Light?.X ?? NoLight) / Layout.View;
        var light = new SKPoint((float)((lightShare * ChapterWay.Size.X) - (ChapterWay.Size.X / 2)), -LandHills.Horizon - AboveHorizon);
        for (int i = 1; i < theme.Sky.Length; i++)
        {
            // The widest ring comes first, and the others lie on it.
            int ringsInside = theme.Sky.Length - 1 - i;
            using SKPaint paint = Brush.Paint(theme.Sky[i]);
            canvas.DrawCircle(light, InnerRing + (ringsInside * RingWidth), paint);
        }

        if (theme.Light is { } lamp)
        {
            Put(canvas, new Standing("sky/" + lamp.Piece, new SKPoint(light.X, -light.Y), Size: 0.62f, Far: 1));
        }
    }

    /// <summary>Draws the far strips of the land's battles, so that the player knows the place again.</summary>
    private void DrawHorizon(SKCanvas canvas, Dice dice)
    {
        // The feet of the strips lie behind the first hill.
        const float BelowHorizon = 14;
        foreach (ThemeCard card in theme.Cards.Where(static card => card is { At: "far" or "back", Strip: not null }))
        {
            Depth depth = themes.Depths[card.At];
            SKColor main = Tone.Mix(card.Main ?? colours.GetValueOrDefault(card.At, Haze), Haze, depth.Haze);
            float scale = StripScale * (float)card.Scale;
            CutPiece strip = Cut(card.Strip!, scale, main, depth.Haze, mirrored: false);
            float width = strip.Image.Width / Pixels;
            float foot = -LandHills.Horizon + BelowHorizon - (float)(card.Raise * Sprite.UnitsPerWorldUnit * StripScale);
            for (float x = (-ChapterWay.Size.X / 2) - (float)(dice.Next() * width); x < ChapterWay.Size.X / 2; x += width)
            {
                Put(canvas, strip, new SKPoint(x, foot));
            }
        }
    }

    private void DrawWay(SKCanvas canvas)
    {
        SKColor road = design.Road ?? Tone.Mix(design.Land, Tone.Cream, 0.55);
        using SKPath path = Brush.Join(way.All.Select(static point => new SKPoint(point.X, -point.Y)));
        SKColor edge = Tone.Mix(road, Tone.Shade(design.Land), 0.6);

        // The shadow, the edge and the road itself lie on each other.
        (float Width, SKColor Colour, float Shift)[] lines = [(27, Tone.Shadow.WithAlpha(46), 3), (26, edge, 0), (20, road, 0)];
        foreach ((float width, SKColor colour, float shift) in lines)
        {
            using SKPaint paint = Brush.Paint(colour);
            (paint.Style, paint.StrokeWidth, paint.StrokeCap, paint.StrokeJoin) = (SKPaintStyle.Stroke, width, SKStrokeCap.Round, SKStrokeJoin.Round);
            canvas.Save();
            canvas.Translate(shift, shift);
            canvas.DrawPath(path, paint);
            canvas.Restore();
        }
    }

    private void Put(SKCanvas canvas, Standing thing)
    {
        // How much haze lies over a thing at the horizon: over its main colour, and over all others. Sun and moon shine through it.
        const double MostOnMain = 0.3, MostOnOthers = 0.35;

        // The main colour is that of the theme's nearest cards. Most themes have none for "near", and there the cards at "mid" come next.
        SKColor nearest = colours.GetValueOrDefault("near", colours.GetValueOrDefault("mid", Haze));
        SKColor main = Tone.Mix(nearest, Haze, thing.Far * MostOnMain);
        double haze = thing.Piece.StartsWith("sky/") ? 0 : thing.Far * MostOnOthers;
        CutPiece cut = Cut(thing.Piece, thing.Size, main, haze, thing.Mirrored);
        Put(canvas, cut, new SKPoint(thing.At.X, -thing.At.Y));
    }

    /// <param name="at">The place on the canvas at which the piece is held, y down.</param>
    private static void Put(SKCanvas canvas, CutPiece cut, SKPoint at)
    {
        SKRect area = SKRect.Create(at.X - (cut.Hold.X / Pixels), at.Y - (cut.Hold.Y / Pixels), cut.Image.Width / Pixels, cut.Image.Height / Pixels);
        using SKImage image = SKImage.FromBitmap(cut.Image);
        canvas.DrawImage(image, area, Pictures.Smooth);
    }

    /// <summary>The picture of a piece in the land's colours, paler the farther away it is.</summary>
    /// <param name="main">The colour of the class "main", which has its haze already.</param>
    /// <param name="haze">How much haze lies over the other colours, up to 1.</param>
    private CutPiece Cut(string piece, float scale, SKColor main, double haze, bool mirrored)
    {
        (string, SKColor, double, int, bool) key = (piece, main, haze, (int)(scale * 100), mirrored);
        if (!cuts.TryGetValue(key, out CutPiece? cut))
        {
            ColourBox box = new ColourBox(colours).Change((_, colour) => Tone.Mix(colour, Haze, haze)).With("main", main);
            bool isStrip = Cutter.Repeats(piece);
            (float edge, double paleness, float drop) = isStrip ? (1.6f, 0.4, 4) : (1.8f, 0.75, 3.5f);
            var card = new Card(edge * Pixels, Tone.Mix(main, Tone.Cream, paleness), drop * Pixels, Shadow: 0.9);
            cuts[key] = cut = new Cutter(pieces).Cut(piece, box, Scale.Pixels * scale, card, mirrored);
        }

        return cut;
    }
}
