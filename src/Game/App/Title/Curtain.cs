using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The curtain before the title's stage or the opening's battle. Its clip draws it aside as soon as everything behind it can be drawn.</summary>
public sealed class Curtain : Component
{
    private PictureWait wait = null!;

    private Animator Clip => Get<Animator>()!;

    /// <summary>Removes the curtain. The last frame of its clip calls this.</summary>
    public void Opened() => Node.Destroy();

    protected override void OnStarted()
    {
        wait = new PictureWait(Stage);
        Clip.Speed = wait.IsOver ? 1 : 0;
    }

    protected override void OnUpdate()
    {
        if (Clip.Speed == 0 && wait.IsOver)
        {
            Clip.Speed = 1;
        }
    }
}
