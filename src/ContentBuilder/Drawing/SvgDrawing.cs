using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder.Drawing;

/// <summary>
/// An SVG file whose classes have been filled with colours. Each shape has one class at most. The puppets' shapes have several, and are read by
/// <see cref="Puppets.Kit.PieceShape"/>.
/// </summary>
public sealed class SvgDrawing : IDisposable
{
    private readonly SKSvg svg = new();

    /// <param name="file">Path of the file.</param>
    /// <param name="colours">Pairs like "main=fire trim=gold"; classes without a pair keep the colours of the file.</param>
    /// <param name="palette">What the colours' names mean.</param>
    public SvgDrawing(string file, string colours, Palette palette)
    {
        XDocument document = XDocument.Load(file);
        XElement root = document.Root!;
        Fill(root, CodesOf(colours, palette));
        float[] box = [.. ((string?)root.Attribute("viewBox") ?? throw new InvalidDataException($"{file} has no viewBox."))
            .Split(' ').Select(static number => float.Parse(number, CultureInfo.InvariantCulture))];
        Size = new SKSize(box[2], box[3]);
        root.SetAttributeValue("width", Size.Width);
        root.SetAttributeValue("height", Size.Height);
        Picture = svg.FromSvg(document.ToString()) ?? throw new InvalidDataException($"{file} is no drawing.");
    }

    public SKPicture Picture { get; }

    /// <summary>The size in the file's own units.</summary>
    public SKSize Size { get; }

    public void Dispose() => svg.Dispose();

    /// <summary>The colour codes of the classes: for "main=fire" those of "main" and of "main-shade".</summary>
    private static Dictionary<string, string> CodesOf(string colours, Palette palette)
    {
        // A later pair for the same class replaces an earlier one.
        var codes = new Dictionary<string, string>();
        foreach (string pair in colours.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] parts = pair.Split('=');
            codes[parts[0]] = Palette.Code(palette[parts[1]]);
            codes[parts[0] + "-shade"] = Palette.Code(palette.Shade(parts[1]));
        }

        return codes;
    }

    private static void Fill(XElement root, Dictionary<string, string> codes)
    {
        foreach (XElement element in root.Descendants())
        {
            if (element.Attribute("class") is { } name && codes.TryGetValue(name.Value, out string? colour))
            {
                bool isLine = (string?)element.Attribute("fill") == "none";
                element.SetAttributeValue(isLine ? "stroke" : "fill", colour);
            }
        }
    }
}
