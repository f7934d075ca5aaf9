using ContentBuilder.Paper;

namespace ContentBuilder.Landscapes;

/// <summary>Decides where everything of a stage stands. Where units walk, each layer is a ring a little wider than any window.</summary>
internal sealed class Layout(ThemeBook book, PieceFolder pieces)
{
    /// <summary>The height in the world of what themes.json calls 0.</summary>
    public const double Floor = -4.5;

    /// <summary>The world units across a window of 16 to 9. Places in themes.json are measured from its left edge.</summary>
    public const double View = 11.4 * 16 / 9;

    /// <summary>World units across the widest view for which landscapes are made. A window of 21 to 9 shows less.</summary>
    private const double Widest = 28;

    /// <summary>The length of the ring on which far things hang. They come round again out of sight.</summary>
    private const double FarRing = Widest + 8;

    /// <summary>Layers that follow more than this share of the camera's way are so near that one sees from which side their things are lit.</summary>
    private const double NearlyGround = 0.4;

    /// <summary>The length of the ring on which things stand that are on the ground or before it. No battle leads round it twice.</summary>
    private const double NearRing = 57;

    /// <summary>How near things may come to a sight, as a part of the distance at which they would touch.</summary>
    private const double Overlap = 0.85;

    /// <summary>One layer for each card of the theme, from back to front, and one for the sights.</summary>
    public List<Layer> Layers(Theme theme, int stage)
    {
        IReadOnlyList<Placed> sights = [.. new Sights(theme, stage).Place(book.Depths[Sights.Depth].Foot + Floor)];
        List<Layer> layers = [.. theme.Cards.Select((card, i) => LayerOf(theme, stage, card, i, sights))];
        if (sights.Count > 0)
        {
            int inFrontOfGround = layers.FindLastIndex(static layer => layer.Card.At == Sights.Depth) + 1;
            layers.Insert(inFrontOfGround, new Layer(new ThemeCard(Sights.Depth), Scroll: 1, Repeat: 0, sights));
        }

        return layers;
    }

    /// <summary>The things of a card. Their places are measured from the middle of the window.</summary>
    /// <param name="i">The card's number in the theme.</param>
    private Layer LayerOf(Theme theme, int stage, ThemeCard card, int i, IReadOnlyList<Placed> sights)
    {
        Depth depth = book.Depths[card.At];

        // Every card of every stage has dice of its own, so that a change to one moves nothing on the others. The factors only keep their seeds apart.
        var dice = new Dice((theme.Seed * 31) + ((uint)stage * 7919) + ((uint)(i + 1) * 131));
        double ring = RingOf(theme, card, depth);
        bool isRing = ring > 0;

        // How far the layer moves while the camera goes from one end of the lane to the other.
        double way = theme.Lane * depth.Scroll;
        var row = new Row(depth.Foot + card.Raise + Floor, Length: isRing ? ring : way + Widest, isRing, dice);

        // A view that the player drags begins in the middle of its lane, all others at the left end.
        double middle = (View / 2) + (theme.Dragged ? way / 2 : 0);
        IEnumerable<Placed> things = Things(card, row).Select(thing => thing with { X = thing.X - middle });
        if (card.At == Sights.Depth && card.Strip == null && isRing)
        {
            // Nothing that is scattered where the sights stand may hide them.
            things = things.Where(thing => !sights.Any(sight => Hides(thing, sight, ring)));
        }

        // Only on a ring can things drift for ever.
        double wind = card.Wind == 0 ? depth.Wind : card.Wind;
        return new Layer(card, depth.Scroll, ring, [.. things], isRing ? wind : 0);
    }

