using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>An effect that plays once and is gone: back in its pool, or destroyed.</summary>
public sealed class PassingEffect : Component
{
    /// <summary>Belongs to a larger effect, which goes as a whole and may be shown again.</summary>
    [Field]
    public bool IsPart { get; set; }

    /// <summary>Set by whoever took it from a pool.</summary>
    [State]
    public string poolName = "";

    /// <summary>Raised by the last moment of its clip.</summary>
    public void EffectEnd()
    {
        if (!IsPart)
        {
            Tov_Utility.Destroy(Node, poolName);
        }
    }
}
