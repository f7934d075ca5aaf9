using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Hides the stage until its clip has drawn it aside, which waits until everything behind it can be drawn.</summary>
public sealed class Curtain : Component
{
    /// <summary>Frames after which it opens in any case.</summary>
    private const int LongestWait = 180;

    private long closed;

    private Animator Clip => Get<Animator>()!;

    /// <summary>Raised by the clip's last frame.</summary>
    public void Opened() => Node.Destroy();

    protected override void OnStarted()
    {
        closed = Stage.Clock.Frame;
        Clip.Speed = Stage.Screen.HasDrawnAll(closed) ? 1 : 0;
    }

    protected override void OnUpdate()
    {
        if (Clip.Speed == 0 && (Stage.Screen.HasDrawnAll(closed) || Stage.Clock.Frame > closed + LongestWait))
        {
            Clip.Speed = 1;
        }
    }
}
