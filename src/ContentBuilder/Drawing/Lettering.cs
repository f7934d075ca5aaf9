using System.Collections.Concurrent;
using SkiaSharp;

namespace ContentBuilder.Drawing;

/// <summary>Sets single words on pictures, in the typeface of titles. Letters that it lacks come from the spare one.</summary>
public sealed class Lettering(string root)
{
    /// <summary>The spare face looks larger at the same size.</summary>
    private const float SpareSize = 0.94f;

    /// <summary>How far the middle of the letters lies above the line on which they stand, as a part of their size.</summary>
    private const float Middle = 0.35f;

    private readonly ConcurrentDictionary<string, SKTypeface> faces = new();

    /// <summary>Draws a word around a point. One that is wider than <paramref name="widest"/> gets smaller.</summary>
    public void Draw(SKCanvas canvas, string text, SKPoint middle, float size, SKColor colour, float widest)
    {
        using SKFont font = Font("title", size);
        using SKFont spare = Font("spare", size * SpareSize);
        float width = Width(text, font, spare);
        if (width > widest)
        {
            font.Size *= widest / width;
            spare.Size *= widest / width;
            width = widest;
        }

        using var paint = new SKPaint { IsAntialias = true, Color = colour };
        float x = middle.X - (width / 2);
        foreach (char letter in text)
        {
            SKFont own = Has(font, letter) ? font : spare;
            canvas.DrawText(letter.ToString(), x, middle.Y + (font.Size * Middle), SKTextAlign.Left, own, paint);
            x += own.MeasureText(letter.ToString());
        }
    }

    private static float Width(string text, SKFont font, SKFont spare) =>
        text.Sum(letter => (Has(font, letter) ? font : spare).MeasureText(letter.ToString()));

    /// <summary>Whether a face has a letter. Some name a glyph for every letter but leave many blank, so the outline decides.</summary>
    private static bool Has(SKFont font, char letter)
    {
        ushort glyph = font.GetGlyph(letter);
        using SKPath? outline = glyph == 0 ? null : font.GetGlyphPath(glyph);
        return letter == ' ' || outline is { IsEmpty: false };
    }

    /// <param name="face">What <see cref="Typefaces.Files"/> calls the typeface.</param>
    private SKFont Font(string face, float size) => new(faces.GetOrAdd(face, Load), size) { Subpixel = true, Hinting = SKFontHinting.None };

    private SKTypeface Load(string face) =>
        SKTypeface.FromFile(Path.Combine(root, Typefaces.Files[face])) ?? throw new FileNotFoundException($"No typeface '{face}'.");
}
