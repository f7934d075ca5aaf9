using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>An effect that plays once and is gone: back in its pool, or destroyed.</summary>
public sealed class PassingEffect : Component
{
    /// <summary>Belongs to a larger effect, which goes as a whole and may be shown again.</summary>
    [Field]
    public bool IsPart { get; set; }

    /// <summary>The pool to which it goes back; empty when it is destroyed instead.</summary>
    [State]
    public string poolName = "";

    /// <summary>Called by the last moment of its clip.</summary>
    public void EffectEnd()
    {
        if (!IsPart)
        {
            Tov_Utility.Destroy(Node, poolName);
        }
    }
}
