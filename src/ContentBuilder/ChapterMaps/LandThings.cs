using ContentBuilder.Building;
using ContentBuilder.Landscapes;
using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.ChapterMaps;

/// <summary>A piece that stands on a land.</summary>
/// <param name="At">The place at which it is held, which is its foot unless it hangs in the sky. It counts from the middle of the page, y up.</param>
/// <param name="Size">Factor on the size in which battles show the piece.</param>
/// <param name="Far">How far away it is: 0 in front, 1 at the horizon.</param>
internal sealed record Standing(string Piece, SKPoint At, float Size, float Far, bool Mirrored = false);

/// <summary>Decides what stands where in a land.</summary>
internal sealed class LandThings(LandDesign design, ChapterWay way, PieceFolder pieces, LandHills hills)
{
    /// <summary>How many pieces are thrown over a land. Most of them find no room.</summary>
    private const int Throws = 420;

    /// <summary>How far things may stand from the middle of the page, to both sides and down, and how near to the horizon.</summary>
    private const float ToSide = 590, Down = 400, BelowHorizon = 12;

    /// <summary>Room that stages need around them, with their stars and numbers.</summary>
    private const float AroundStage = 62;

    /// <summary>Room on both sides of the way's middle.</summary>
    private const float AroundWay = 15;

    /// <summary>Throws pieces over the land and keeps those that cover neither the way nor a stage nor much of each other.</summary>
    public List<Standing> Throw(Dice dice)
    {
        List<Standing> things = [.. (design.Place ?? []).Select(WithOwnPlace)];
        SKPoint[] road = [.. way.All];
        var onLand = new Deck(design.Pieces, dice);
        Deck? onWater = design.Afloat is { } afloat ? new Deck(afloat, dice) : null;
        for (int i = 0; i < Throws; i++)
        {
            var at = new SKPoint((float)dice.Between(-ToSide, ToSide), (float)dice.Between(-Down, LandHills.Horizon - BelowHorizon));
            int hill = LandHills.HillAt(at.Y);
            if (hills.IsWet(hill) && onWater == null)
            {
                continue;
            }

            // Nearer is larger, in three steps, so that few sizes have to be cut.
            float size = at.Y switch { > 20 => 0.42f, > -150 => 0.52f, _ => 0.62f };
            string piece = hills.IsWet(hill) ? onWater!.Deal() : onLand.Deal();
            var thing = new Standing(piece, at, size, LandHills.Far(hill), Mirrored: dice.Next() < 0.5);
            SKRect body = Body(thing);
            if (!road.Any(point => Grown(body, AroundWay).Contains(point))
                && !way.Stages.Any(stage => Grown(body, AroundStage).Contains(stage))
                && !things.Any(other => Crowds(body, Body(other))))
            {
                things.Add(thing);
            }
        }

        return things;
    }

    /// <summary>A thing that has its own place in the design.</summary>
    private static Standing WithOwnPlace(Spot spot)
    {
        var at = new SKPoint((float)spot.X, (float)spot.Y);
        return new Standing(spot.Piece, at, (float)spot.Size, LandHills.Far(LandHills.HillAt(at.Y)), spot.IsMirrored);
    }

    /// <summary>The area that a thing covers, y up.</summary>
    private SKRect Body(Standing thing)
    {
        SKSize size = pieces.Size(thing.Piece);
        float scale = thing.Size * Scale.Pixels / SpriteSource.PixelsPerUnit;
        float halfWidth = size.Width * scale / 2;
        return new SKRect(thing.At.X - halfWidth, thing.At.Y, thing.At.X + halfWidth, thing.At.Y + (size.Height * scale));
    }

    private static SKRect Grown(SKRect body, float by) => SKRect.Inflate(body, by, by);

    /// <summary>Whether two things share too large a part of the smaller one.</summary>
    private static bool Crowds(SKRect a, SKRect b)
    {
        const float MostShared = 0.16f;
        SKRect shared = SKRect.Intersect(a, b);
        return shared.Width * shared.Height > MostShared * Math.Min(a.Width * a.Height, b.Width * b.Height);
    }
}
