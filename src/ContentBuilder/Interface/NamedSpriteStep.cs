using ContentBuilder.Building;
using CsvHelper;

namespace ContentBuilder.Interface;

/// <summary>Pictures that screens ask for by names of their own: the lists in content/art/interface/sprites tell what each one shows.</summary>
public sealed class NamedSpriteStep : IStep
{
    private const string Folder = $"{InterfaceKit.Folder}/sprites";

    public string Name => "named-sprites";

    public IEnumerable<string> Inputs => [.. InterfaceKit.Inputs, InterfaceKit.ThingList, Folder];

    public void Make(string root, Output output)
    {
        var kit = new InterfaceKit(root);
        Dictionary<string, Thing> things = InterfaceKit.ReadThings(root).ToDictionary(static thing => $"{thing.Kind}:{thing.Id}");
        foreach (string file in Directory.EnumerateFiles(Path.Combine(root, Folder), "*.csv"))
        {
            using CsvReader reader = CsvReader.FromFile(file);
            NamedSprite[] lines = [.. reader.GetRecords<NamedSprite>()];
            Parallel.For(0, lines.Length, i =>
            {
                try
                {
                    Add(lines[i]);
                }
                catch (Exception fault) when (fault is IOException or KeyNotFoundException or ArgumentException or InvalidDataException)
                {
                    // The first line has the names of the columns.
                    output.Problem($"{Path.GetRelativePath(root, file)}({i + 2}): {fault.Message}");
                }
            });
        }

        void Add(NamedSprite line)
        {
            if (line.Picture.StartsWith("piece:", StringComparison.Ordinal))
            {
                foreach (SpriteSource sprite in kit.Pieces.Make(line.Picture[6..], line.Name, line.Colours))
                {
                    output.Add(line.Package, sprite);
                }

                return;
            }

            Thing thing = things.GetValueOrDefault(line.Picture) ?? new Thing("", "", line.Picture, line.Colours, line.Mark, line.Letters);
            float size = line.Size ?? (thing.Kind == "" ? kit.Icons.UsualSize(thing.Icon) : 64);
            output.Add(line.Package, new SpriteSource(line.Name, kit.Things.Make(thing, InterfaceKit.Pixels(size)), new(0.5f)));
        }
    }
}

/// <summary>A line of such a list.</summary>
/// <param name="Package">Where the sprite goes.</param>
/// <param name="Name">What it is called there.</param>
/// <param name="Picture">"piece:NAME" in all its states, "GROUP/ICON", or "KIND:ID" of icons.csv.</param>
/// <param name="Colours">Pairs like "main=water".</param>
/// <param name="Size">The longer side in units; left out for pieces and usual sizes.</param>
/// <param name="Mark">A small icon at the upper right.</param>
/// <param name="Letters">A word on the icon's label.</param>
[CsvRecord]
internal sealed partial record NamedSprite(string Package, string Name, string Picture, string Colours = "", float? Size = null, string Mark = "", string Letters = "");
