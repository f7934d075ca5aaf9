using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The celebration of a reward: a burst of light and paper with its sound, and the goods flying to where they go. It lies above all popups,
/// takes no presses, outlives the screen that started it and credits nothing. Its template is <c>interface/flourish</c>.
/// </summary>
public sealed class Flourish : Component
{
    /// <summary>The number of paper scraps, and the highest number of pictures that fly for the goods.</summary>
    private const int Scraps = 26, MostGoods = 7;

    /// <summary>The seconds that the burst takes, that each of the goods takes to jump out of it and to fly away, and that lie between two goods.</summary>
    private const float BurstTime = 1.1f, JumpTime = 0.35f, FlightTime = 0.45f, GoodsInterval = 0.05f;

    /// <summary>The seconds for which the mailbox still shows after the burst. The last of the goods reach it just as the burst ends.</summary>
    private const float MailboxTime = 0.45f;

    /// <summary>Turning by the golden angle (in radians) spreads any number of pieces evenly, without using up the stage's random numbers.</summary>
    private const float GoldenAngle = 2.4f;

    // The burst. Lengths are in units of the screen.

    /// <summary>The light begins at this size and turns by so many degrees while it grows.</summary>
    private const float FirstLight = 0.3f, LightTurn = 50;

    /// <summary>The distance that the first scrap flies, and by how much the last one flies farther.</summary>
    private const float ScrapReach = 70, ReachGrowth = 130;

    /// <summary>Scraps are thrown up with this speed, and gravity pulls them down by this much until the burst ends.</summary>
    private const float ThrowSpeed = 60, ScrapFall = 130;

    /// <summary>The degrees by which a scrap turns during the burst, and the radians by which it flips over.</summary>
    private const float ScrapTurn = 400, ScrapFlip = 12;

    /// <summary>The degrees between the angles at which one scrap and the next begin.</summary>
    private const int AngleStep = 47;

    /// <summary>The distance that the first of the goods jumps, and by how much each of the next ones jumps farther.</summary>
    private const float GoodsReach = 40, GoodsGap = 5;

    /// <summary>The height to which goods rise that have no place to fly to.</summary>
    private const float GoodsRise = 90;

    /// <summary>The part of its size that each of the goods loses on its flight.</summary>
    private const float FlightShrink = 0.3f;

    /// <summary>The parent of everything that moves. It is put where the reward was claimed.</summary>
    public Node centre;

    public Picture rays;

    /// <summary>The models of a paper scrap and of a flying item.</summary>
    public Picture scrap, good;

    public Colour[] scrapColours = [];

    /// <summary>The mailbox, which appears for goods that come by letter.</summary>
    public Node mailbox;

    /// <summary>Whether all scraps fly upwards instead of to all sides.</summary>
    private bool fliesUp;

    /// <summary>Shows light and paper with a sound, but no goods: for a level, a star or a forged piece.</summary>
    public static void Burst(Node at, SoundId sound = SoundId.Reward) => Begin(at, sound);

    /// <summary>
    /// Shows paper with a sound, but no light, for a picture that has a light of its own behind it. All paper flies up, since there are words below.
    /// </summary>
    public static void Confetti(Node at, SoundId sound = SoundId.Reward)
    {
        if (Begin(at, sound) is { } flourish)
        {
            flourish.rays.Node.SetActive(false);
            flourish.fliesUp = true;
        }
    }

    /// <summary>Shows goods that the player gets at once. They fly to their purse, or rise and fade when the screen shows none.</summary>
    public static void ToPurse(Node from, Tov_Property item, int count, SoundId sound = SoundId.Reward)
    {
        // Several screens may show such a purse. The player sees the one that lies on top.
        IEnumerable<Purse> purses = Stage.Current.Roots.SelectMany(static root => root.GetAllBelow<Purse>());
        Purse? uppermost = purses.Where(purse => purse.item == item).MaxBy(static purse => purse.Node.GetAbove<Canvas>()?.Order);
        BeginGift(from, sound)?.Throw(item, count, uppermost?.icon.Node);
    }

    /// <summary>Shows goods that come by letter.</summary>
    public static void ToMailbox(Node from, Tov_Property item, int count, SoundId sound = SoundId.Reward)
    {
        if (BeginGift(from, sound) is { } flourish)
        {
            flourish.mailbox.SetActive(true);
            flourish.Throw(item, count, flourish.mailbox);
        }
    }

    /// <summary>Shows goods that fly to a place on the screen, such as its own button for the mailbox.</summary>
    public static void To(Node target, Node from, Tov_Property item, int count) => BeginGift(from, SoundId.Reward)?.Throw(item, count, target);

    /// <summary>Turns a scrap of paper and flips it over. Every second one turns to the other side, and each begins at an angle of its own.</summary>
    /// <param name="scrap">The scrap.</param>
    /// <param name="index">Its place among all scraps.</param>
    /// <param name="turned">The turn so far in degrees.</param>
    /// <param name="flipped">The flip so far in radians.</param>
    public static void Tumble(Node scrap, int index, float turned, float flipped)
    {
        scrap.LocalRotation = new Vector3(0, 0, (index * AngleStep) + (index % 2 == 0 ? turned : -turned));
        scrap.LocalScale = new Vector2(1, MathF.Cos(index + flipped));
    }

