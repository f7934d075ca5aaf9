using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The speech bubble of the town: one hero speaks at a time, and it follows.</summary>
public sealed class HeroLine : Component
{
    private const float Life = 3;

    /// <summary>From the head to the bubble's tip, in world units.</summary>
    private static readonly Vector2 AboveHead = new(0, 0.15f);

    public Text text;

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

    private void Follow()
    {
        if (speaker.Exists())
        {
            Node head = speaker.anim.Node.Find("unit/unit_life") ?? speaker.Node;
            OverTarget.Hold(Node, head.Position + AboveHead);
        }
        else
        {
            Node.SetActive(false);
        }
    }
}
