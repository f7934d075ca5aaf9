using ContentBuilder.Paper;

namespace ContentBuilder.Landscapes;

/// <summary>A line on which the things of a card stand side by side.</summary>
/// <param name="foot">The height at which they stand.</param>
/// <param name="length">Its length in world units.</param>
/// <param name="isRing">Whether its end is joined to its beginning. Otherwise it follows a lane, which ends on both sides.</param>
/// <param name="dice">Decides what stands where.</param>
internal sealed class CardRow(ThemeCard card, Depth depth, PieceFolder pieces, double foot, double length, bool isRing, Dice dice)
{
    /// <summary>Cards with a greater <see cref="Depth.Scroll"/> are so near that one sees from which side their things are lit.</summary>
    private const double NearlyGround = 0.4;

    /// <summary>The width of the card's strip, in world units.</summary>
    public static double StripWidth(ThemeCard card, PieceFolder pieces) => pieces.Size(card.Strip!).Width / Scale.World * card.Scale;

    /// <summary>Places all things of the card, from back to front.</summary>
    public Placed[] Fill() => [.. Scattered(card.Behind), .. Strips(), .. Scattered(card.Before), .. SingleThings(card.Place, x: 0)];

    /// <summary>Repeats the strip along the row and takes another of its drawings each time.</summary>
    private IEnumerable<Placed> Strips()
    {
        if (card.Strip == null)
        {
            yield break;
        }

        double width = StripWidth(card, pieces);
        var drawings = new Deck(pieces.Drawings(card.Strip), dice);

        // On a lane the first strip begins at a random place beyond the left edge of the widest view. A ring begins at 0. The dice are thrown for both, since
        // one throw less would change everything that is placed after this.
        double partBeyond = dice.Next();
        double start = isRing ? 0 : -(partBeyond * width) - ((Layout.Widest - Layout.View) / 2);

        // The widths add up to the ring's length only nearly, and one strip too many would lie on the first.
        const double Rounding = 0.001;
        for (double x = start; x < length - Rounding; x += width)
        {
            yield return new Placed(new SpriteKey(drawings.Deal(), Depth: card.At, Size: card.Scale, Main: card.Main), X: x, Y: foot);
            foreach (Placed thing in SingleThings(card.Pinned, x))
            {
                yield return thing;
            }
        }
    }

    /// <summary>Pieces with gaps between them, the farther ones first.</summary>
    private IEnumerable<Placed> Scattered(Scatter? set)
    {
        if (set == null)
        {
            return [];
        }

        double[] height = set.Height ?? [0, 0];
        double[] size = set.Size ?? [0.9, 1.1];
        var deck = new Deck(set.Pieces, dice);
        var things = new List<Placed>();

        // A lane looks as if its things went on beyond the left edge. So the first one begins up to MostOutside before the edge, or it follows a gap of which
        // at least GapOutside lies before the edge.
        const double MostOutside = 6, GapOutside = 4;
        double start = isRing ? 0 : dice.Between(-MostOutside, set.Gap[1] - GapOutside);
        for (double left = start; left < length;)
        {
            string piece = deck.Deal();

            // Only the two ends of the range are used.
            double scale = size[dice.Pick(2)];
            double width = pieces.Size(piece).Width / Scale.World * scale;
            if (isRing && things.Count > 0 && left + width + set.Gap[0] > length)
            {
                // The ring is closed: this thing would stand on the first one.
                break;
            }

            // The game could mirror every sprite, but the light would then come from the other side. So near things get a mirrored sprite of their own.
            bool isTurned = dice.Next() < 0.5;
            bool isNear = depth.Scroll > NearlyGround;

            // One sprite serves for all sizes: it is made in the largest one, and shown smaller where needed.
            double largest = size[1];
            things.Add(new Placed(
                new SpriteKey(piece, Depth: card.At, Size: largest, Mirrored: isTurned && isNear, Main: card.Main),
                X: left + (width / 2),
                Y: foot + dice.Between(height[0], height[1]),
                Scale: scale / largest,
                Flipped: isTurned && !isNear));
            left += width + dice.Between(set.Gap[0], set.Gap[1]);
        }

        return things.OrderByDescending(static thing => thing.Y);
    }

    /// <summary>Single things, whose places are measured from x and the foot.</summary>
    private IEnumerable<Placed> SingleThings(Spot[]? spots, double x) => (spots ?? []).Select(spot =>
        new Placed(new SpriteKey(spot.Piece, card.At, spot.Size, spot.IsMirrored, card.Main, spot.Side), x + spot.X, foot + spot.Y));
}
