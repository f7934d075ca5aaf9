using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;

namespace ContentBuilder.Paper;

/// <summary>Fills the classes of a piece with their colours, and adds the second tone of its shapes.</summary>
internal static class Colouring
{
    private static readonly XNamespace Svg = "http://www.w3.org/2000/svg";

    /// <param name="willBeMirrored">Whether the picture will be mirrored. Its shade then changes sides, so that the light stays at the top left.</param>
    public static XElement Fill(XElement piece, Func<string, SKColor?> colourOf, bool willBeMirrored)
    {
        var svg = new XElement(piece);
        int shades = 0;
        foreach (XElement shape in svg.Descendants().ToList())
        {
            if (shape.Attribute("class") is { } name && colourOf(name.Value) is { } colour)
            {
                shape.SetAttributeValue(shape.Attribute("stroke") == null ? "fill" : "stroke", Tone.Hex(colour));
            }

            if (shape.Attribute("data-shade") is { } shade)
            {
                AddShade(shape, shade.Value, willBeMirrored, $"shade{shades++}");
            }
        }

        return svg;
    }

    /// <summary>
    /// Gives a shape its second tone. It is laid down in the shade's colour. On it comes the same shape in its own colour, moved to the upper left.
    /// </summary>
    /// <param name="size">The value of "data-shade": "14 8" leaves a strip of shade 14 wide on the right and 8 high below, and "8" stands for "8 8".</param>
    /// <param name="id">A name for the shape's outline that no other has.</param>
    private static void AddShade(XElement shape, string size, bool willBeMirrored, string id)
    {
        float[] widths = [.. size.Split(' ').Select(static w => float.Parse(w, CultureInfo.InvariantCulture))];
        float below = widths[^1];

        // The shade of a piece that will be mirrored lies on the left until then.
        float right = willBeMirrored ? -widths[0] : widths[0];
        shape.SetAttributeValue("data-shade", null);

        var shade = new XElement(shape);
        shade.SetAttributeValue("fill", Tone.Hex(Tone.Shade(SKColor.Parse(shape.Attribute("fill")!.Value))));
        string awayFromShade = FormattableString.Invariant($"translate({-right} {-below})");
        var moved = new XElement(Svg + "g", new XAttribute("transform", awayFromShade), new XElement(shape));
        shape.ReplaceWith(
            shade,
            new XElement(Svg + "clipPath", new XAttribute("id", id), new XElement(shape)),
            new XElement(Svg + "g", new XAttribute("clip-path", $"url(#{id})"), moved));
    }
}
