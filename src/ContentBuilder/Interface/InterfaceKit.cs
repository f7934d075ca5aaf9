using System.Text.Json.Nodes;
using ContentBuilder.Building;
using ContentBuilder.Drawing;
using CsvHelper;

namespace ContentBuilder.Interface;

/// <summary>The interface art: sheet.json describes its pieces and icons, content/art/interface/README.md the rules.</summary>
internal sealed class InterfaceKit
{
    public const string Folder = "content/art/interface";

    /// <summary>The list of the game's icons, with an <see cref="IconDesign"/> in each line.</summary>
    public const string DesignList = Folder + "/icons.csv";

    public InterfaceKit(string root)
    {
        string folder = Path.Combine(root, Folder);
        Sheet = JsonNode.Parse(File.ReadAllText(Path.Combine(folder, "sheet.json")))!;
        Palette = new Palette(Sheet["palette"]!);
        Pieces = new PieceArt(Path.Combine(folder, "pieces"), Sheet["pieces"]!.AsObject(), Palette);
        Icons = new IconArt(Path.Combine(folder, "icons"), Sheet, Palette);
        DesignedIcons = new DesignedIconArt(Pieces, Icons, new Lettering(root), Sheet["rules"]!, Palette);
    }

    /// <summary>The files on which all pictures depend. The game's icons are put together from these, and depend on <see cref="DesignList"/> too.</summary>
    public static IEnumerable<string> Inputs =>
        [$"{Folder}/sheet.json", $"{Folder}/pieces", $"{Folder}/icons", Typefaces.Files["title"], Typefaces.Files["spare"]];

    public JsonNode Sheet { get; }

    public Palette Palette { get; }

    public PieceArt Pieces { get; }

    public IconArt Icons { get; }

    public DesignedIconArt DesignedIcons { get; }

    /// <summary>Names of all icons with their group.</summary>
    public IEnumerable<string> IconNames => Sheet["icons"]!.AsObject()
        .SelectMany(static group => group.Value!["names"]!.AsArray().Select(name => $"{group.Key}/{name}"));

    /// <summary>All lines of icons.csv.</summary>
    public static IconDesign[] ReadDesigns(string root)
    {
        using CsvReader reader = CsvReader.FromFile(Path.Combine(root, DesignList));
        return [.. reader.GetRecords<IconDesign>()];
    }

    /// <summary>Whole pixels for a length in units.</summary>
    public static int Pixels(float units) => (int)MathF.Round(units * SpriteSource.PixelsPerUnit);
}
