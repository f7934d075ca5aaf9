namespace Stagecraft;

/// <summary>Plays one clip at a time. A clip takes its time also where nobody can hear it.</summary>
public sealed class SoundPlayer : Component
{
    private long started;
    private bool isOn;
    private IVoice? voice;
    private float volume = 1;

    [Field]
    public SoundClip? Clip { get; set; }

    /// <summary>From 0 to 1, also while it plays.</summary>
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

    [Field]
    public bool Loop { get; set; }

    [Field]
    public bool PlaysWhenEnabled { get; set; }

    /// <summary>Pausing the game stops no sound, so its length counts in frames.</summary>
    public bool IsPlaying => isOn && (Loop || (Stage.Clock.Frame - started) * Clock.FrameTime < Clip!.Length);

    public void Play()
    {
        Stop();
        if (Clip != null)
        {
            isOn = true;
            started = Stage.Clock.Frame;
            voice = Stage.Sound.Start(Clip, Loop, volume);
        }
    }

    public void Stop()
    {
        isOn = false;
        voice?.Stop();
        voice = null;
    }

    protected internal override void OnEnabled()
    {
        if (PlaysWhenEnabled)
        {
            Play();
        }
    }

    protected internal override void OnDisabled() => Stop();
}
