using System.Collections.Concurrent;
using System.Globalization;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder.Paper;

/// <summary>The SVG pieces, by name: "plant/pine" is pieces/plant/pine.svg.</summary>
internal sealed class PieceFolder(string root)
{
    private readonly ConcurrentDictionary<string, XElement> sources = new();

    public XElement Source(string piece) => sources.GetOrAdd(piece, p => XElement.Load(Path.Combine(root, p + ".svg")));

    public bool Has(string piece) => File.Exists(Path.Combine(root, piece + ".svg"));

    /// <summary>The size of a piece in SVG units, as <see cref="Scale"/> counts them.</summary>
    public SKSize Size(string piece)
    {
        float[] box = [.. Source(piece).Attribute("viewBox")!.Value.Split(' ').Select(static v => float.Parse(v, CultureInfo.InvariantCulture))];
        return new SKSize(box[2], box[3]);
    }

    /// <summary>The names of all pieces in a folder.</summary>
    public IEnumerable<string> In(string folder) => Directory.GetFiles(Path.Combine(root, folder), "*.svg")
        .Select(file => $"{folder}/{Path.GetFileNameWithoutExtension(file)}").Order(StringComparer.Ordinal);

    /// <summary>All drawings of a strip: "strip/peaks", "strip/peaks-2" and so on up to 9. They fit side by side in any order.</summary>
    public string[] Drawings(string strip) => [strip, .. Enumerable.Range(2, count: 8).Select(n => $"{strip}-{n}").TakeWhile(Has)];

    /// <summary>Draws a piece in its colours.</summary>
    /// <param name="willBeMirrored">Whether the caller will mirror the picture. Until then its shade lies on the other side.</param>
    public SKPicture Picture(string piece, Func<string, SKColor?> colourOf, bool willBeMirrored)
    {
        // The reader isn't disposed, as that would dispose the picture too.
        var reader = new SKSvg();
        return reader.FromSvg(Colouring.Fill(Source(piece), colourOf, willBeMirrored).ToString(SaveOptions.DisableFormatting))
            ?? throw new InvalidDataException($"{piece} draws nothing.");
    }
}
