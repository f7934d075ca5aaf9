using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A bubble over a unit: an emoticon, a picture or a text.</summary>
public sealed class Tov_BubbleObject : Component
{
    // The numbers of the clips with which a bubble opens.
    internal const int Pops = 1;
    internal const int Cheers = 2;

    /// <summary>The number of emoticons.</summary>
    private const int Emoticons = 18;

    /// <summary>The place of the bubble, in world units from its target: a little lower than that, since it is mostly a point above a unit's head.</summary>
    private static readonly Vector2 Offset = new(0, -0.25f);

    /// <summary>The picture or the emoticon.</summary>
    public Picture messageBack;

    public Text message;

    /// <summary>What the bubble follows. It must be set before anything is shown.</summary>
    [State]
    public Node? target;

    /// <summary>Shows an emoticon.</summary>
    /// <param name="animType">The clip with which the bubble opens.</param>
    /// <param name="showTime">The game seconds for which the bubble shows, or 0 for ever.</param>
    public void SetObject(int animType, int showTime) => Show($"Emoticon{Chance.Whole(0, Emoticons):00}", "", animType, showTime);

    /// <summary>Shows a text in the same way.</summary>
    public void SetObject(string msg, int animType, int showTime) => Show(picture: null, msg, animType, showTime);

    /// <summary>Reserved: nothing calls it, since the enemy's bubbles look like the player's.</summary>
    public void SetEnemyBubble()
    {
    }

    /// <summary>Places the bubble over its target.</summary>
    public void SetPosition()
    {
        if (target.Exists())
        {
            OverTarget.Hold(Node, target.Position + Offset);
        }
    }

    /// <summary>Shows a picture or a text for some seconds, in which it follows its target. If they are 0, it stays for ever where it is.</summary>
    private void Show(string? picture, string words, int animType, int showTime)
    {
        messageBack.Node.SetActive(picture != null);
        if (picture != null)
        {
            messageBack.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("bubbleimage", picture);
        }

        message.Value = Text.Escape(words);
        Node.GetBelow<Animator>()?.SetNumber("type", animType);
        SetPosition();
        if (showTime > 0)
        {
            StartRoutine(Anim(showTime));
        }
    }

    /// <summary>Follows the unit for a while and then removes the bubble.</summary>
    private IEnumerator<Wait> Anim(float delay)
    {
        float end = Stage.Clock.Time + delay;
        while (Stage.Clock.Time < end)
        {
            SetPosition();
            yield return Wait.Frame;
        }

        Node.Destroy();
    }

    // The rest is reserved: no bubble shows a picture.

    /// <summary>
    /// Says which group of pictures the bubble's template stands for. It is the number of the event to which the pictures belong or, if there is no event,
    /// the number of the first picture.
    /// </summary>
    public int type;

    /// <summary>The number of pictures in that group.</summary>
    public int maxCount;

    /// <summary>Shows any picture of the group for a second.</summary>
    public void SetObject() => Show($"{Chance.Whole(0, maxCount) + type:0000}", "", Pops, showTime: 1);

    /// <summary>Shows any picture of the event's group for a second.</summary>
    public void SetEventObject() => ShowEvent(Chance.Whole(0, maxCount), Pops);

    /// <summary>Shows a certain picture of the event's group for a second, or nothing if there is none with this number.</summary>
    public void SetEventObject(int num)
    {
        if (num < maxCount)
        {
            ShowEvent(num, Cheers);
        }
    }

    private void ShowEvent(int number, int animType) =>
        Show($"event{type}_{number:00}", "", animType, showTime: 1);
}
