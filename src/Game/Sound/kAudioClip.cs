using Stagecraft;

/// <summary>A sound that the manager knows. It is read when it is first played.</summary>
public sealed class kAudioClip(Func<SoundClip?> load)
{
    private SoundClip? clip;

    /// <summary>How many of the sound may play at once.</summary>
    public int maxPlayCount;

    public int playingCount;

    public SoundClip? audioClip => clip ??= load();
}
