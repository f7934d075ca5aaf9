using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The mark of a critical hit. It stays at the place of the hit, and fades.</summary>
public sealed class Tov_CriticalEffect : Component
{
    /// <summary>The seconds for which the mark stands. It then takes the same time to fade.</summary>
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
        float began = Stage.Clock.Time;
        float passed = 0;
        while (passed < Hold)
        {
            if (img.Exists())
            {
                img.Colour = Colour.White.WithAlpha(Math.Max(0, 1 - (passed / Hold)));
            }

            yield return Wait.Frame;
            passed = Stage.Clock.Time - began;
        }

        Node.Destroy();
    }
}
