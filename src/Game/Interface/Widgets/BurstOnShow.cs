using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Throws paper over its object when it first shows, and plays a sound.</summary>
public sealed class BurstOnShow : Component
{
    public SoundId sound = SoundId.Reward;

    protected override void OnStarted() => Flourish.Confetti(Node, sound);
}
