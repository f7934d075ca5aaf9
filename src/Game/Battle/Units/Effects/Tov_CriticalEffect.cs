using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The mark of a critical hit. It stays where the blow fell, and fades.</summary>
public sealed class Tov_CriticalEffect : Component
{
    /// <summary>Seconds for which the mark stands, and then the same time again in which it fades.</summary>
    private const float Hold = 0.5f;

    [State]
    public Node? target;

    public SpriteView? img;

    public void SetCritical()
    {
        if (target.Exists())
        {
            Node.Position = target.Position;
            StartRoutine(Anim());
        }
    }

    private IEnumerator<Wait> Anim()
    {
        yield return Wait.Seconds(Hold);
        for (float began = Stage.Clock.Time; Stage.Clock.Time - began is var passed && passed < Hold;)
        {
            if (img.Exists())
            {
                img.Colour = Colour.Clear.WithAlpha(Math.Max(0, 1 - (passed / Hold)));
            }

            yield return Wait.Frame;
        }

        Node.Destroy();
    }
}
