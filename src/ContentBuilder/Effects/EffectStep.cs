using System.Collections.Concurrent;
using ContentBuilder.Building;
using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.Effects;

/// <summary>Turns the effects of content/art/stages into templates with clips. Their sprites lie among those of the units.</summary>
public sealed class EffectStep : IStep
{
    private const string Art = "content/art/stages";

    /// <summary>The effects that all battles share, and those of single skills.</summary>
    public static readonly string[] Books = [$"{Art}/effects.json", $"{Art}/skills.json"];

    /// <summary>Width of the cut edge: 0.04 world units, whatever the size of the part.</summary>
    private const float Edge = 0.04f * Scale.World * Scale.Pixels;

    public string Name => "effects";

    public IEnumerable<string> Inputs => [$"{Art}/pieces", .. Books, $"{Art}/themes.json"];

    /// <summary>All effects of both books, by their names.</summary>
    internal static IEnumerable<KeyValuePair<string, Effect>> ReadAll(string root) =>
        Books.SelectMany(book => EffectBook.Read(Path.Combine(root, book)).Effects);

    public void Make(string root, Output output)
    {
        var pieces = new PieceFolder(Path.Combine(root, Art, "pieces"));
        var sprites = new ConcurrentDictionary<(string Package, string Name), (EffectPart Part, float Edge)>();
        foreach ((string name, Effect effect) in ReadAll(root))
        {
            if (effect.Parts.FirstOrDefault(part => !pieces.Has(part.Path)) is { } missing)
            {
                output.Problem($"{Art}: the effect {name} asks for the piece {missing.Piece}, which doesn't exist");
                return;
            }

            Add(name, effect);
            if (effect.Elements)
            {
                foreach ((string element, SKColor colour) in EffectColours.Elements)
                {
                    Add($"{name}-{element}", EffectColours.In(effect, colour));
                }
            }
        }

        var cutter = new Cutter(pieces);
        ColourBox colours = ColourBox.Read(Path.Combine(root, Art, "themes.json"));
        sprites.AsParallel().ForAll(sprite => output.Add(sprite.Key.Package, cutter.Cut(
            sprite.Value.Part.Path,
            colours.With("main", sprite.Value.Part.Main),
            Scale.Pixels * (float)sprite.Value.Part.Largest,
            Card.Unit(sprite.Value.Edge, 0)).Sprite(sprite.Key.Name)));

        void Add(string name, Effect effect)
        {
            // Asks for the sprite of a part and returns its name. Only rain, snow and the like have no cut edge.
            string Sprite(EffectPart part)
            {
                bool isBare = effect.Kind == "weather";
                string colour = part.Main is { } main ? Tone.Hex(main)[1..].ToLowerInvariant() : "own";
                string sprite = $"{part.Path}-{colour}-{part.Largest * 100:0}{(isBare ? "-bare" : "")}";

                // A piece that covers the screen is large and never mixes with units. Weather is made of many small ones.
                string package = effect.Kind == "screen" ? "effect" : "units";
                sprites[(package, sprite)] = (part, isBare ? 0 : Edge);
                return $"{package}/{sprite}";
            }

            var template = new EffectTemplate(name, effect, Sprite);
            output.Add("effect", $"template/{name}", template.Write());
            output.Add("effect", $"animation/{name}", template.Graph);
        }
    }
}
