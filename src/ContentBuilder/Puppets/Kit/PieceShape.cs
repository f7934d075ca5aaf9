using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

namespace ContentBuilder.Puppets.Kit;

/// <summary>One flat shape of a piece, read from its SVG element.</summary>
public sealed class PieceShape
{
    /// <summary>Words of the class that name no colour: glued on the shape before, without a second tone, and without a cut edge.</summary>
    private static readonly string[] Manners = ["on", "flat", "bare"];

    public PieceShape(XElement element)
    {
        string[] words = (element.Attribute("class")?.Value ?? throw new InvalidDataException("a shape without class")).Split(' ');
        bool isLine = element.Attribute("stroke-width") != null;
        Colour = words.First(static w => !Manners.Contains(w));
        GluedOn = words.Contains("on");
        HasSecondTone = !GluedOn && !isLine && !words.Contains("flat");
        HasCutEdge = !GluedOn && !words.Contains("bare");
        Area = Outline(element);
        if (isLine)
        {
            Area = Widen(Area, Number(element, "stroke-width"), element.Attribute("stroke-dasharray")?.Value);
        }

        if (element.Attribute("transform") is { } turn)
        {
            Area.Transform(Rotation(turn.Value));
        }
    }

    /// <summary>The filled area; a line is widened to an area.</summary>
    public SKPath Area { get; }

    /// <summary>The class that a look fills with a colour.</summary>
    public string Colour { get; }

    /// <summary>Whether the shape is glued on the one before it and cut off at its border.</summary>
    public bool GluedOn { get; }

    /// <summary>Whether the shape has a shade of its own. One that is glued on has none: it lies in the shade of the card below it.</summary>
    public bool HasSecondTone { get; }

    /// <summary>Whether the pale edge of the card shows around the shape.</summary>
    public bool HasCutEdge { get; }

    /// <summary>The area that a round pen covers on its way along a path.</summary>
    public static SKPath Widen(SKPath path, float width, string? dashes = null)
    {
        using var pen = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = width, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };
        if (dashes != null)
        {
            pen.PathEffect = SKPathEffect.CreateDash(Numbers(dashes, ' '), 0);
        }

        return pen.GetFillPath(path);
    }

    private static SKPath Outline(XElement element)
    {
        float N(string name) => Number(element, name);
        if (element.Name.LocalName == "path")
        {
            SKPath path = SKPath.ParseSvgPathData(element.Attribute("d")?.Value ?? "") ?? throw new InvalidDataException($"path {element}");
            if (element.Attribute("fill-rule")?.Value == "evenodd")
            {
                path.FillType = SKPathFillType.EvenOdd;
            }

            return path;
        }

        using var builder = new SKPathBuilder();
        switch (element.Name.LocalName)
        {
            case "circle":
                builder.AddCircle(N("cx"), N("cy"), N("r"));
                break;
            case "ellipse":
                builder.AddOval(new SKRect(N("cx") - N("rx"), N("cy") - N("ry"), N("cx") + N("rx"), N("cy") + N("ry")));
                break;
            case "rect":
                builder.AddRoundRect(new SKRoundRect(SKRect.Create(N("x"), N("y"), N("width"), N("height")), N("rx")));
                break;
            default:
                throw new InvalidDataException($"shape {element.Name.LocalName}");
        }

        return builder.Detach();
    }

    /// <summary>Reads the one transform that pieces know: "rotate(degrees,x,y)".</summary>
    private static SKMatrix Rotation(string text)
    {
        float[] n = Numbers(text["rotate(".Length..^1], ',');
        return SKMatrix.CreateRotationDegrees(n[0], n[1], n[2]);
    }

    private static float Number(XElement element, string name) =>
        element.Attribute(name) is { } a ? float.Parse(a.Value, CultureInfo.InvariantCulture) : 0;

    private static float[] Numbers(string text, char between) =>
        [.. text.Split(between).Select(static v => float.Parse(v, CultureInfo.InvariantCulture))];
}
