using Stagecraft;

// The music. One tune plays at a time, until another one takes its place or somebody ends the music.
//
// A tune can be asked to rest: while others play it only pauses, and later it goes on where it was. Therefore there are two players for tunes. musicPlayer
// has the tune that is heard, and restingPlayer one that has paused.
public abstract partial class kAudioManager<T>
{
    /// <summary>The seconds in which a tune fades out for another one or for a jingle.</summary>
    private const float Fade = 0.3f;

    /// <summary>Holds the paused tune. It is null until a tune has rested for the first time.</summary>
    private SoundPlayer? restingPlayer;

    /// <summary>The tune that comes next, as soon as the jingle is over. Null if the present one goes on.</summary>
    private (SoundClip Tune, SoundClip? Drums, bool Rests)? wanted;

    /// <summary>Whether the tune that is heard will rest when another one takes its place.</summary>
    private bool presentRests;

    /// <summary>The frame of the stage's clock at which the jingle ends.</summary>
    private long jingleEnd;

    /// <summary>Plays a tune again and again. One that plays already goes on undisturbed.</summary>
    /// <param name="clip">The tune, or null to end the music.</param>
    /// <param name="drums">The tune's drums, which are as long as the tune and run beside it. They are heard while <see cref="DrumsPlay"/> is on.</param>
    /// <param name="rests">Whether the tune waits while others play, and then goes on where it was.</param>
    public void PlayMusic(SoundClip? clip, SoundClip? drums = null, bool rests = false)
    {
        if (!musicEnable || musicPlayer == null)
        {
            return;
        }

        wanted = null;

        // The music is as loud as usual again, in case a battle's end has made it softer.
        loudnessGoal = 1;
        if (clip == null)
        {
            musicPlayer.Stop(Fade);
        }
        else if (!musicPlayer.IsPlaying || !clip.Equals(musicPlayer.Clip))
        {
            wanted = (clip, drums, rests);
            PlayWanted();
        }
    }

    protected override void OnUpdate()
    {
        PlayWanted();
        StepVolumes();
    }

    /// <summary>
    /// Plays the wanted tune, if there is one and no jingle plays: from its beginning, or from where it rested or a jingle has paused it.
    /// </summary>
    private void PlayWanted()
    {
        bool isJinglePlaying = Stage.Clock.Frame < jingleEnd;
        if (isJinglePlaying || wanted is not { } next)
        {
            return;
        }

        wanted = null;
        if (!next.Tune.Equals(musicPlayer!.Clip))
        {
            MakeRoom(next.Tune);
        }

        presentRests = next.Rests;
        SetMusicVolume();
        bool wasPaused = musicPlayer.IsPaused && next.Tune.Equals(musicPlayer.Clip);
        if (wasPaused)
        {
            musicPlayer.Resume(Fade);
        }
        else
        {
            musicPlayer.Loop = true;
            musicPlayer.Clip = next.Tune;
            musicPlayer.Beside = next.Drums;
            musicPlayer.Play();
        }
    }

    /// <summary>
    /// Stops the present tune, or lets it rest, so that <see cref="musicPlayer"/> can play the next one. If the present tune rests, or if the next one has
    /// rested, the two players change places.
    /// </summary>
    private void MakeRoom(SoundClip next)
    {
        if (presentRests)
        {
            musicPlayer!.Pause(Fade);
        }
        else
        {
            musicPlayer!.Stop(Fade);
        }

        bool hasNextRested = next.Equals(restingPlayer?.Clip);
        if (presentRests || hasNextRested)
        {
            (musicPlayer, restingPlayer) = (restingPlayer ?? Node.Add<SoundPlayer>(), musicPlayer);
        }
    }

    /// <summary>Plays a jingle, unless the effects are off, and then a tune.</summary>
    /// <param name="jingle">The number of the jingle's sound.</param>
    public void PlayAfter(int jingle, SoundClip? tune, SoundClip? drums = null)
    {
        PlayAudio(jingle, loop: false);
        if (effectVolume > 0)
        {
            float length = audioClips?.GetValueOrDefault(jingle)?.audioClip?.Length ?? 0;
            jingleEnd = Stage.Clock.Frame + (long)MathF.Round(length * Clock.FramesPerSecond);
            musicPlayer?.Pause(Fade);
        }

        PlayMusic(tune, drums);
    }

    /// <summary>Goes back to the tune of the battle's land, softer and without its drums. Until now the boss's tune may have played.</summary>
    /// <param name="jingle">The number of a sound that comes first, if there is one.</param>
    /// <param name="tune">The land's tune.</param>
    /// <param name="drums">The tune's drums, which run along unheard.</param>
    public void EndBattle(int? jingle, SoundClip? tune, SoundClip? drums)
    {
        if (jingle is { } id)
        {
            PlayAfter(id, tune, drums);
        }
        else
        {
            PlayMusic(tune, drums);
        }

        DrumsPlay = false;
        loudnessGoal = Softer;
    }
}
