using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The background noise of a place, such as rain. It repeats while its object shows, at the volume of the effects.</summary>
public sealed class Ambience : Component
{
    public SoundClip clip;

    private SoundPlayer? player;

    protected override void OnEnabled()
    {
        player ??= Node.Add<SoundPlayer>();
        player.Clip = clip;
        player.Loop = true;
        player.Volume = Tov_SoundManager.Instance.effectVolume;
        player.Play();
    }

    protected override void OnUpdate() => player!.Volume = Tov_SoundManager.Instance.effectVolume;

    protected override void OnDisabled() => player?.Stop(fade: 0.3f);
}
