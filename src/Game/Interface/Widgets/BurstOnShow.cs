using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Celebrates its object with a <see cref="Flourish"/> when it first shows.</summary>
public sealed class BurstOnShow : Component
{
    public SoundId sound = SoundId.Reward;

    protected override void OnStarted() => Flourish.Confetti(Node, sound);
}
