using System.Xml.Linq;
using ContentBuilder.Paper;

namespace ContentBuilder.Landscapes;

/// <summary>Writes the landscape of a stage: the sky, then an object for each layer from back to front, and the weather over them.</summary>
internal sealed class LandscapeTemplate(ThemeBook book, Theme theme, Layout layout, ThemeSprites sprites, string package)
{
    /// <summary>
    /// The sorting orders of what hangs behind all units and of what hangs in front. Units stay between them, even those that are thrown high.
    /// </summary>
    private const int Behind = -20000, InFront = 10000;

    /// <summary>How far the nearest layers move when the player drags the town up by 1. The ground's layers in menuui/town.xml have the same number.</summary>
    private const double Rise = 0.25;

    /// <param name="stage">The stage, from 1.</param>
    public string Write(int stage)
    {
        // By day there is no hour to tint anything.
        Hour? hour = book.Hours.GetValueOrDefault(theme.HourOf(stage));
        var root = new XElement("object");
        root.Add(new XElement("object", new XAttribute("id", "sky"), StandingStill,
            new SkyTemplate(theme, hour, sprites, package).Write(stage, Behind)));
        foreach ((int i, Layer layer) in layout.Layers(theme, stage).Index())
        {
            int order = (layer.Card.IsInFront ? InFront : Behind) + i + 1;
            root.Add(new XElement("object",
                new XAttribute("name", layer.Card.At),
                theme.Dragged ? Following(layer) : Parallax(layer.Scroll, layer.Repeat, layer.Wind),
                Contents(layer, hour, order)));
        }

        if (theme.Weather is { } weather)
        {
            root.Add(new XElement("object", new XAttribute("id", "weather"), StandingStill,
                new XElement("use", new XAttribute("template", "effect/" + weather))));
        }

        return root.ToString();
    }

    /// <summary>The layer component of what stays in its place on the screen, wherever the camera goes.</summary>
    private static XElement StandingStill => Parallax(scroll: 0, repeat: 0, drift: 0);

    private static XElement Parallax(double scroll, double repeat, double drift) => new("ParallaxLayer",
        new XAttribute("scroll", scroll),
        repeat > 0 ? new XAttribute("repeat", FormattableString.Invariant($"{repeat:0.###}")) : null,
        drift != 0 ? new XAttribute("drift", drift) : null);

    /// <summary>
    /// The components of a layer that follows the player's finger. What hangs farther away moves less. All moves up and down much less than to the sides,
    /// so that neither the street sinks below the lobby's buttons nor bare ground fills the view.
    /// </summary>
    private static XElement[] Following(Layer layer)
    {
        string rise = FormattableString.Invariant($"{layer.Scroll * Rise:0.###}");
        var follower = new XElement("Tov_LobbySky", new XAttribute("ratio", layer.Scroll), new XAttribute("rise", rise));
        if (layer.Wind == 0)
        {
            return [follower];
        }

        string width = FormattableString.Invariant($"{layer.Repeat:0.###}");
        return [follower, new XElement("Drift", new XAttribute("speed", layer.Wind), new XAttribute("width", width))];
    }

    /// <summary>The things of a layer. A card with a name holds them together in an object of that name.</summary>
    private IEnumerable<XElement> Contents(Layer layer, Hour? hour, int order)
    {
        string? graph = layer.Card.Name == null ? null : layer.Card.Graph;
        IEnumerable<XElement> things = layer.Things.Select((thing, place) =>
            graph == null ? Thing(thing, place, hour, order) : Moving(thing, place, hour, order));
        return layer.Card.Name is { } name
            ? [new XElement("object",
                new XAttribute("name", name),
                graph == null ? null : new XElement("Animator", new XAttribute("graph", graph)),
                things)]
            : things;
    }

    /// <summary>
    /// A thing that the card's clips may move. They move an object inside the one that has its place, so they needn't know where it stands.
    /// </summary>
    private XElement Moving(Placed thing, int place, Hour? hour, int order) => new("object",
        new XAttribute("name", thing.Sprite.Piece[(thing.Sprite.Piece.LastIndexOf('/') + 1)..]),
        new XAttribute("at", FormattableString.Invariant($"{thing.X:0.###} {thing.Y:0.###}")),
        new XElement("object", new XAttribute("name", "moving"), Thing(thing with { X = 0, Y = 0 }, place, hour, order)));

    /// <summary>A thing with its motion, if the wind or the water moves it.</summary>
    /// <param name="place">Its number in the layer, so that neighbours of one kind don't move in step.</param>
    private XElement Thing(Placed thing, int place, Hour? hour, int order)
    {
        var holder = new XElement("object",
            new XAttribute("at", FormattableString.Invariant($"{thing.X:0.###} {thing.Y:0.###}")),
            thing.Scale == 1 ? null : new XAttribute("scale", FormattableString.Invariant($"{thing.Scale:0.###}")));
        XElement picture = holder;
        if (MotionGraphs.For(book, thing.Sprite.Piece, place) is { } graph)
        {
            picture = new XElement("object", new XAttribute("name", MotionGraphs.Moved));
            holder.Add(new XElement("Animator", new XAttribute("graph", graph)), picture);
        }

        string name = sprites.Use(thing.Sprite);
        picture.Add(View(name, thing, hour, order));

        // No hour of the day dims windows and fires, so they lie once more on the tinted sprite.
        if (hour != null && sprites.IsLit(thing.Sprite.Piece))
        {
            picture.Add(new XElement("object", View(name + ThemeSprites.Lit, thing, hour: null, order)));
        }

        return holder;
    }

    private XElement View(string sprite, Placed thing, Hour? hour, int order) => new("SpriteView",
        new XAttribute("sprite", $"{package}/{sprite}"),
        thing.Flipped ? new XAttribute("flipX", "yes") : null,
        hour == null ? null : new XAttribute("colour", Tone.Hex(hour.Tint).ToLowerInvariant()),
        new XAttribute("order", order));
}
