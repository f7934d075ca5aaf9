using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Plays a sound whenever its object is shown.</summary>
public sealed class Tov_SoundEvent : Component
{
    [SoundNumber]
    public int soundId;

    /// <summary>How many sounds there are, of which one is played by chance. They stand in the sound list from <see cref="soundId"/> on.</summary>
    public int variants = 1;

    /// <summary>Whether the sound repeats. Reserved: no object sets it, since nothing would end the sound, not even hiding the object.</summary>
    public bool loop;

    /// <summary>The seconds until the sound plays.</summary>
    public float activeDelay;

    protected override void OnEnabled()
    {
        if (activeDelay == 0)
        {
            Play();
        }
        else
        {
            After(activeDelay, Play);
        }
    }

    private void Play() => Tov_SoundManager.Instance.PlayAudio(soundId + Chance.Whole(0, variants), loop);
}
