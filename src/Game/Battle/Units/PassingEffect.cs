using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>An effect that plays once and then goes back to its pool or is destroyed.</summary>
public sealed class PassingEffect : Component
{
    /// <summary>Whether this is a part of a larger effect, which disappears as a whole and may be shown again.</summary>
    [Field]
    public bool IsPart { get; set; }

    /// <summary>The pool to which the effect goes back. If it is empty, the effect is destroyed.</summary>
    [State]
    public string poolName = "";

    /// <summary>Ends the effect. The last frame of its clip calls it.</summary>
    public void EffectEnd()
    {
        if (!IsPart)
        {
            Tov_Utility.Destroy(Node, poolName);
        }
    }
}
