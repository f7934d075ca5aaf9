using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The speech bubble of the town. One hero speaks at a time, and the bubble follows that hero.</summary>
public sealed class HeroLine : Component
{
    /// <summary>The seconds for which the bubble shows.</summary>
    private const float Life = 3;

    /// <summary>The place of the bubble's tip, as a part of its width.</summary>
    private const float Tip = 0.16f;

    /// <summary>The way from the hero's head to the bubble's tip, in world units.</summary>
    private static readonly Vector2 AboveHead = new(0, 0.15f);

    /// <summary>Beyond this part of the screen's width the bubble lies to the left of the speaker.</summary>
    private const float Turn = 0.75f;

    public Text text;

    /// <summary>The bubble, whose tip points to the left.</summary>
    public Picture bubble;

    private Tov_Soldier? speaker;
    private Routine? ending;

    public void Say(Tov_Soldier hero, string words)
    {
        speaker = hero;
        text.Value = words;
        Node.SetActive(true);
        Follow();
        ending?.Stop();
        ending = After(Life, () => Node.SetActive(false));
    }

    protected override void OnLateUpdate() => Follow();

    /// <summary>Ends the line when the player leaves the lobby, since it wouldn't end by itself any more.</summary>
    protected override void OnDisabled() => Node.SetActive(false);

    private void Follow()
    {
        if (speaker.Exists())
        {
            // Models mark the point above the head, where a battle shows the unit's life.
            Node head = speaker.anim.Node.Find("unit/unit_life") ?? speaker.Node;
            OverTarget.Hold(Node, head.Position + AboveHead);

            // The anchor is now at the speaker's place on the screen, in parts of its size.
            Place place = Node.UsePlace();
            bubble.FlipX = place.AnchorMin.X > Turn;
            place.Pivot = new Vector2(bubble.FlipX ? 1 - Tip : Tip, 0);
        }
        else
        {
            Node.SetActive(false);
        }
    }
}
