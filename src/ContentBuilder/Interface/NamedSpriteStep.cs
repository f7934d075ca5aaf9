using ContentBuilder.Building;
using CsvHelper;
using SkiaSharp;

namespace ContentBuilder.Interface;

/// <summary>
/// Makes the pictures that screens ask for by names of their own. The lists in content/art/interface/sprites tell what each one shows.
/// </summary>
public sealed class NamedSpriteStep : IStep
{
    private const string Folder = $"{InterfaceKit.Folder}/sprites";

    /// <summary>The usual size of a star, in units.</summary>
    private const float StarSize = 24;

    public string Name => "named-sprites";

    public IEnumerable<string> Inputs => [.. InterfaceKit.Inputs, .. LandArt.Inputs, InterfaceKit.DesignList, Folder];

    public void Make(string root, Output output)
    {
        var kit = new InterfaceKit(root);
        var lands = new LandArt(root);
        Dictionary<string, IconDesign> designs = InterfaceKit.ReadDesigns(root).ToDictionary(static design => $"{design.Kind}:{design.Id}");
        foreach (string file in Directory.EnumerateFiles(Path.Combine(root, Folder), "*.csv"))
        {
            using CsvReader reader = CsvReader.FromFile(file);
            NamedSprite[] lines = [.. reader.GetRecords<NamedSprite>()];
            Parallel.For(0, lines.Length, i =>
            {
                try
                {
                    foreach (SpriteSource sprite in Draw(kit, lands, designs, lines[i]))
                    {
                        output.Add(lines[i].Package, sprite);
                    }
                }
                catch (Exception fault) when (fault is IOException or KeyNotFoundException or ArgumentException or FormatException)
                {
                    // The first line has the names of the columns.
                    output.Problem($"{Path.GetRelativePath(root, file)}({i + 2}): {fault.Message}");
                }
            });
        }
    }

    private static IEnumerable<SpriteSource> Draw(InterfaceKit kit, LandArt lands, Dictionary<string, IconDesign> designs, NamedSprite line)
    {
        if (line.Kind == "piece")
        {
            return DrawPiece(kit, line);
        }

        SKBitmap picture = line.Kind switch
        {
            "stars" => kit.DesignedIcons.MakeStars(line.Stars.Full, line.Stars.All, PixelsOf(line, StarSize)),
            "grade" => kit.DesignedIcons.MakeGrade(line.What, PixelsOf(line, StarSize)),
            "land" => lands.Make(line.What, PixelsOf(line, DesignedIconStep.UsualSize), line.Colours),
            _ => DrawIcon(kit, designs, line),
        };
        return [new SpriteSource(line.Name, picture)];
    }

    /// <summary>
    /// Draws an icon of icons.csv, or any other drawing, alone or on a token. An icon of icons.csv has its colours and letters there, and those of this line
    /// don't count.
    /// </summary>
    private static SKBitmap DrawIcon(InterfaceKit kit, Dictionary<string, IconDesign> designs, NamedSprite line)
    {
        IconDesign design = designs.GetValueOrDefault(line.Picture) ?? new IconDesign(line.Kind, Id: "", line.What, line.Colours, Letters: line.Letters);
        float usualSize = line.Kind == "" ? kit.Icons.UsualSize(line.What) : DesignedIconStep.UsualSize;
        return kit.DesignedIcons.Make(design, PixelsOf(line, usualSize));
    }

    private static int PixelsOf(NamedSprite line, float usualSize) => InterfaceKit.Pixels(line.Size ?? usualSize);

    private static IEnumerable<SpriteSource> DrawPiece(InterfaceKit kit, NamedSprite line)
    {
        SpriteSource[] sprites = line.What.Split(':') is [var piece, var state, ..]
            ? [kit.Pieces.MakeOne(piece, state, line.Colours) with { Name = line.Name }]
            : [.. kit.Pieces.Make(line.What, line.Name, line.Colours)];
        if (line.Letters.Length > 0)
        {
            Array.ForEach(sprites, sprite => kit.DesignedIcons.PutLetters(sprite.Picture, line.Letters));
        }

        return sprites;
    }
}
