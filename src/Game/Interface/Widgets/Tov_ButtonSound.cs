using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Gives the button or switch of its object a sound.</summary>
public sealed class Tov_ButtonSound : Component
{
    [SoundNumber]
    public int soundId;

    public void PlaySound() => Tov_SoundManager.Instance.PlayAudio(soundId, loop: false);

    protected override void OnStarted()
    {
        Get<Button>()?.Click.Add(PlaySound);
        Get<Toggle>()?.Changed.Add(PlaySound);
    }
}
