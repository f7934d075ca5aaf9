using System.Globalization;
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

    /// <summary>The place of the bubble, in world units from its target.</summary>
    private static readonly Vector2 Offset = new(0, -0.25f);

    public Picture messageBack;
    public Text message;

    /// <summary>The number of the group's first picture.</summary>
    public int type;

    /// <summary>The number of pictures in the group.</summary>
    public int maxCount;

    /// <summary>What the bubble follows. It must be set before anything is shown.</summary>
    [State]
    public Node? target;

    /// <summary>Shows an emoticon.</summary>
    /// <param name="animType">The clip with which the bubble opens.</param>
    /// <param name="showTime">The game seconds for which the bubble shows, or 0 for ever.</param>
    public void SetObject(int animType, int showTime) => Show($"Emoticon{Chance.Whole(0, Emoticons):00}", "", animType, showTime);

    public void SetObject(string msg, int animType, int showTime) => Show(null, msg, animType, showTime);

    /// <summary>Shows one of the group's pictures.</summary>
    public void SetObject() => Show($"{Chance.Whole(0, maxCount) + type:0000}", "", Pops, 1);

    public void SetEventObject() => ShowEvent(Chance.Whole(0, maxCount), Pops);

    public void SetEventObject(int num)
    {
        if (num < maxCount)
        {
            ShowEvent(num, Cheers);
        }
    }

    /// <summary>Has no effect: the enemy's bubbles look like the player's.</summary>
    public void SetEnemyBubble()
    {
    }

    public void SetPosition()
    {
        if (target.Exists())
        {
            OverTarget.Hold(Node, target.Position + Offset);
        }
    }

    private void ShowEvent(int number, int animType) =>
        Show(string.Create(CultureInfo.InvariantCulture, $"event{type}_{number:00}"), "", animType, 1);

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
        for (float end = Stage.Clock.Time + delay; Stage.Clock.Time < end;)
        {
            SetPosition();
            yield return Wait.Frame;
        }

        Node.Destroy();
    }
}
