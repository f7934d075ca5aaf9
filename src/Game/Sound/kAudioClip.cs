using Stagecraft;

/// <summary>A sound that the manager knows. It is read when it is first played, and if that fails, it isn't tried again.</summary>
public sealed class kAudioClip(Func<SoundClip?> load)
{
    private readonly Lazy<SoundClip?> clip = new(load);

    /// <summary>How many of the sound may play at once.</summary>
    public int maxPlayCount;

    /// <summary>How many play now. A sound ends after its length in game time, so those that play when the game stands still go on counting.</summary>
    public int playingCount;

    public SoundClip? audioClip => clip.Value;
}
