using Stagecraft;

/// <summary>One player of the pool, beside the component that makes the sound.</summary>
public sealed class kAudio : Component
{
    [State]
    public int id;

    [State]
    public bool bLoop;

    public float volume = 1;

    [State]
    public Action<Node>? actionPlayEndEvent;

    /// <summary>Whether no sound plays. Reserved: nothing reads it.</summary>
    public bool bPlayEnd => audioSource is not { IsPlaying: true };

    private SoundPlayer? audioSource;

    public void SetAudio(int id, SoundClip clip, bool loop)
    {
        audioSource ??= Get<SoundPlayer>() ?? Node.Add<SoundPlayer>();
        audioSource.Clip = clip;
        this.id = id;
        bLoop = loop;
    }

    /// <summary>
    /// Plays the sound. A sound that plays once gives its player back after its length in game time. If game time runs faster, the rest is still heard. While
    /// game time stands still, the player isn't given back, and the sound counts as playing. A repeating sound keeps its player.
    /// </summary>
    public void PlaySound()
    {
        if (audioSource is not { Clip: { } clip })
        {
            return;
        }

        audioSource.Loop = bLoop;
        audioSource.Volume = volume;
        audioSource.Play();
        if (!bLoop)
        {
            After(clip.Length, () =>
            {
                audioSource.LetRing();
                actionPlayEndEvent?.Invoke(Node);
            });
        }
    }
}