    /// <summary>The width after which a card's things begin anew; 0 when they end with the lane.</summary>
    private double RingOf(Theme theme, ThemeCard card, Depth depth)
    {
        double strip = card.Strip is { } name ? StripWidth(card, name) : 0;
        if (card.Wind != 0 && strip == 0)
        {
            // Scattered things that drift, such as clouds, come round again in every landscape.
            return FarRing;
        }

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

    private double StripWidth(ThemeCard card, string strip) => pieces.Size(strip).Width / Scale.World * card.Scale;

    /// <summary>All things of a card, from back to front.</summary>
    private IEnumerable<Placed> Things(ThemeCard card, Row row) =>
    [
        .. Scattered(card, card.Behind, row),
        .. Strips(card, row),
        .. Scattered(card, card.Before, row),
        .. Single(card, card.Place, 0, row.Foot),
    ];

    /// <summary>Repeats the strip along the row and takes another of its drawings each time.</summary>
    private IEnumerable<Placed> Strips(ThemeCard card, Row row)
    {
        if (card.Strip is not { } strip)
        {
            yield break;
        }

        double width = StripWidth(card, strip);
        var drawings = new Deck(pieces.Drawings(strip), row.Dice);

        // On a lane the first strip begins at a random place beyond the left edge of the widest view. A ring throws the dice too, as all that
        // comes after it would stand elsewhere without that throw.
        double shift = -row.Dice.Next() * width;
        double start = row.IsRing ? 0 : shift - ((Widest - View) / 2);

        // The widths add up to the ring's length only nearly, and one strip too many would lie on the first.
        const double Rounding = 0.001;
        for (double x = start; x < row.Length - Rounding; x += width)
        {
            yield return new Placed(new SpriteKey(drawings.Deal(), card.At, card.Scale, Main: card.Main), x, row.Foot);
            foreach (Placed thing in Single(card, card.Pinned, x, row.Foot))
            {
                yield return thing;
            }
        }
    }

    /// <summary>Pieces with gaps between them, the farther ones first.</summary>
    private IEnumerable<Placed> Scattered(ThemeCard card, Scatter? set, Row row)
    {
        if (set == null)
        {
            return [];
        }

        Dice dice = row.Dice;
        double[] height = set.Height ?? [0, 0];
        double[] size = set.Size ?? [0.9, 1.1];
        var deck = new Deck(set.Pieces, dice);
        var things = new List<Placed>();

        // On a lane the first thing begins up to 6 units left of the edge, as if more of them stood out there, or up to nearly a gap right of it.
        const double MostBeyondEdge = 6, LessThanGap = 4;
        double start = row.IsRing ? 0 : dice.Between(-MostBeyondEdge, set.Gap[1] - LessThanGap);
        for (double left = start; left < row.Length;)
        {
            string piece = deck.Deal();

            // Only the two ends of the range are used.
            double scale = size[dice.Pick(2)];
            double width = pieces.Size(piece).Width / Scale.World * scale;
            if (row.IsRing && things.Count > 0 && left + width + set.Gap[0] > row.Length)
            {
                // The ring is closed: this thing would stand on the first one.
                break;
            }

            // A near thing gets a mirrored sprite with its light on the right side. Far ones are mirrored by the game, as nobody sees the difference.
            bool isTurned = dice.Next() < 0.5;
            bool isNear = book.Depths[card.At].Scroll > NearlyGround;
            things.Add(new Placed(
                new SpriteKey(piece, card.At, size[1], Mirrored: isTurned && isNear, card.Main),
                X: left + (width / 2),
                Y: row.Foot + dice.Between(height[0], height[1]),
                Scale: scale / size[1],
                Flipped: isTurned && !isNear));
            left += width + dice.Between(set.Gap[0], set.Gap[1]);
        }

        return things.OrderByDescending(static thing => thing.Y);
    }

    /// <summary>Single things, whose places are measured from x and the foot.</summary>
    private static IEnumerable<Placed> Single(ThemeCard card, Spot[]? spots, double x, double foot) => (spots ?? []).Select(spot =>
        new Placed(new SpriteKey(spot.Piece, card.At, Math.Abs(spot.Size), spot.Size < 0, card.Main, spot.Side), x + spot.X, foot + spot.Y));

    /// <summary>A line on which things of a card stand side by side.</summary>
    /// <param name="Foot">The height at which they stand.</param>
    /// <param name="Length">Its length in world units.</param>
    /// <param name="IsRing">Whether its end is joined to its beginning.</param>
    /// <param name="Dice">Decides what stands where.</param>
    private sealed record Row(double Foot, double Length, bool IsRing, Dice Dice);
}
