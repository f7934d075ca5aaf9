using System.Collections.Concurrent;
using System.Text.Json;

namespace Stagecraft;

/// <summary>How a kind of text looks.</summary>
/// <param name="Face">Null where no typeface is at hand: sizes are then guessed and nothing is drawn.</param>
/// <param name="Size">Height of the em in screen units.</param>
/// <param name="Material">How its letters are painted.</param>
internal sealed record TextStyle(FontFace? Face, float Size, TextMaterial Material)
{
    private const int FirstHangul = 0x1100;

    /// <summary>The width of a sign at size 1. Without a typeface it is guessed: Hangul is nearly as wide as it is high, other letters half as wide.</summary>
    public float Advance(System.Text.Rune sign) => Face?.Advance(sign) ?? (sign.Value >= FirstHangul ? 0.9f : 0.5f);
}

/// <summary>
/// The text styles of the package "fonts". Faces are shared by all stages of the process. The one named "spare" has signs that the others lack.
/// </summary>
internal sealed class TextStyles
{
    private static readonly ConcurrentDictionary<string, Lazy<TextStyles>> Loaded = new();

    /// <summary>The style of all texts where there are no fonts, as in many tests.</summary>
    private static readonly TextStyle Plain = new(Face: null, Size: 17, new TextMaterial("body", Colour.Black));

    private readonly Dictionary<string, TextStyle> styles = [];

    private TextStyles()
    {
    }

    /// <summary>The materials that belong to no style, by their paths. They give labels on a landscape their rim.</summary>
    public Dictionary<string, TextMaterial> Materials { get; } = [];

    public static TextStyles Of(Stage stage) => stage.Packages.Folder is { } folder
        ? Loaded.GetOrAdd(folder, static path => new Lazy<TextStyles>(() => Load(path))).Value
        : Loaded.GetOrAdd("", static _ => new Lazy<TextStyles>(static () => new TextStyles())).Value;

    public TextStyle this[string name] => styles.GetValueOrDefault(name) ?? styles.GetValueOrDefault("body") ?? Plain;

    private static TextStyles Load(string folder)
    {
        var loaded = new TextStyles();
        string path = Path.Combine(folder, "fonts");
        try
        {
            PackageFile package = PackageFile.Load(path);
            StylesData data = JsonSerializer.Deserialize<StylesData>(package.Text("text/styles") ?? "{}", PackageFile.Json)!;
            byte[]? spare = package.Bytes("font/spare");
            FontFace Face(string name) => new(package.Bytes($"font/{name}")!, spare, data.Borrowed?.GetValueOrDefault(name) ?? "");
            Dictionary<string, FontFace> faces = package.EntryNames
                .Where(static entry => entry.StartsWith("font/", StringComparison.Ordinal))
                .Select(static entry => entry["font/".Length..])
                .ToDictionary(static name => name, Face);
            foreach ((string name, StyleData style) in data.Styles ?? [])
            {
                loaded.styles[name] = new TextStyle(faces.GetValueOrDefault(style.Face), style.Size, style.ToMaterial(name));
            }

            foreach ((string resource, StyleData material) in data.Materials ?? [])
            {
                loaded.Materials[resource] = material.ToMaterial(Path.GetFileName(resource));
            }
        }
        catch (Exception fault) when (fault is IOException or InvalidDataException or JsonException or FormatException or UnauthorizedAccessException)
        {
            Log.Error($"Package {path} gives no typefaces: {fault.Message}");
        }

        return loaded;
    }

    /// <param name="Styles">The text styles by their names.</param>
    /// <param name="Materials">The materials that belong to no style, by their paths.</param>
    /// <param name="Borrowed">By typeface, the signs that come from the spare one even though the typeface has them too.</param>
    private sealed record StylesData(Dictionary<string, StyleData>? Styles, Dictionary<string, StyleData>? Materials, Dictionary<string, string>? Borrowed);

    /// <summary>A text style as the package has it, or a material alone, which needs no typeface and no size.</summary>
    private sealed record StyleData(string Colour, string Face = "", float Size = 0, string? Edge = null, float EdgeWidth = 0, string? Drop = null)
    {
        public TextMaterial ToMaterial(string name) => new(name, Stagecraft.Colour.Parse(Colour), ParseIfAny(Edge), EdgeWidth, ParseIfAny(Drop));

        private static Colour? ParseIfAny(string? colour) => colour == null ? null : Stagecraft.Colour.Parse(colour);
    }
}
