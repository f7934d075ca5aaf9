using ContentBuilder.Building;
using CsvHelper;
using SkiaSharp;

namespace ContentBuilder.Interface;

/// <summary>Pictures that screens ask for by names of their own: the lists in content/art/interface/sprites tell what each one shows.</summary>
public sealed class NamedSpriteStep : IStep
{
    private const string Folder = $"{InterfaceKit.Folder}/sprites";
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

        SKBitmap picture;
        if (line.Kind == "stars")
        {
            picture = kit.Things.MakeStars(line.Stars.Full, line.Stars.All, InterfaceKit.Pixels(line.Size ?? StarSize));
        }
        else if (line.Kind == "grade")
        {
            picture = kit.Things.MakeGrade(line.What, InterfaceKit.Pixels(line.Size ?? StarSize));
        }
        else if (line.Kind == "land")
        {
            picture = lands.Make(line.What, InterfaceKit.Pixels(line.Size ?? ThingStep.UsualSize), line.Colours);
        }
        else
        {
            Thing thing = things.GetValueOrDefault(line.Picture) ?? new Thing(line.Kind, "", line.What, line.Colours, "", line.Letters);
            picture = kit.Things.Make(thing, InterfaceKit.Pixels(line.Size ?? (line.Kind == "" ? kit.Icons.UsualSize(line.What) : ThingStep.UsualSize)));
        }

        return [new SpriteSource(line.Name, picture, new(0.5f))];
    }

    private static IEnumerable<SpriteSource> DrawPiece(InterfaceKit kit, NamedSprite line)
    {
        string[] piece = line.What.Split(':');
        SpriteSource[] sprites = piece.Length > 1
            ? [kit.Pieces.MakeOne(piece[0], piece[1], line.Colours) with { Name = line.Name }]
            : [.. kit.Pieces.Make(piece[0], line.Name, line.Colours)];
        foreach (SpriteSource sprite in line.Letters == "" ? [] : sprites)
        {
            kit.Things.Letter(sprite.Picture, line.Letters);
        }

        return sprites;
    }
}
