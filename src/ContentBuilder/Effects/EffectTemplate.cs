using System.Text.Json;
using System.Xml.Linq;

namespace ContentBuilder.Effects;

/// <summary>Writes the template and the animation graph of an effect. Each copy of each part is an object, drawn in the order of the parts.</summary>
/// <param name="name">The effect's name.</param>
/// <param name="effect">The effect.</param>
/// <param name="sprite">Gives the sprite of a part, as "package/name".</param>
internal sealed class EffectTemplate(string name, Effect effect, Func<EffectPart, string> sprite)
{
    /// <summary>The keys of each animated value, in the form of a graph.</summary>
    private readonly Dictionary<string, object[][]> tracks = [];

    /// <summary>The clip's length in seconds. Late copies make it longer, unless it is a loop.</summary>
    private double length = effect.Time;

    public (string Template, string Graph) Write()
    {
        var root = new XElement("object", new XElement("Animator", new XAttribute("graph", $"effect/{name}")));
        if (effect.Ends)
        {
            // By itself an effect is removed at its end. Inside a larger effect, whose template says part="yes", it stays until the whole goes.
            root.Add(new XAttribute("defaults", "part=no"), new XElement("PassingEffect", new XAttribute("isPart", "{part}")));
        }

        if (effect.Kind is not ("screen" or "weather"))
        {
            root.Add(new XElement("Tov_ObjectSortingUpdate"));
        }

        foreach ((int i, EffectPart part) in effect.Parts.Index())
        {
            string id = part.Piece[(part.Piece.LastIndexOf('/') + 1)..] + i;
            for (int copy = 0; copy < part.Copies; copy++)
            {
                root.Add(Copy(part, copy, part.Copies > 1 ? $"{id}-{copy}" : id));
            }
        }

        // The clip is known only now, when all copies have added their tracks.
        return (root.ToString(), WriteGraph());
    }

    private string WriteGraph() => JsonSerializer.Serialize(new
    {
        clips = new Dictionary<string, object>
        {
            ["play"] = new
            {
                length,
                loop = effect.Loop,
                tracks,
                events = effect.Ends ? new object[][] { [length, "EffectEnd"] } : [],
            },
        },
    });

    /// <summary>The object of one copy of a part. What moves goes into the tracks, and what never changes stands in the object.</summary>
    private XElement Copy(EffectPart part, int copy, string id)
    {
        var element = new XElement("object", new XAttribute("name", id));
        var view = new XElement("SpriteView", new XAttribute("sprite", sprite(part)), new XAttribute("order", Order));
        var constants = new Dictionary<string, double>();
        foreach ((string what, GraphKey[] keys) in new EffectTracks(effect, part, copy).All())
        {
            if (keys.All(key => key.Value == keys[0].Value))
            {
                constants[what] = keys[0].Value;
                continue;
            }

            tracks[$"{id}:{what}"] = [.. keys.Select(static key => key.Written)];
            length = Math.Max(length, effect.Loop ? 0 : keys[^1].Time);
        }

        // A value that moves is left at the usual one here, since the clip sets it.
        double ValueOf(string what, double usual) => constants.GetValueOrDefault(what, usual);
        element.Add(
            new XAttribute("at", FormattableString.Invariant($"{ValueOf("x", 0)} {ValueOf("y", 0)}")),
            new XAttribute("turn", FormattableString.Invariant($"{ValueOf("turn", 0)}")),
            new XAttribute("scale", FormattableString.Invariant($"{ValueOf("scaleX", 1)} {ValueOf("scaleY", 1)}")));
        if (ValueOf("alpha", 1) < 1)
        {
            view.SetAttributeValue("colour", $"#ffffff{(int)(ValueOf("alpha", 1) * 255):x2}");
        }

        element.Add(view);
        return element;
    }

    /// <summary>
    /// The sorting order of the sprites. On the field, whatever has a higher place is drawn earlier, by <see cref="Hollin.TovRPG.DepthSorting.OneUnit"/> for each
    /// world unit. What plays at a unit's body has a higher place than the unit's feet and must still be drawn later, so it gets some numbers more.
    /// The weather lies before all units, and what covers the screen before the weather.
    /// </summary>
    private int Order => effect.Kind switch
    {
        "screen" => 30000,
        "weather" => 20000,
        _ when effect.Behind => -3000,
        _ when effect.At == "foot" => 30,
        _ => 2500,
    };
}
