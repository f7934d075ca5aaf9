using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>An effect that plays once and is gone: back in its pool, or destroyed.</summary>
public sealed class PassingEffect : Component
{
    /// <summary>Set by whoever took it from a pool.</summary>
    [State]
    public string poolName = "";

    /// <summary>Raised by the last moment of its clip.</summary>
    public void EffectEnd() => Tov_Utility.Destroy(Node, poolName);
}
