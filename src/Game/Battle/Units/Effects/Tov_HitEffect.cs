using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The spark of a blow.</summary>
public sealed class Tov_HitEffect : Component
{
    public Animator? anim;

    /// <summary>Where it goes back to; empty when it is destroyed.</summary>
    [State]
    public string poolName = "";

    /// <summary>Number of looks.</summary>
    public int maxType;

    public void Show()
    {
    }
}
