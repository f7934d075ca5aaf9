using Stagecraft;

/// <summary>Plays effects by number on a pool of players, and music on players of its own.</summary>
public abstract partial class kAudioManager<T> : kISingleton<T>
    where T : kAudioManager<T>, new()
{
    /// <summary>Players that are made at the start. More are made when all are busy.</summary>
    public int maxAudioSource = 10;

    // From 0 to 1, as the player has set them.
    public float musicVolume = 1;
    public float effectVolume = 1;

    public SoundPlayer? musicPlayer;

    /// <summary>Whether there is any music, and whether there are any effects. Nothing switches them off: players set the volumes to 0.</summary>
    public bool musicEnable = true, audioEnable = true;

    /// <summary>The sounds by their numbers, or null until they are loaded.</summary>
    [State]
    public Dictionary<int, kAudioClip>? audioClips;

    /// <summary>The players that make a sound now.</summary>
    [State]
    public List<Node> activeAudio = [];

    /// <summary>The players that wait for a sound.</summary>
    [State]
    public LinkedList<Node> loadAudio = [];

    /// <summary>
    /// Begins with an empty pool, as at each login. Players that still make a sound are removed when it is over. Subclasses also load <see cref="audioClips"/>
    /// anew.
    /// </summary>
    public virtual void Init()
    {
        foreach (Node idle in loadAudio)
        {
            idle.Destroy();
        }

        loadAudio = [];
        activeAudio = [];
    }

    /// <summary>Makes another player, or returns null if the manager can't.</summary>
    public virtual Node? LoadAudio() => null;

    /// <summary>
    /// Plays a sound, unless the effects are off, the sound is unknown, or it already plays as often as it may. While the game is paused, every sound that has
    /// begun goes on counting. So a pause soon silences the buttons on its panel.
    /// </summary>
    /// <param name="loop">Whether the sound repeats. No sound does, since nothing would end it.</param>
    public void PlayAudio(int id, bool loop)
    {
        if (!audioEnable || audioClips?.GetValueOrDefault(id) is not { } clip)
        {
            return;
        }

        if (clip.playingCount >= clip.maxPlayCount || clip.audioClip is not { } sound)
        {
            return;
        }

        Node? player = TakePlayer();
        if (player?.Get<kAudio>() is not { } audio)
        {
            return;
        }

        activeAudio.Add(player);
        clip.playingCount++;
        audio.SetAudio(id, sound, loop);
        audio.actionPlayEndEvent = AudioPlayEnd;
        audio.volume = effectVolume;
        audio.PlaySound();
    }

    /// <summary>Takes a player that waits, or makes one if all are busy.</summary>
    private Node? TakePlayer()
    {
        if (loadAudio.First?.Value is not { } waiting)
        {
            return LoadAudio();
        }

        loadAudio.RemoveFirst();
        waiting.SetActive(true);
        return waiting;
    }

    public virtual void AudioPlayEnd(Node player)
    {
        // The player is from before the last Init, so it doesn't belong to the pool any more, and the newly loaded sounds don't count it.
        if (!activeAudio.Remove(player))
        {
            player.Destroy();
            return;
        }

        if (player.Get<kAudio>() is { } audio && audioClips?.GetValueOrDefault(audio.id) is { playingCount: > 0 } clip)
        {
            clip.playingCount--;
        }

        player.SetActive(false);
        loadAudio.AddLast(player);
    }
}
