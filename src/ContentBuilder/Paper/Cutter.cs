using ContentBuilder.Drawing;
using SkiaSharp;

namespace ContentBuilder.Paper;

/// <summary>Makes pictures of pieces: colours them, cuts their pale edge and throws their shadow.</summary>
internal sealed class Cutter(PieceFolder pieces)
{
    /// <summary>Pictures are laid on each other in their own size here, so they need no smaller copies as <see cref="Pictures.Smooth"/> makes them.</summary>
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    /// <summary>Makes the picture of a piece.</summary>
    /// <param name="piece">Folder and name.</param>
    /// <param name="scale">Pixels in an SVG unit.</param>
    /// <param name="mirrored">Whether the picture shows the piece mirrored. The light still comes from the top left.</param>
    public CutPiece Cut(string piece, ColourBox colours, float scale, Card card, bool mirrored = false)
    {
        SKSize size = pieces.Size(piece);
        size = new SKSize(size.Width * scale, size.Height * scale);

        // Room for edge and shadow, and for the pale pixels of their smooth outlines.
        const int Smoothing = 3;
        int margin = (int)Math.Ceiling(card.Edge + card.Drop + Smoothing);
        using SKBitmap plain = DrawPlain(colours.Find);
        using SKBitmap? mask = IsLit(pieces, piece) ? DrawPlain(ColourBox.LitMask) : null;
        SKPoint hold = Hold(piece, size);
        var cut = new CutPiece(WithEdge(plain, card), mask == null ? null : OnlyLit(plain, mask), new SKPoint(margin + hold.X, margin + hold.Y));
        return Repeats(piece) ? WithoutNeighbours(cut, margin, (int)Math.Round(size.Width)) : cut;

        // The piece without edge and shadow. A strip has its neighbours at both sides, so that the edge runs on.
        SKBitmap DrawPlain(Func<string, SKColor?> colourOf)
        {
            // This only puts the shade of a mirrored piece on the other side. The piece itself is mirrored when it is laid on the canvas.
            using SKPicture picture = pieces.Picture(piece, colourOf, willBeMirrored: mirrored);
            return Pictures.Paint((int)Math.Ceiling(size.Width) + (2 * margin), (int)Math.Ceiling(size.Height) + (2 * margin), canvas =>
            {
                int neighbours = Repeats(piece) ? 1 : 0;
                for (int i = -neighbours; i <= neighbours; i++)
                {
                    Lay(canvas, picture, size, scale, new SKPoint(margin + (i * size.Width), margin), mirrored, clipped: Repeats(piece));
                }
            });
        }
    }

    /// <summary>Whether a piece is a strip, whose copies are laid side by side.</summary>
    public static bool Repeats(string piece) => piece.StartsWith("strip/") || piece.StartsWith("ground/");

    /// <summary>Whether a piece has windows or fires.</summary>
    public static bool IsLit(PieceFolder pieces, string piece) => pieces.Source(piece).Descendants()
        .Any(static shape => shape.Attribute("class") is { } name && ColourBox.IsLit(name.Value));

    private static void Lay(SKCanvas canvas, SKPicture picture, SKSize size, float scale, SKPoint at, bool mirrored, bool clipped)
    {
        canvas.Save();
        canvas.Translate(at);
        if (mirrored)
        {
            canvas.Scale(-1, 1, size.Width / 2, 0);
        }

        if (clipped)
        {
            // A strip mustn't reach into the copies beside it. Above and below it may reach into the picture's margin.
            float margin = at.Y;
            canvas.ClipRect(new SKRect(0, -margin, size.Width, size.Height + margin));
        }

        canvas.Scale(scale);
        canvas.DrawPicture(picture);
        canvas.Restore();
    }

    /// <summary>Keeps what is white in the mask: windows and fires, as far as nothing stands in front of them.</summary>
    private static SKBitmap OnlyLit(SKBitmap plain, SKBitmap mask)
    {
        using var brightness = SKColorFilter.CreateLumaColor();
        using var keep = new SKPaint { ColorFilter = brightness, BlendMode = SKBlendMode.DstIn };
        return Pictures.Paint(plain.Width, plain.Height, canvas =>
        {
            canvas.DrawBitmap(plain, 0, 0, Smooth);
            canvas.DrawBitmap(mask, 0, 0, Smooth, keep);
        });
    }

    /// <summary>Puts the cut edge and a shadow in two steps around what is drawn.</summary>
    private static SKBitmap WithEdge(SKBitmap plain, Card card)
    {
        using SKBitmap cut = plain.Copy();
        if (card.Edge > 0)
        {
            CutEdge.Add(cut, card.Edge, card.EdgeColour);
        }

        using SKImage edged = SKImage.FromBitmap(cut);
        return Pictures.Paint(plain.Width, plain.Height, canvas =>
        {
            if (card.Drop > 0)
            {
                DrawShadow(card.Drop, strength: 0.18);
                DrawShadow(card.Drop / 2, strength: 0.12);
            }

            canvas.DrawImage(edged, 0, 0, Smooth);

            void DrawShadow(float distance, double strength)
            {
                using SKPaint paint = Pictures.Silhouette(Tone.Shadow.WithAlpha((byte)(255 * strength * card.Shadow)));
                canvas.DrawImage(edged, distance, distance, Smooth, paint);
            }
        });
    }

    /// <summary>The strip in the middle of three. It keeps exactly its own width, so that its repeats meet without a seam.</summary>
    private static CutPiece WithoutNeighbours(CutPiece three, int margin, int width)
    {
        var middle = new SKRectI(margin, 0, margin + width, three.Image.Height);
        return new CutPiece(Part(three.Image, middle), three.Lit == null ? null : Part(three.Lit, middle), three.Hold - new SKPoint(margin, 0));
    }

    /// <summary>Cuts an area out of a picture, which isn't needed any more then.</summary>
    private static SKBitmap Part(SKBitmap image, SKRectI area)
    {
        using (image)
        {
            return Pictures.Paint(area.Width, area.Height, canvas => canvas.DrawBitmap(image, -area.Left, -area.Top, Smooth));
        }
    }

    /// <summary>
    /// The point at which a piece is held: the foot of standing things, the left end of a strip's foot, the top of hanging things, and the middle of what
    /// floats or turns.
    /// </summary>
    private static SKPoint Hold(string piece, SKSize size) => piece.Split('/')[0] switch
    {
        "strip" or "ground" => new SKPoint(0, size.Height),
        "hang" => new SKPoint(size.Width / 2, 0),
        "sky" or "effect" or "sea" or "wheel" => new SKPoint(size.Width / 2, size.Height / 2),
        _ => new SKPoint(size.Width / 2, size.Height),
    };
}
