using Microsoft.Xna.Framework.Audio;

namespace Stagecraft;

/// <summary>A sound on its way out.</summary>
internal interface IVoice
{
    float Volume { set; }

    void Stop();
}

/// <summary>The way to the speakers. Without a sound card everything goes on, silently.</summary>
public sealed class SoundDesk : IDisposable
{
    private static bool hasFailed;

    private readonly Dictionary<SoundClip, SoundEffect> effects = [];
    private readonly List<Voice> voices = [];

    /// <summary>A window switches it on; tests and pictures stay silent.</summary>
    public bool IsOn { get; set; }

    internal IVoice? Start(SoundClip clip, bool loop, float volume)
    {
        if (!IsOn || hasFailed)
        {
            return null;
        }

        var voice = new Voice(clip, loop) { Volume = volume };
        voices.Add(voice);
        Advance();
        return voice;
    }

    /// <summary>Starts what has been rendered meanwhile and forgets what has ended.</summary>
    internal void Advance()
    {
        for (int i = voices.Count - 1; i >= 0; i--)
        {
            Voice voice = voices[i];
            if (voice.HasEnded)
            {
                voices.RemoveAt(i);
                voice.Dispose();
            }
            else if (!voice.IsAudible && voice.Clip.Rendered.IsCompleted)
            {
                Begin(voice);
            }
        }
    }

    public void Dispose()
    {
        foreach (Voice voice in voices)
        {
            voice.Stop();
            voice.Dispose();
        }

        voices.Clear();
        foreach (SoundEffect effect in effects.Values)
        {
            effect.Dispose();
        }

        effects.Clear();
    }

    private void Begin(Voice voice)
    {
        try
        {
            if (!effects.TryGetValue(voice.Clip, out SoundEffect? effect))
            {
                RenderedSound sound = voice.Clip.Rendered.GetAwaiter().GetResult();
                effect = new SoundEffect(sound.Samples, Synth.Pitch.Rate, sound.Channels == 2 ? AudioChannels.Stereo : AudioChannels.Mono);
                effects[voice.Clip] = effect;
            }

            voice.Begin(effect);
        }
        catch (NoAudioHardwareException)
        {
            hasFailed = true;
            Log.Info("There is no sound card; the game goes on silently.");
        }
        catch (Exception fault) when (fault is InstancePlayLimitException or InvalidOperationException or DllNotFoundException or ArgumentException)
        {
            Log.Warn($"Sound {voice.Clip.Name} can't be played: {fault.Message}");
            voice.Stop();
        }
    }

    private sealed class Voice(SoundClip clip, bool loop) : IVoice, IDisposable
    {
        private SoundEffectInstance? instance;
        private float volume;
        private bool isStopped;

        public SoundClip Clip => clip;

        public bool IsAudible => instance != null;

        public bool HasEnded => isStopped || instance is { State: SoundState.Stopped };

        public float Volume
        {
            set
            {
                volume = value;
                instance?.Volume = value;
            }
        }

        public void Begin(SoundEffect effect)
        {
            instance = effect.CreateInstance();
            instance.IsLooped = loop;
            instance.Volume = volume;
            instance.Play();
        }

        public void Stop()
        {
            isStopped = true;
            instance?.Stop();
        }

        public void Dispose() => instance?.Dispose();
    }
}
