using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Makes units see-through that stand before a hero at work.</summary>
public sealed class Tov_SpriteOverlap : Component
{
    public bool bCheckStack;

    [State]
    public List<Node> overlaps = [];

    public bool CheckOverlap
    {
        get => bCheckStack;
        set => bCheckStack = value;
    }

    public void Reset()
    {
    }
}