    /// <summary>Begins a flourish with goods, and ends the present press, so that a double click doesn't ask for the same goods again.</summary>
    private static Flourish? BeginGift(Node from, SoundId sound)
    {
        Stage.Current.Input.NoteChange();
        return Begin(from, sound);
    }

    private static Flourish? Begin(Node at, SoundId sound)
    {
        Tov_SoundManager.Play(sound);
        if (Tov_AssetLoader.Instance.InstantiateFromFile("interface", "flourish")?.Get<Flourish>() is not { } flourish)
        {
            return null;
        }

        flourish.centre.Position = OnScreen(at);
        flourish.Scatter();
        return flourish;
    }

    /// <summary>The middle of an object as a point of the screen, wherever the object lies.</summary>
    private static Vector2 OnScreen(Node node)
    {
        Vector2 middle = node.ToWorld(node.Place?.Area.Centre ?? Vector2.Zero);
        bool isOnScreen = node.GetAbove<Canvas>() is { Kind: CanvasKind.Overlay };
        return !isOnScreen && Stage.Current.Screen.MainCamera is { } camera ? camera.WorldToScreen(middle) : middle;
    }

    private static Vector2 Direction(int index) => new(MathF.Sin(index * GoldenAngle), MathF.Cos(index * GoldenAngle));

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

    private Picture CopyOf(Picture model) => Stage.Copy(model.Node, centre, before: static copy => copy.SetActive(true)).Get<Picture>()!;

    /// <summary>Plays the burst, and then removes the flourish.</summary>
    private void Scatter()
    {
        Picture[] scraps = [.. Enumerable.Range(0, Scraps).Select(_ => CopyOf(scrap))];
        StartRoutine(Steps());

        IEnumerator<Wait> Steps()
        {
            IEnumerable<Wait> burst = Over(BurstTime, part => ShowBurst(scraps, part));

            // The mailbox fades in the second half of its time.
            IEnumerable<Wait> fading = Over(MailboxTime, part => Get<FadeGroup>()!.Alpha = Math.Min(1, 2 - (2 * part)));
            foreach (Wait frame in burst.Concat(fading))
            {
                yield return frame;
            }

            Node.Destroy();
        }
    }

    private void ShowBurst(Picture[] scraps, float part)
    {
        rays.Node.LocalScale = new Vector2(FirstLight + EaseOut(part));
        rays.Node.LocalRotation = new Vector3(0, 0, LightTurn * part);
        rays.Colour = rays.Colour with { A = 1 - (part * part) };
        foreach ((int i, Picture piece) in scraps.Index())
        {
            float reach = ScrapReach + (ReachGrowth * i / Scraps);
            float height = (ThrowSpeed * part) - (ScrapFall * part * part);
            Vector2 way = Direction(i);
            way.Y = fliesUp ? MathF.Abs(way.Y) : way.Y;
            piece.Node.LocalPosition = (way * reach * EaseOut(part)) + new Vector2(0, height);
            Tumble(piece.Node, i, part * ScrapTurn, part * ScrapFlip);

            // A scrap fades in the last quarter of the burst.
            piece.Colour = scrapColours[i % scrapColours.Length] with { A = Math.Min(1, 4 * (1 - part)) };
        }
    }

    /// <summary>Lets a few pictures of an item jump out of the burst and fly to their target, if there is one.</summary>
    private void Throw(Tov_Property item, int count, Node? target)
    {
        for (int i = 0; i < Math.Min(count, MostGoods); i++)
        {
            Picture piece = CopyOf(good);
            piece.Sprite = ItemIcon.Sprite(item);
            Vector2 start = count == 1 ? new Vector2(0, GoodsReach) : Direction(i) * (GoodsReach + (GoodsGap * i));
            Vector2 end = target == null ? start + new Vector2(0, GoodsRise) : centre.ToLocal(OnScreen(target));
            StartRoutine(Fly(piece, start, end, JumpTime + (i * GoodsInterval), fades: target == null));
        }
    }

    /// <summary>Lets one of the goods jump out of the burst to where its flight starts, and fly from there to its end.</summary>
    private static IEnumerator<Wait> Fly(Picture piece, Vector2 start, Vector2 end, float jumpTime, bool fades)
    {
        IEnumerable<Wait> jump = Over(jumpTime, part =>
        {
            piece.Node.LocalPosition = start * EaseOut(part);
            piece.Node.LocalScale = new Vector2(EaseOut(part));
        });
        IEnumerable<Wait> flight = Over(FlightTime, part =>
        {
            // It gets faster on its way, and rises later than it moves across, so that it flies in a curve.
            float across = float.Lerp(start.X, end.X, part * part);
            float height = float.Lerp(start.Y, end.Y, part * part * part);
            piece.Node.LocalPosition = new Vector2(across, height);
            piece.Node.LocalScale = new Vector2(1 - (FlightShrink * part));
            piece.Colour = Colour.White with { A = fades ? 1 - (part * part) : 1 };
        });
        foreach (Wait frame in jump.Concat(flight))
        {
            yield return frame;
        }

        piece.Node.Destroy();
    }
}
