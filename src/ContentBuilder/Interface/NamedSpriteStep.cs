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

    public IEnumerable<string> Inputs => [.. InterfaceKit.Inputs, .. LandArt.Inputs, InterfaceKit.ThingList, Folder];

    public void Make(string root, Output output)
    {
        var kit = new InterfaceKit(root);
        var lands = new LandArt(root);
        Dictionary<string, Thing> things = InterfaceKit.ReadThings(root).ToDictionary(static thing => $"{thing.Kind}:{thing.Id}");
        foreach (string file in Directory.EnumerateFiles(Path.Combine(root, Folder), "*.csv"))
        {
            using CsvReader reader = CsvReader.FromFile(file);
            NamedSprite[] lines = [.. reader.GetRecords<NamedSprite>()];
            Parallel.For(0, lines.Length, i =>
            {
                try
                {
                    foreach (SpriteSource sprite in Draw(kit, lands, things, lines[i]))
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

    private static IEnumerable<SpriteSource> Draw(InterfaceKit kit, LandArt lands, Dictionary<string, Thing> things, NamedSprite line)
    {
        if (line.Kind == "piece")
        {
            return DrawPiece(kit, line);
        }

        SKBitmap picture = line.Kind switch
        {
            "stars" => kit.Things.MakeStars(line.Stars.Full, line.Stars.All, PixelsOf(line, StarSize)),
            "grade" => kit.Things.MakeGrade(line.What, PixelsOf(line, StarSize)),
            "land" => lands.Make(line.What, PixelsOf(line, ThingStep.UsualSize), line.Colours),
            _ => DrawThing(kit, things, line),
        };
        return [new SpriteSource(line.Name, picture, new(0.5f))];
    }

    /// <summary>Draws a thing that icons.csv lists, or any other icon, alone or on a token.</summary>
    private static SKBitmap DrawThing(InterfaceKit kit, Dictionary<string, Thing> things, NamedSprite line)
    {
        Thing thing = things.GetValueOrDefault(line.Picture) ?? new Thing(line.Kind, "", line.What, line.Colours, "", line.Letters);
        return kit.Things.Make(thing, PixelsOf(line, line.Kind == "" ? kit.Icons.UsualSize(line.What) : ThingStep.UsualSize));
    }

    private static int PixelsOf(NamedSprite line, float usualSize) => InterfaceKit.Pixels(line.Size ?? usualSize);

    private static IEnumerable<SpriteSource> DrawPiece(InterfaceKit kit, NamedSprite line)
    {
        string[] piece = line.What.Split(':');
        SpriteSource[] sprites = piece.Length > 1
            ? [kit.Pieces.MakeOne(piece[0], piece[1], line.Colours) with { Name = line.Name }]
            : [.. kit.Pieces.Make(piece[0], line.Name, line.Colours)];
        if (line.Letters.Length > 0)
        {
            Array.ForEach(sprites, sprite => kit.Things.Letter(sprite.Picture, line.Letters));
        }

        return sprites;
    }
}
