using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The celebration of a reward: a burst of light and paper with its sound, and the goods flying to where they go. It lies above all popups,
/// takes no presses, outlives the screen that started it and credits nothing. Its template is <c>interface/flourish</c>.
/// </summary>
public sealed partial class Flourish : Component
{
    /// <summary>The parent of everything that moves. It is put where the reward was claimed.</summary>
    public Node centre;

    public Picture rays;

    /// <summary>The models of a paper scrap and of a flying item.</summary>
    public Picture scrap, gift;

    public Colour[] scrapColours = [];

    /// <summary>The mailbox, which appears for goods that come by letter.</summary>
    public Node mailbox;

    /// <summary>Whether all scraps fly upwards instead of to all sides.</summary>
    private bool fliesUp;

    /// <summary>Shows light and paper with a sound, but no goods: for something that the player has bought, improved or sent.</summary>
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
        Purse? purse = Uppermost<Purse>(purse => purse.item == item);
        BeginGift(from, sound)?.Throw(item, count, purse?.icon.Node);
    }

    /// <summary>Shows goods that come by letter. They fly to the screen's button for the mailbox. Where there is none, a mailbox appears for them.</summary>
    public static void ToMailbox(Node from, Tov_Property item, int count, SoundId sound = SoundId.Reward)
    {
        Node? button = Uppermost<MailboxButton>(static _ => true)?.Node;
        if (BeginGift(from, sound) is { } flourish)
        {
            flourish.mailbox.SetActive(button == null);
            flourish.Throw(item, count, button ?? flourish.mailbox);
        }
    }

    /// <summary>Shows goods that fly to a place on the screen.</summary>
    public static void To(Node target, Node from, Tov_Property item, int count) => BeginGift(from, SoundId.Reward)?.Throw(item, count, target);

    /// <summary>The component that the player sees, if several screens show such a one: that on the screen that lies on top.</summary>
    private static T? Uppermost<T>(Func<T, bool> isMeant)
        where T : Component =>
        Stage.Current.Roots.SelectMany(static root => root.GetAllBelow<T>()).Where(isMeant).MaxBy(static found => found.Node.GetAbove<Canvas>()?.Order);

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
        flourish.Play();
        return flourish;
    }

    /// <summary>The middle of an object as a point of the screen, wherever the object lies.</summary>
    private static Vector2 OnScreen(Node node)
    {
        Vector2 middle = node.ToWorld(node.Place?.Area.Centre ?? Vector2.Zero);
        bool isOnScreen = node.GetAbove<Canvas>() != null;
        return !isOnScreen && Stage.Current.Screen.MainCamera is { } camera ? camera.WorldToScreen(middle) : middle;
    }

    /// <summary>Plays the burst, and then removes the flourish.</summary>
    private void Play()
    {
        const int Scraps = 26;
        const float BurstSeconds = 1.1f;

        // The last of the goods reach the mailbox as the burst ends, so it shows a little longer. It fades in the second half of that time.
        const float MailboxSeconds = 0.45f;
        Picture[] scraps = [.. Enumerable.Range(0, Scraps).Select(_ => CopyOf(scrap))];
        StartRoutine(Steps());

        IEnumerator<Wait> Steps()
        {
            IEnumerable<Wait> burst = Over(BurstSeconds, part => ShowBurst(scraps, part));
            IEnumerable<Wait> fading = Over(MailboxSeconds, part => Get<FadeGroup>()!.Alpha = Math.Min(1, 2 - (2 * part)));
            foreach (Wait frame in burst.Concat(fading))
            {
                yield return frame;
            }

            Node.Destroy();
        }
    }

    private Picture CopyOf(Picture model) => Stage.Copy(model.Node, centre, before: static copy => copy.SetActive(true)).Get<Picture>()!;
}
