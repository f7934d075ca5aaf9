using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// How the pieces of a flourish move. Lengths are in units of the screen, turns in degrees, and "part" is the part of a movement's time that has passed.
public sealed partial class Flourish
{
    /// <summary>Turns a scrap of paper and flips it over. Every second one turns to the other side, and each begins at an angle of its own.</summary>
    /// <param name="scrap">The scrap.</param>
    /// <param name="index">Its place among all scraps.</param>
    /// <param name="turned">The turn so far in degrees.</param>
    /// <param name="flipped">The flip so far in radians.</param>
    public static void Tumble(Node scrap, int index, float turned, float flipped)
    {
        const int AngleBetweenScraps = 47;
        float ownTurn = index % 2 == 0 ? turned : -turned;
        scrap.LocalRotation = new Vector3(0, 0, (index * AngleBetweenScraps) + ownTurn);
        scrap.LocalScale = new Vector2(1, MathF.Cos(index + flipped));
    }

    /// <summary>Shows one moment of the burst: the light grows, turns and fades, and the scraps fly.</summary>
    private void ShowBurst(Picture[] scraps, float part)
    {
        const float FirstSize = 0.3f, WholeTurn = 50;
        rays.Node.LocalScale = new Vector2(FirstSize + EaseOut(part));
        rays.Node.LocalRotation = new Vector3(0, 0, WholeTurn * part);
        rays.Colour = rays.Colour with { A = 1 - (part * part) };
        for (int i = 0; i < scraps.Length; i++)
        {
            const float ShortestWay = 70, Growth = 130;
            ShowScrap(scraps[i], i, reach: ShortestWay + (Growth * i / scraps.Length), part);
        }
    }

    /// <summary>Shows one moment of a scrap, which flies out of the middle, rises a little and then falls.</summary>
    /// <param name="reach">How far it flies. The first scrap has the shortest way.</param>
    private void ShowScrap(Picture piece, int index, float reach, float part)
    {
        const float ThrowSpeed = 60, Gravity = 130;
        float height = (ThrowSpeed * part) - (Gravity * part * part);
        Vector2 way = Direction(index);
        way.Y = fliesUp ? MathF.Abs(way.Y) : way.Y;
        piece.Node.LocalPosition = (way * reach * EaseOut(part)) + new Vector2(0, height);

        const float WholeTurn = 400, WholeFlip = 12;
        Tumble(piece.Node, index, turned: part * WholeTurn, flipped: part * WholeFlip);

        // It fades in the last quarter of the burst.
        piece.Colour = scrapColours[index % scrapColours.Length] with { A = Math.Min(1, 4 * (1 - part)) };
    }

    /// <summary>
    /// Lets a few pictures of an item jump out of the burst, each a little farther, and fly to their target one after the other. Without a target they rise
    /// and fade.
    /// </summary>
    private void Throw(Tov_Property item, int count, Node? target)
    {
        const int MostPictures = 7;
        const float FirstJump = 40, FartherEachTime = 5, Rise = 90;
        const float JumpSeconds = 0.35f, LaterEachTime = 0.05f;
        for (int i = 0; i < Math.Min(count, MostPictures); i++)
        {
            Picture piece = CopyOf(gift);
            piece.Sprite = ItemIcon.Sprite(item);
            Vector2 direction = count == 1 ? Vector2.UnitY : Direction(i);
            Vector2 start = direction * (FirstJump + (FartherEachTime * i));
            Vector2 end = target == null ? start + new Vector2(0, Rise) : centre.ToLocal(OnScreen(target));
            StartRoutine(Fly(piece, start, end, JumpSeconds + (i * LaterEachTime), fades: target == null));
        }
    }

    /// <summary>Lets one of the goods jump out of the burst to where its flight starts, and fly from there to its end.</summary>
    private static IEnumerator<Wait> Fly(Picture piece, Vector2 start, Vector2 end, float jumpSeconds, bool fades)
    {
        const float FlightSeconds = 0.45f, Shrinking = 0.3f;
        IEnumerable<Wait> jump = Over(jumpSeconds, part =>
        {
            piece.Node.LocalPosition = start * EaseOut(part);
            piece.Node.LocalScale = new Vector2(EaseOut(part));
        });
        IEnumerable<Wait> flight = Over(FlightSeconds, part =>
        {
            // It gets faster on its way, and rises later than it moves across, so that it flies in a curve.
            float across = float.Lerp(start.X, end.X, part * part);
            float height = float.Lerp(start.Y, end.Y, part * part * part);
            piece.Node.LocalPosition = new Vector2(across, height);
            piece.Node.LocalScale = new Vector2(1 - (Shrinking * part));
            piece.Colour = Colour.White with { A = fades ? 1 - (part * part) : 1 };
        });
        foreach (Wait frame in jump.Concat(flight))
        {
            yield return frame;
        }

        piece.Node.Destroy();
    }

    /// <summary>
    /// The direction in which a piece flies. Turning by the golden angle (in radians) from one to the next spreads any number of pieces evenly, without
    /// using up the stage's random numbers.
    /// </summary>
    private static Vector2 Direction(int index)
    {
        const float GoldenAngle = 2.4f;
        return new Vector2(MathF.Sin(index * GoldenAngle), MathF.Cos(index * GoldenAngle));
    }

    /// <summary>How far something has come after a part of its time, if it begins fast and slows down as it arrives.</summary>
    private static float EaseOut(float part) => 1 - MathF.Pow(1 - part, 3);

    /// <summary>Calls the step once a frame with the part of the time that has passed, up to 1. It goes on while the game is paused.</summary>
    private static IEnumerable<Wait> Over(float seconds, Action<float> step)
    {
        for (float time = 0; time < seconds; time += Clock.FrameTime)
        {
            step(time / seconds);
            yield return Wait.Frame;
        }

        step(1);
    }
}
