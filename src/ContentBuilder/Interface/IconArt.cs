using System.Text.Json.Nodes;
using ContentBuilder.Drawing;
using SkiaSharp;

namespace ContentBuilder.Interface;

/// <summary>
/// Makes pictures of icons. Objects get their cut edge and shadow here, so that all share one edge at every size.
/// Pictograms come out white, with the second tone half clear: the game gives them their colour.
/// </summary>
internal sealed class IconArt(string folder, JsonNode sheet, Palette palette)
{
    /// <summary>How much of a pictogram's colour its second tone keeps.</summary>
    private const float SoftPart = 0.58f;

    /// <summary>The rules of the cut edge and its shadow, whose lengths are parts of the icon's size.</summary>
    private readonly JsonNode edge = sheet["rules"]!["edge"]!;

    /// <summary>Whether an icon is an object cut from card, not a pictogram.</summary>
    public bool IsObject(string icon) =>
        (bool?)sheet["icons"]![icon.Split('/')[0]]?["cut"] ?? throw new KeyNotFoundException($"There is no group of icons for '{icon}'.");

    /// <summary>Size in units at which an icon is usually seen.</summary>
    public float UsualSize(string icon) => (float)sheet["icons"]![icon.Split('/')[0]]!["size"]!;

    /// <param name="icon">Group and name.</param>
    /// <param name="size">The longer side in pixels.</param>
    /// <param name="colours">Pairs like "main=fire" for an object. A pictogram is white, or takes one colour as "main=fire".</param>
    public SKBitmap Make(string icon, int size, string colours = "") =>
        IsObject(icon) ? MakeObject(icon, size, colours) : MakePictogram(icon, size, colours);

    private SKBitmap MakeObject(string icon, int size, string colours)
    {
        // A smaller drawing leaves room for edge and shadow, of which more at the right and below, where the shadow falls.
        float inset = (float)edge["inset"]!;
        using SKBitmap body = Body(icon, size, colours, scale: inset, shift: size * (1 - inset) * 0.4f);

        // A thinner edge wouldn't be seen on small icons.
        const float ThinnestEdge = 1.2f;
        float edgeWidth = Math.Max(ThinnestEdge, size * (float)edge["width"]!);
        using SKBitmap cut = Pictures.Paint(body.Width, body.Height, canvas => DrawWithEdge(canvas, body, edgeWidth));
        return Pictures.Paint(body.Width, body.Height, canvas =>
        {
            foreach (JsonNode? step in edge["shadow"]!.AsArray())
            {
                (float right, float down, float strength) = ((float)step![0]!, (float)step[1]!, (float)step[2]!);
                using SKPaint dark = Pictures.Silhouette(palette.Shade("ink").WithAlpha((byte)(255 * strength)));
                canvas.Put(cut, size * right, size * down, dark);
            }

            canvas.Put(cut, 0, 0);
        });
    }

    private SKBitmap MakePictogram(string icon, int size, string colours)
    {
        // The first tone is drawn in red and the second in green, so that each pixel tells how much of both it has. From that follows how opaque its
        // white is.
        SKBitmap picture = Body(icon, size, "main=#FF0000 soft=#00FF00", scale: 1, shift: 0);
        const int PixelBytes = 4;
        Span<byte> pixels = picture.GetPixelSpan();
        for (int i = 0; i < pixels.Length; i += PixelBytes)
        {
            pixels.Slice(i, PixelBytes).Fill((byte)MathF.Round(pixels[i] + (pixels[i + 1] * SoftPart)));
        }

        const string Main = "main=";
        if (colours.StartsWith(Main, StringComparison.Ordinal))
        {
            using var canvas = new SKCanvas(picture);
            canvas.DrawColor(palette[colours[Main.Length..]], SKBlendMode.SrcIn);
        }

        return picture;
    }

    /// <summary>The drawing of an icon, as it stands in its file.</summary>
    /// <param name="scale">The part of the picture that it fills.</param>
    /// <param name="shift">Pixels from the picture's upper left corner.</param>
    private SKBitmap Body(string icon, int size, string colours, float scale, float shift)
    {
        using var drawing = new SvgDrawing(Path.Combine(folder, icon + ".svg"), colours, palette);
        float unit = size / Math.Max(drawing.Size.Width, drawing.Size.Height);
        return Pictures.Paint((int)MathF.Ceiling(drawing.Size.Width * unit), (int)MathF.Ceiling(drawing.Size.Height * unit), canvas =>
        {
            canvas.Translate(shift, shift);
            canvas.Scale(unit * scale);
            canvas.DrawPicture(drawing.Picture);
        });
    }

    /// <summary>Draws an icon on copies of its silhouette, which lie around it and make up the edge.</summary>
    private void DrawWithEdge(SKCanvas canvas, SKBitmap body, float width)
    {
        const int Steps = 24;
        using SKPaint paper = Pictures.Silhouette(palette["paper"]);
        for (int i = 0; i < Steps; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / Steps);
            canvas.Put(body, width * cos, width * sin, paper);
        }

        canvas.Put(body, 0, 0);
    }
}
