namespace Stagecraft;

/// <summary>Plays one clip at a time. A clip takes its time also where nobody can hear it.</summary>
public sealed class SoundPlayer : Component
{
    /// <summary>The frame in which the clip began. After a pause it is moved on by the length of the pause, which thus doesn't count as playing.</summary>
    private long started;

    private long pausedAt;

    private State state;
    private Voice? voice;
    private float volume = 1, besideVolume = 1;

    /// <summary>The length of the clip that plays.</summary>
    private float length;

    private enum State
    {
        Stopped,

        /// <summary>The clip was started. It may have come to its end since.</summary>
        Running,

        /// <summary>The clip waits for <see cref="Resume"/>.</summary>
        Paused,
    }

    [Field]
    public SoundClip? Clip { get; set; }

    /// <summary>The volume from 0 to 1. It can also be changed while the sound plays.</summary>
    [Field]
    public float Volume
    {
        get => volume;
        set
        {
            volume = Math.Clamp(value, 0, 1);
            voice?.Volume = volume;
        }
    }

    /// <summary>A tune as long as the clip, which runs in step with it. It begins when the clip is played.</summary>
    public SoundClip? Beside { get; set; }

    /// <summary>The volume of the tune beside the clip, from 0 to 1.</summary>
    public float BesideVolume
    {
        get => besideVolume;
        set
        {
            besideVolume = Math.Clamp(value, 0, 1);
            voice?.BesideVolume = besideVolume;
        }
    }

    /// <summary>Whether the clip begins anew until it is stopped. It must be set before <see cref="Play"/>.</summary>
    [Field]
    public bool Loop { get; set; }

    /// <summary>Whether the clip still plays. Pausing the game stops no sound, so its length counts in frames.</summary>
    public bool IsPlaying => state == State.Running && (Loop || (Stage.Clock.Frame - started) * Clock.FrameTime < length);

    /// <summary>Whether the sound waits for <see cref="Resume"/>.</summary>
    public bool IsPaused => state == State.Paused;

    public void Play()
    {
        Stop();
        if (Clip != null)
        {
            state = State.Running;
            started = Stage.Clock.Frame;
            length = Clip.Length;
            voice = Stage.Sound.Start(Clip, Beside, Loop, volume, besideVolume);
        }
    }

    /// <param name="fade">Seconds.</param>
    public void Stop(float fade = 0)
    {
        state = State.Stopped;
        voice?.Stop(fade);
        voice = null;
    }

    /// <param name="fade">Seconds.</param>
    public void Pause(float fade = 0)
    {
        if (state == State.Running)
        {
            state = State.Paused;
            pausedAt = Stage.Clock.Frame;
            voice?.Pause(fade);
        }
    }

    /// <summary>Goes on where it was paused.</summary>
    /// <param name="fade">Seconds.</param>
    public void Resume(float fade = 0)
    {
        if (IsPaused)
        {
            state = State.Running;
            started += Stage.Clock.Frame - pausedAt;
            voice?.Resume(fade);
        }
    }

    /// <summary>
    /// Lets the clip play to its end, whatever becomes of this component. Nobody can stop it afterwards, so it must neither loop nor be paused.
    /// </summary>
    public void LetRing()
    {
        state = State.Stopped;
        voice = null;
    }

    protected internal override void OnDisabled() => Stop();
}
