using System.Text.Json.Nodes;
using ContentBuilder.Building;
using ContentBuilder.Drawing;
using SkiaSharp;

namespace ContentBuilder.Title;

/// <summary>Cuts the game's name from paper in both languages: large in the colours of the elements, and small for the line below.</summary>
public sealed class LogoStep : IStep
{
    private const string Package = "title";
    private const string Kit = "content/art/interface/sheet.json";

    /// <summary>The heights of the letters, in units of a window 720 high.</summary>
    private const float Large = 250, LargeLatin = 290, Small = 78;

    /// <summary>
    /// The vowel of both syllables stands below this y, which is a part of the letters' height. It is negative, as it lies above the line on which they stand.
    /// </summary>
    private const float Vowel = -0.25f;

    /// <summary>The widths of the dark outline, the pale edge, the shade and the shadow, as parts of the letters' height.</summary>
    private const float InkWidth = 0.065f, EdgeWidth = 0.04f, ShadeWidth = 0.025f, ShadowWay = 0.035f;

    public string Name => "logo";

    public IEnumerable<string> Inputs => [Typefaces.Files["title"], Kit];

    public void Make(string root, Output output)
    {
        using SKTypeface face = SKTypeface.FromFile(Path.Combine(root, Typefaces.Files["title"]));
        var palette = new Palette(JsonNode.Parse(File.ReadAllText(Path.Combine(root, Kit)))!["palette"]!);
        output.Add(Package, Cut("logo-1", "토", face, Large, palette, "fire", "light"));
        output.Add(Package, Cut("logo-2", "브", face, Large, palette, "water", "dark"));
        output.Add(Package, Cut("logo-3", "Tov", face, Small, palette, "paper", "paper"));
        output.Add(Package, Cut("logo-t", "T", face, LargeLatin, palette, "fire", "fire"));
        output.Add(Package, Cut("logo-o", "o", face, LargeLatin, palette, "light", "light"));
        output.Add(Package, Cut("logo-v", "v", face, LargeLatin, palette, "water", "water"));
        output.Add(Package, Cut("logo-korean", "토브", face, Small, palette, "dark", "dark"));
    }

    /// <summary>Makes the picture of some letters.</summary>
    /// <param name="top">The colour of what stands above <see cref="Vowel"/>.</param>
    /// <param name="low">The colour of what stands below it.</param>
    private static SpriteSource Cut(string name, string letters, SKTypeface face, float height, Palette palette, string top, string low)
    {
        float size = height * SpriteSource.PixelsPerUnit;
        using var font = new SKFont(face, size) { Hinting = SKFontHinting.None };
        using SKPath outline = font.GetTextPath(letters);
        SKRect bounds = outline.TightBounds;
        float margin = (InkWidth + ShadowWay) * size;
        SKColor shadow = palette.Shade("ink");
        SKBitmap picture = Pictures.Paint((int)(bounds.Width + (2 * margin)), (int)(bounds.Height + (2 * margin)), canvas =>
        {
            canvas.Translate(margin - bounds.Left, margin - bounds.Top);
            Lay(canvas, outline, shadow.WithAlpha(46), InkWidth * size, ShadowWay * size);
            Lay(canvas, outline, shadow.WithAlpha(60), InkWidth * size, ShadowWay * size / 2);
            Lay(canvas, outline, palette["ink"], InkWidth * size);
            Lay(canvas, outline, palette["paper"], EdgeWidth * size);
            canvas.ClipPath(outline, antialias: true);

            // Both areas meet at the vowel. On the other sides they reach far beyond the longest name.
            FillInTones(canvas, outline, palette[top], palette.Shade(top), size, SKRect.Create(-size, -2 * size, 9 * size, (2 + Vowel) * size));
            FillInTones(canvas, outline, palette[low], palette.Shade(low), size, SKRect.Create(-size, Vowel * size, 9 * size, 2 * size));
        });
        return new SpriteSource(name, picture) { Trim = true };
    }

    /// <summary>Draws the letters in one colour, wider by an edge on all sides.</summary>
    private static void Lay(SKCanvas canvas, SKPath outline, SKColor colour, float edge, float shift = 0)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = colour,
            Style = SKPaintStyle.StrokeAndFill,
            StrokeWidth = edge * 2,
            StrokeJoin = SKStrokeJoin.Round,
        };
        canvas.Save();
        canvas.Translate(shift, shift);
        canvas.DrawPath(outline, paint);
        canvas.Restore();
    }

    /// <summary>Fills an area of the letters with two tones, as if the light came from the upper left.</summary>
    private static void FillInTones(SKCanvas canvas, SKPath outline, SKColor main, SKColor shade, float size, SKRect area)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = main };
        canvas.Save();
        canvas.ClipRect(area);
        canvas.DrawColor(shade, SKBlendMode.SrcOver);
        canvas.Translate(-ShadeWidth * size * 0.7f, -ShadeWidth * size);
        canvas.DrawPath(outline, paint);
        canvas.Restore();
    }
}
