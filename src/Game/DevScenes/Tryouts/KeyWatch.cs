using Stagecraft;

namespace Hollin.TovRPG.DevScenes;

/// <summary>Tells when a key goes down or up. Its owner asks once in each frame.</summary>
internal sealed class KeyWatch(string key)
{
    public bool IsHeld { get; private set; }

    /// <summary>Whether the key has gone down since the last question.</summary>
    public bool WentDown(Input input) => Changed(input) && IsHeld;

    /// <summary>Whether the key has gone down or up since the last question.</summary>
    public bool Changed(Input input)
    {
        bool wasHeld = IsHeld;
        IsHeld = input.Keys.Contains(key);
        return IsHeld != wasHeld;
    }
}
