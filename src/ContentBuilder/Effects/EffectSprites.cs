using ContentBuilder.Building;
using ContentBuilder.Paper;

namespace ContentBuilder.Effects;

/// <summary>The sprites of all effects. Parts that show the same piece in the same colour and size share one.</summary>
internal sealed class EffectSprites
{
    /// <summary>The width of the cut edge in pixels. It is 0.04 world units, whatever the size of the part.</summary>
    private const float Edge = 0.04f * Scale.World * Scale.Pixels;

    private readonly Dictionary<(string Package, string Name), (EffectPart Part, float Edge)> wanted = [];

    /// <summary>Asks for the sprite of a part, and gives its name as "package/name".</summary>
    public string Request(Effect effect, EffectPart part)
    {
        // Only rain, snow and the like have no cut edge.
        bool isBare = effect.Kind == "weather";
        string colour = part.Main is { } main ? Tone.Hex(main)[1..].ToLowerInvariant() : "own";
        string name = $"{part.Path}-{colour}-{part.Largest * 100:0}{(isBare ? "-bare" : "")}";

        // The pieces of victory and defeat lie with the templates of the effects. All others, even rain and snow, lie with the units.
        string package = effect.Kind == "screen" ? "effect" : "units";
        wanted[(package, name)] = (part, isBare ? 0 : Edge);
        return $"{package}/{name}";
    }

    /// <summary>Draws the sprites that were asked for.</summary>
    public void Draw(Cutter cutter, ColourBox colours, Output output) => wanted.AsParallel().ForAll(sprite =>
    {
        (EffectPart part, float edge) = sprite.Value;
        Card card = Card.Unit(edge, drop: 0);
        CutPiece piece = cutter.Cut(part.Path, colours.With("main", part.Main), Scale.Pixels * (float)part.Largest, card);
        output.Add(sprite.Key.Package, piece.Sprite(sprite.Key.Name));
    });
}
