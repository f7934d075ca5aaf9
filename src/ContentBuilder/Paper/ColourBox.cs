using System.Text.Json;
using SkiaSharp;

namespace ContentBuilder.Paper;

/// <summary>Colours by class name. "leaf-shade" and "leaf-light" follow from "leaf".</summary>
internal sealed class ColourBox(IEnumerable<KeyValuePair<string, SKColor>> colours)
{
    private readonly Dictionary<string, SKColor> colours = new(colours);

    /// <summary>The basic colours of the landscapes, at the top of themes.json.</summary>
    public static ColourBox Read(string file) => new(JsonElement.Parse(File.ReadAllText(file)).GetProperty("colours").EnumerateObject()
        .Select(static c => KeyValuePair.Create(c.Name, SKColor.Parse(c.Value.GetString()!))));

    public SKColor? Find(string name) => colours.TryGetValue(name, out SKColor own) ? own
        : !colours.TryGetValue(Root(name), out SKColor main) ? null
        : name.EndsWith("-shade") ? Tone.Shade(main) : Tone.Light(main);

    /// <summary>The same colours with one more, or with another one under that name.</summary>
    public ColourBox With(string name, SKColor? colour) => colour is { } value
        ? new ColourBox([.. colours.Where(c => c.Key != name), KeyValuePair.Create(name, value)])
        : this;

    public ColourBox Change(Func<string, SKColor, SKColor> change) =>
        new(colours.Select(c => KeyValuePair.Create(c.Key, change(c.Key, c.Value))));

    /// <summary>Windows and fires: no hour of the day dims them.</summary>
    public static bool IsLit(string name) => Root(name) is "glow" or "ember";

    public static SKColor? LitMask(string name) => IsLit(name) ? SKColors.White : SKColors.Black;

    private static string Root(string name) => name.EndsWith("-shade") || name.EndsWith("-light") ? name[..^6] : name;
}
