using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>An effect that plays once and then disappears.</summary>
public sealed class PassingEffect : Component
{
    /// <summary>Whether this is a part of a larger effect, which disappears as a whole and may be shown again.</summary>
    [Field]
    public bool IsPart { get; set; }

    /// <summary>Ends the effect. The last frame of its clip calls it.</summary>
    public void EffectEnd()
    {
        if (!IsPart)
        {
            Node.Destroy();
        }
    }
}
