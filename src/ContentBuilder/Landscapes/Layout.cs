using ContentBuilder.Paper;

namespace ContentBuilder.Landscapes;

/// <summary>
/// Decides where everything of a stage stands. In a landscape without an end, each layer is a ring that is wider than any window. Others have a lane, along
/// which the camera goes from one end to the other.
/// </summary>
internal sealed class Layout(ThemeBook book, PieceFolder pieces)
{
    /// <summary>The height in the world of what themes.json calls 0.</summary>
    public const double Floor = -4.5;

    /// <summary>
    /// The world units across a window of 16 to 9, whose 720 units are 11.4 world units high by <see cref="Stagecraft.Sprite.UnitsPerWorldUnit"/>. Places in
    /// themes.json are measured from its left edge.
    /// </summary>
    public const double View = 11.4 * 16 / 9;

    /// <summary>World units across the widest view for which landscapes are made. A window of 21 to 9 shows less.</summary>
    public const double Widest = 28;

    /// <summary>The length of the ring on which far things hang. They come round again out of sight.</summary>
    private const double FarRing = Widest + 8;

    /// <summary>The length of the ring on which things stand that are on the ground or before it. No battle leads round it twice.</summary>
    private const double NearRing = 57;

    /// <summary>How near things may come to a sight, as a part of the distance at which they would touch.</summary>
    private const double Overlap = 0.85;

    /// <summary>One layer for each card of the theme, from back to front, and one for the sights.</summary>
    public List<Layer> Layers(Theme theme, int stage)
    {
        IReadOnlyList<Placed> sights = [.. new Sights(theme, stage).Place(book.Depths[Sights.Depth].Foot + Floor)];
        List<Layer> layers = [.. theme.Cards.Select((card, i) => LayerOf(theme, stage, card, number: i, sights))];
        if (sights.Count > 0)
        {
            int afterOthersThere = layers.FindLastIndex(static layer => layer.Card.At == Sights.Depth) + 1;
            layers.Insert(afterOthersThere, new Layer(new ThemeCard(Sights.Depth), Scroll: 1, Repeat: 0, sights));
        }

        return layers;
    }

    /// <summary>The things of a card. Their places are measured from the middle of the window.</summary>
    /// <param name="number">The card's number in the theme.</param>
    private Layer LayerOf(Theme theme, int stage, ThemeCard card, int number, IReadOnlyList<Placed> sights)
    {
        Depth depth = book.Depths[card.At];

        // Every card of every stage has dice of its own, so that a change to one moves nothing on the others. The factors only keep their seeds apart.
        var dice = new Dice((theme.Seed * 31) + ((uint)stage * 7919) + ((uint)(number + 1) * 131));
        double ring = RingOf(theme, card, depth);
        bool isRing = ring > 0;

        // How far the layer moves while the camera goes from one end of the lane to the other.
        double way = theme.Lane * depth.Scroll;
        var row = new CardRow(card, depth, pieces, foot: depth.Foot + card.Raise + Floor, length: isRing ? ring : way + Widest, isRing, dice);

        // A view that the player drags begins in the middle of its lane, all others at the left end.
        double middle = (View / 2) + (theme.Dragged ? way / 2 : 0);
        IEnumerable<Placed> things = row.Fill().Select(thing => thing with { X = thing.X - middle });
        bool isScatteredAtSights = card.At == Sights.Depth && card.Strip == null && isRing;
        if (isScatteredAtSights)
        {
            // Nothing that stands at the same depth may hide the sights.
            things = things.Where(thing => !sights.Any(sight => Hides(thing, sight, ring)));
        }

        // Only on a ring can things drift for ever.
        double wind = card.Wind == 0 ? depth.Wind : card.Wind;
        return new Layer(card, depth.Scroll, ring, [.. things], isRing ? wind : 0);
    }

    /// <summary>The width after which a card's things begin anew; 0 when they end with the lane.</summary>
    private double RingOf(Theme theme, ThemeCard card, Depth depth)
    {
        double strip = card.Strip == null ? 0 : CardRow.StripWidth(card, pieces);
        if (card.Wind != 0 && strip == 0)
        {
            // Scattered things that drift, such as clouds, come round again in every landscape.
            return FarRing;
        }

        // A lane has two ends. And a single thing with a place of its own, such as an island, mustn't come a second time.
        if (theme.Lane > 0 || card.Place != null)
        {
            return 0;
        }

        if (strip > 0)
        {
            // Whole strips, so that the last one meets the first without a gap.
            return Math.Ceiling((Widest + strip) / strip) * strip;
        }

        return depth.Scroll >= 1 ? NearRing : FarRing;
    }

    /// <summary>Whether a thing of a ring stands in the way of a sight.</summary>
    private bool Hides(Placed thing, Placed sight, double ring)
    {
        double HalfWidth(Placed placed) => pieces.Size(placed.Sprite.Piece).Width / Scale.World * placed.Sprite.Size * placed.Scale / 2;

        // On a ring there are two ways from one to the other, and the shorter one counts.
        double apart = Math.Abs(thing.X - sight.X) % ring;
        return Math.Min(apart, ring - apart) < (HalfWidth(thing) + HalfWidth(sight)) * Overlap;
    }
}
