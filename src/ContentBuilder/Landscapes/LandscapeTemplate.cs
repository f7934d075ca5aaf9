using System.Xml.Linq;
using ContentBuilder.Paper;

namespace ContentBuilder.Landscapes;

/// <summary>
/// Writes the landscape of a stage: an object for each depth, from back to front. The first, "sky", holds what is farthest away;
/// the depth before the ground is named "trees".
/// </summary>
internal sealed class LandscapeTemplate(ThemeBook book, Theme theme, Layout layout, ThemeSprites sprites, string package)
{
    /// <summary>Units sort by their height and stay between these two, also those that a blow throws out of view.</summary>
    private const int Behind = -20000;
    private const int InFront = 10000;

    /// <summary>The part of the town's movement up and down that its nearest pictures follow. The lobby's template has it too.</summary>
    private const double Rise = 0.25;

    public string Write(int stage)
    {
        Hour? hour = book.Hours.GetValueOrDefault(theme.HourOf(stage));
        var root = new XElement("object");
        root.Add(new XElement("object", new XAttribute("id", "sky"), StandingStill,
            new SkyTemplate(theme, hour, sprites, package).Write(stage, Behind)));
        List<Layer> layers = layout.Layers(theme, stage);
        foreach ((int i, Layer layer) in layers.Index())
        {
            bool isLastFar = !layer.Card.IsInFront && layer.Scroll < 1 && layers.Skip(i + 1).All(static next => next.Scroll >= 1);
            root.Add(new XElement("object",
                new XAttribute(isLastFar ? "id" : "name", isLastFar ? "trees" : layer.Card.At),
                theme.Dragged ? Following(layer) : Parallax(layer.Scroll, layer.Repeat, layer.Wind),
                Contents(layer, hour, (layer.Card.IsInFront ? InFront : Behind) + i + 1)));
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
    /// What hangs farther away moves less. All moves up and down much less than to the sides, so that neither the street sinks below the lobby's buttons
    /// nor bare ground fills the view.
    /// </summary>
    private static XElement[] Following(Layer layer) =>
    [
        new("Tov_LobbySky", new XAttribute("ratio", layer.Scroll), new XAttribute("rise", FormattableString.Invariant($"{layer.Scroll * Rise:0.###}"))),
        .. layer.Card.Wind == 0 ? Array.Empty<XElement>()
            : [new XElement("Drift", new XAttribute("speed", layer.Card.Wind), new XAttribute("width", FormattableString.Invariant($"{layer.Repeat:0.###}")))],
    ];

    private IEnumerable<XElement> Contents(Layer layer, Hour? hour, int order)
    {
        if (layer.Card.Name is not { } name)
        {
            return layer.Things.Select((thing, place) => Thing(thing, place, hour, order));
        }

        string? graph = layer.Card.Graph;
        return [new XElement("object", new XAttribute("name", name),
            graph == null ? null : new XElement("Animator", new XAttribute("graph", graph)),
            layer.Things.Select((thing, place) => graph == null ? Thing(thing, place, hour, order) : Moving(thing, place, hour, order)))];
    }

    /// <summary>Clips move what lies in the place of the thing, so that they don't know where it stands.</summary>
    private XElement Moving(Placed thing, int place, Hour? hour, int order) => new("object",
        new XAttribute("name", thing.Sprite.Piece[(thing.Sprite.Piece.LastIndexOf('/') + 1)..]),
        new XAttribute("at", FormattableString.Invariant($"{thing.X:0.###} {thing.Y:0.###}")),
        new XElement("object", new XAttribute("name", "moving"), Thing(thing with { X = 0, Y = 0 }, place, hour, order)));

    /// <param name="place">Neighbours of one kind move in different time.</param>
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

        // No hour of the day dims windows and fires: they lie once more on what is tinted.
        if (hour != null && sprites.IsLit(thing.Sprite.Piece))
        {
            picture.Add(new XElement("object", View(name + ThemeSprites.Lit, thing, null, order)));
        }

        return holder;
    }

    private XElement View(string sprite, Placed thing, Hour? hour, int order) => new("SpriteView",
        new XAttribute("sprite", $"{package}/{sprite}"),
        thing.Flipped ? new XAttribute("flipX", "yes") : null,
        hour == null ? null : new XAttribute("colour", Tone.Hex(hour.Tint).ToLowerInvariant()),
        new XAttribute("order", order));
}
