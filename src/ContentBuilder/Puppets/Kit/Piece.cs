using System.Xml.Linq;
using SkiaSharp;

namespace ContentBuilder.Puppets.Kit;

/// <summary>
/// One piece of cut paper. Its file holds flat shapes with colour classes; drawing adds real colours, the pale cut edge and
/// the second tone. The pin is the point 0,0.
/// </summary>
public sealed class Piece
{
    /// <summary>Width of the cut edge in puppet units: one width for all, as if cut from one sheet of card.</summary>
    private const float EdgeWidth = 4.6f;

    private readonly List<PieceShape> shapes;

    /// <summary>The areas to fill, with the light from the left and from the right.</summary>
    private readonly Lazy<Cut[]> litLeft, litRight;

    public Piece(string file)
    {
        Name = Path.GetFileNameWithoutExtension(file);
        shapes = [.. XDocument.Load(file).Root!.Elements()
            .Where(static e => e.Name.LocalName is not ("title" or "desc"))
            .Select(static e => new PieceShape(e))];
        SKRect box = shapes.Where(static s => !s.GluedOn).Select(static s => s.Area.TightBounds).Aggregate(SKRect.Union);
        box.Inflate(EdgeWidth, EdgeWidth);
        Box = box;
        litLeft = new Lazy<Cut[]>(() => [.. CutOut(lightSide: 1)]);
        litRight = new Lazy<Cut[]>(() => [.. CutOut(lightSide: -1)]);
    }

    public string Name { get; }

    /// <summary>What the drawing covers, seen from the pin.</summary>
    public SKRect Box { get; }

    /// <summary>The classes that a look must have colours for.</summary>
    public IEnumerable<string> Colours => shapes.Select(static shape => shape.Colour);

    /// <summary>Draws the piece around its pin.</summary>
    /// <param name="colours">The colours of its classes.</param>
    /// <param name="lightSide">1 for light from the left; -1 for a picture that the game will mirror.</param>
    public void Draw(SKCanvas canvas, IReadOnlyDictionary<string, SKColor> colours, int lightSide)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = PaperColours.CutEdge,
            Style = SKPaintStyle.StrokeAndFill,
            StrokeWidth = 2 * EdgeWidth,
            StrokeJoin = SKStrokeJoin.Round,
        };
        foreach (PieceShape shape in shapes.Where(static s => s.HasCutEdge))
        {
            canvas.DrawPath(shape.Area, paint);
        }

        paint.Style = SKPaintStyle.Fill;
        foreach (Cut cut in (lightSide > 0 ? litLeft : litRight).Value)
        {
            if (!colours.TryGetValue(cut.Colour, out SKColor colour))
            {
                throw new InvalidDataException($"{Name}: no colour '{cut.Colour}'");
            }

            paint.Color = colour;
            canvas.DrawPath(cut.Area, paint);
            if (cut.Shade != null)
            {
                paint.Color = PaperColours.Shade(colour);
                canvas.DrawPath(cut.Shade, paint);
            }
        }
    }

    /// <summary>Cuts the shapes out. A shape that is glued on others ends at their border and lies in their shade.</summary>
    private IEnumerable<Cut> CutOut(int lightSide)
    {
        // The last shape that isn't glued on, and its shade. The shapes after it are glued on it.
        SKPath? card = null;
        SKPath? shade = null;
        foreach (PieceShape shape in shapes)
        {
            SKPath area = shape.Area;
            if (shape.GluedOn)
            {
                area = area.Op(card ?? throw new InvalidDataException($"{Name}: nothing to glue on"), SKPathOp.Intersect);
            }
            else
            {
                // Glued parts are cut off at the card's border. The card is a little wider than the shape, so that they cover the shape's own border, which
                // would shine through otherwise.
                card = area.Op(PieceShape.Widen(area, width: 1), SKPathOp.Union);
                shade = shape.HasSecondTone ? ShadedPart(card, lightSide) : null;
            }

            // Drawn lines and eyes have one tone wherever they lie.
            bool hasOneTone = shape.Colour is "ink" or "eye";
            yield return new Cut(area, shape.Colour, shade == null || hasOneTone ? null : area.Op(shade, SKPathOp.Intersect));
        }
    }

    /// <summary>
    /// What is left of a shape when the same shape, moved towards the light, is cut out of it. Large shapes have a wider shade than small ones.
    /// </summary>
    private static SKPath ShadedPart(SKPath card, int lightSide)
    {
        // The width of the shade as a part of the shape's shorter side, its limits in puppet units, and its height as a part of the width.
        const float Part = 0.17f, Narrowest = 2, Widest = 13, Steepness = 0.8f;
        SKRect box = card.TightBounds;
        float move = Math.Clamp(Part * Math.Min(box.Width, box.Height), Narrowest, Widest);
        using var lit = new SKPath(card);
        lit.Transform(SKMatrix.CreateTranslation(-move * lightSide, -move * Steepness));
        return card.Op(lit, SKPathOp.Difference);
    }

    /// <summary>An area of one colour, and the part of it that lies in the shade.</summary>
    private sealed record Cut(SKPath Area, string Colour, SKPath? Shade);
}
