using System.Text.Json;
using SkiaSharp;

namespace ContentBuilder.Paper;

/// <summary>The colours of a drawing's shapes, by the class that each shape names. "leaf-shade" and "leaf-light" follow from "leaf".</summary>
internal sealed class ColourBox(IEnumerable<KeyValuePair<string, SKColor>> colours)
{
    private const string ShadeEnd = "-shade", LightEnd = "-light";

    private readonly Dictionary<string, SKColor> colours = new(colours);

    /// <summary>The basic colours of the landscapes, at the top of themes.json.</summary>
    public static ColourBox Read(string file) => new(JsonElement.Parse(File.ReadAllText(file)).GetProperty("colours").EnumerateObject()
        .Select(static c => KeyValuePair.Create(c.Name, SKColor.Parse(c.Value.GetString()!))));

    /// <summary>The colour of a class, or null for one that keeps the colour of the drawing.</summary>
    public SKColor? Find(string name)
    {
        if (colours.TryGetValue(name, out SKColor own))
        {
            return own;
        }

        if (!colours.TryGetValue(Root(name), out SKColor main))
        {
            return null;
        }

        return name.EndsWith(ShadeEnd) ? Tone.Shade(main) : Tone.Light(main);
    }

    /// <summary>The same colours with one more, or with another one under that name. Without a colour nothing changes.</summary>
    public ColourBox With(string name, SKColor? colour) => colour is { } value
        ? new ColourBox([.. colours.Where(c => c.Key != name), KeyValuePair.Create(name, value)])
        : this;

    /// <summary>The same classes with other colours, worked out from the name of the class and its colour.</summary>
    public ColourBox Change(Func<string, SKColor, SKColor> change) =>
        new(colours.Select(c => KeyValuePair.Create(c.Key, change(c.Key, c.Value))));

    /// <summary>Whether a class is that of windows or fires, which no hour of the day dims.</summary>
    public static bool IsLit(string name) => Root(name) is "glow" or "ember";

    /// <summary>The colour of a class in a picture whose white tells where windows and fires are.</summary>
    public static SKColor? LitMask(string name) => IsLit(name) ? SKColors.White : SKColors.Black;

    /// <summary>"leaf" for "leaf-shade" and "leaf-light".</summary>
    private static string Root(string name) => name.EndsWith(ShadeEnd) || name.EndsWith(LightEnd) ? name[..name.LastIndexOf('-')] : name;
}
