using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Hides the stage until its clip has drawn it aside.</summary>
public sealed class Curtain : Component
{
    /// <summary>Raised by the clip's last frame.</summary>
    public void Opened() => Node.Destroy();
}
