using System.Text.Json.Nodes;
using ContentBuilder.Drawing;
using SkiaSharp;

namespace ContentBuilder.Interface;

/// <summary>Draws the icons of an <see cref="IconDesign"/>, and stars.</summary>
/// <param name="rules">The part "rules" of "content/art/interface/sheet.json", which says where letters and marks lie on an icon.</param>
internal sealed class DesignedIconArt(PieceArt pieces, IconArt icons, Lettering lettering, JsonNode rules, Palette palette)
{
    /// <summary>The size of an icon in the units in which the rules place letters and marks on it.</summary>
    private const float IconUnits = 128;

    /// <summary>How far one star of a row lies from the next, as a part of its size.</summary>
    private const float StarDistance = 0.86f;

    /// <summary>The width of the number beside a card's star, as a part of the star's size.</summary>
    private const float NumberWidth = 0.6f;

    public SKBitmap Make(IconDesign design, int size) => design.TokenColour is { } colour ? MakeToken(design, colour, size) : MakeIcon(design, size);

    /// <summary>A row of stars, the first ones full.</summary>
    public SKBitmap MakeStars(int full, int all, int size)
    {
        int step = (int)(size * StarDistance);
        return Pictures.Paint((step * (all - 1)) + size, size, canvas =>
        {
            for (int i = 0; i < all; i++)
            {
                using SKBitmap star = icons.Make(i < full ? "mark/star" : "mark/star-empty", size);
                canvas.Put(star, i * step, 0);
            }
        });
    }

    /// <summary>One star and a pale number beside it, for the dark band of a card. The star of grade 0 is not golden.</summary>
    public SKBitmap MakeGrade(string count, int size) => Pictures.Paint((int)(size * (1 + NumberWidth)), size, canvas =>
    {
        bool isEmpty = count == "0";
        using SKBitmap star = icons.Make("mark/star", size, isEmpty ? "main=soft" : "");
        canvas.Put(star, 0, 0);
        var middle = new SKPoint(size * 1.28f, size * 0.52f);
        lettering.Draw(canvas, count, middle, size, isEmpty ? palette.Shade("card") : palette["paper"], widest: size * NumberWidth);
    });

    /// <summary>Sets letters on the middle of a piece.</summary>
    public void PutLetters(SKBitmap piece, string letters)
    {
        // The shadow takes some room on the right and below, so the piece's own middle lies to the upper left of the picture's.
        using var canvas = new SKCanvas(piece);
        var middle = new SKPoint(piece.Width * 0.46f, piece.Height * 0.4f);
        lettering.Draw(canvas, letters, middle, piece.Height * 0.5f, palette["paper"], widest: piece.Width * 0.5f);
    }

    private SKBitmap MakeIcon(IconDesign design, int size)
    {
        SKBitmap picture = icons.Make(design.Icon, size, design.Colours);
        float unit = size / IconUnits;
        using var canvas = new SKCanvas(picture);
        if (design.Letters != "")
        {
            JsonNode rule = rules["letters"]!;
            lettering.Draw(canvas, design.Letters, At(rule, unit), (float)rule["size"]! * unit, palette["ink"], (float)rule["width"]! * unit);
        }

        if (design.Mark != "")
        {
            JsonNode rule = rules["mark"]!;
            PutMiddle(canvas, design.Mark, At(rule, unit), (float)rule["size"]! * unit);
        }

        return picture;
    }

    private SKBitmap MakeToken(IconDesign design, string colour, int size)
    {
        // Cream pictograms wouldn't stand out from the palette's yellow, so the token of light is darker.
        colour = colour == "light" ? "#D8962A" : colour;
        using SKBitmap token = pieces.MakeOne("token-" + design.TokenShape, "normal", "main=" + colour).Picture;
        return Pictures.Paint(size, size, canvas =>
        {
            canvas.Scale((float)size / token.Width);
            canvas.Put(token, 0, 0);
            canvas.ResetMatrix();
            FillToken(canvas, design, size);
        });
    }

    /// <summary>Draws on an empty token what it stands for: its icon or letters, and the mark at its lower right.</summary>
    private void FillToken(SKCanvas canvas, IconDesign design, int size)
    {
        // In units of which the whole token has 64 on each side.
        const float Whole = 64, Body = 56, Left = 3, Top = 2;
        float body = size * Body / Whole;
        var middle = new SKPoint(size * (Left + (Body / 2)) / Whole, size * (Top + (Body / 2)) / Whole);

        // All these are shares of the body's size. An icon is either an object cut from card or a flat pictogram. Objects are drawn larger, since their pictures
        // have room for edge and shadow.
        const float LetterHeight = 0.55f, LettersWidth = 0.7f, ObjectHeight = 0.62f, PictogramHeight = 0.58f;
        const float MarkAside = 0.34f, MarkBelow = 0.33f, ObjectMark = 0.46f, PictogramMark = 0.34f;
        if (design.Icon == "")
        {
            lettering.Draw(canvas, design.Letters, middle, body * LetterHeight, palette["paper"], body * LettersWidth);
        }
        else
        {
            // Some shapes have their middle a little lower or higher.
            float below = design.TokenShape switch { "good" => 0.06f, "bad" => -0.06f, _ => -0.01f };
            float height = icons.IsObject(design.Icon) ? ObjectHeight : PictogramHeight;
            PutMiddle(canvas, design.Icon, middle + new SKPoint(0, body * below), body * height);
        }

        if (design.Mark != "")
        {
            float height = icons.IsObject(design.Mark) ? ObjectMark : PictogramMark;
            PutMiddle(canvas, design.Mark, middle + new SKPoint(body * MarkAside, body * MarkBelow), body * height);
        }
    }

    /// <summary>Puts a small icon around a point; pictograms in the colour of paper.</summary>
    private void PutMiddle(SKCanvas canvas, string icon, SKPoint at, float size)
    {
        using SKBitmap small = icons.Make(icon, (int)size, icons.IsObject(icon) ? "" : "main=paper");
        canvas.Put(small, MathF.Round(at.X - (small.Width / 2f)), MathF.Round(at.Y - (small.Height / 2f)));
    }

    /// <summary>The place of a rule, in pixels.</summary>
    private static SKPoint At(JsonNode rule, float unit) => new((float)rule["at"]![0]! * unit, (float)rule["at"]![1]! * unit);
}
