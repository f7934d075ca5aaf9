using System.Diagnostics;
using Microsoft.Xna.Framework.Audio;

namespace Stagecraft;

/// <summary>
/// The way to the speakers, and the mixer before it: what sounds together never grows louder than a card can play, and music steps back behind great
/// moments. Without a sound card everything goes on, silently.
/// </summary>
public sealed class SoundDesk : IDisposable
{
    /// <summary>Gain of the whole output. It leaves room for many sounds at once.</summary>
    private const float Headroom = 0.63f;

    /// <summary>If more effects than this sound at once, each new one is softer.</summary>
    private const int Crowd = 6;

    /// <summary>Effects that last longer than these seconds are jingles and other great moments. The shortest of them takes 1.4 seconds.</summary>
    private const float GreatMoment = 1.39f;

    /// <summary>The music's share behind a great moment, and the seconds that it takes to step back and to return.</summary>
    private const float Behind = 0.4f, StepBack = 0.1f, Return = 0.8f;

    /// <summary>The number of tunes that are kept besides those that play. Each takes over ten megabytes.</summary>
    private const int SpareTunes = 2;

    /// <summary>The longest time that counts as passed between two frames. After a pause the volumes would jump otherwise.</summary>
    private const float LongestStep = 0.1f;

    private static readonly Lock Card = new();

    /// <summary>Whether there turned out to be no sound card.</summary>
    private static bool hasFailed;

    /// <summary>The sounds that are made or being made, both effects and tunes.</summary>
    private readonly Dictionary<SoundClip, Task<SoundEffect>> sounds = [];

    /// <summary>The tunes among <see cref="sounds"/>. The one that was needed last stands at the end.</summary>
    private readonly List<SoundClip> tunes = [];

    private readonly List<Voice> voices = [];
    private long lastFrame = Stopwatch.GetTimestamp();

    /// <summary>The present share of the music's volume, from <see cref="Behind"/> to 1.</summary>
    private float musicShare = 1;

    /// <summary>Whether anything sounds. A window switches it on, while tests and pictures stay silent.</summary>
    public bool IsOn { get; set; }

    /// <summary>Whether nothing is heard although every sound goes on.</summary>
    public bool IsHushed { get; set; }

    private bool IsSilent => !IsOn || hasFailed;

    /// <summary>Begins to make a sound that is needed soon. Returns whether it is made already, so that it would begin at once.</summary>
    public bool Prepare(SoundClip clip) => IsSilent || Make(clip).IsCompleted;

    /// <summary>Plays a sound as soon as it is made. Returns null where nothing sounds.</summary>
    /// <param name="clip">The sound.</param>
    /// <param name="loop">Whether it begins anew until it is stopped.</param>
    /// <param name="volume">From 0 to 1.</param>
    /// <param name="beside">A clip that begins in the same frame, so this one waits until both are made.</param>
    internal Voice? Start(SoundClip clip, bool loop, float volume, SoundClip? beside = null)
    {
        if (IsSilent)
        {
            return null;
        }

        var voice = new Voice(clip, beside, loop) { Volume = volume };
        voices.Add(voice);

        // A sound that is made already begins in this frame.
        Advance();
        return voice;
    }

    /// <summary>Starts what has been made meanwhile, mixes, and forgets what has ended.</summary>
    internal void Advance()
    {
        float passed = Math.Min(LongestStep, (float)Stopwatch.GetElapsedTime(lastFrame).TotalSeconds);
        lastFrame = Stopwatch.GetTimestamp();
        bool isGreat = voices.Exists(static voice => voice is { IsHeardEffect: true, Clip.Length: > GreatMoment });

        // In a great moment the music's share falls from 1 to Behind within the time StepBack. Afterwards it rises again within the time Return.
        float fullWaysInASecond = isGreat ? -1 / StepBack : 1 / Return;
        musicShare = Math.Clamp(musicShare + (passed * (1 - Behind) * fullWaysInASecond), Behind, 1);
        for (int i = voices.Count - 1; i >= 0; i--)
        {
            Voice voice = voices[i];
            if (!voice.HasEnded && !voice.HasBegun && TryMake(voice))
            {
                Begin(voice);
            }

            float gain = voice.IsMusic ? Headroom * musicShare : Headroom;
            voice.Mix(passed, IsHushed ? 0 : gain);
            if (voice.HasEnded)
            {
                voices.RemoveAt(i);
                voice.Dispose();
            }
        }
    }

    public void Dispose()
    {
        foreach (Voice voice in voices)
        {
            voice.Stop(seconds: 0);
            voice.Dispose();
        }

        voices.Clear();
        foreach (SoundClip clip in sounds.Keys.ToArray())
        {
            Release(clip);
        }
    }

    /// <summary>Makes the sound of a voice on another thread. Returns whether that is done, also for the clip that begins beside it.</summary>
    private bool TryMake(Voice voice) => Make(voice.Clip).IsCompleted && (voice.Beside == null || Make(voice.Beside).IsCompleted);

    /// <summary>The finished sound, or the work on it, which begins here if nobody has asked for the clip before.</summary>
    private Task<SoundEffect> Make(SoundClip clip)
    {
        if (!sounds.TryGetValue(clip, out Task<SoundEffect>? sound))
        {
            sounds[clip] = sound = clip.Render(Load);
            if (clip.IsTune)
            {
                ReleaseTunes();
            }
        }

        if (clip.IsTune && (tunes.Count == 0 || !tunes[^1].Equals(clip)))
        {
            tunes.Remove(clip);
            tunes.Add(clip);
        }

        return sound;
    }

    /// <summary>Hands the samples to the card, whose library must not be opened by two at once.</summary>
    private static SoundEffect Load(RenderedSound sound)
    {
        lock (Card)
        {
            return new SoundEffect(sound.Samples, Synth.Samples.Rate, sound.Channels == 2 ? AudioChannels.Stereo : AudioChannels.Mono);
        }
    }

    /// <summary>Lets go of the tunes that have been unused for longest.</summary>
    private void ReleaseTunes()
    {
        bool IsUsed(SoundClip tune) => voices.Exists(voice => tune.Equals(voice.Clip) || tune.Equals(voice.Beside));
        SoundClip[] unused = [.. tunes.Where(tune => sounds[tune].IsCompleted && !IsUsed(tune))];
        foreach (SoundClip tune in unused.SkipLast(SpareTunes))
        {
            tunes.Remove(tune);
            Release(tune);
        }
    }

    /// <summary>Forgets a sound and frees its memory, if need be as soon as it is made.</summary>
    private void Release(SoundClip clip)
    {
        sounds.Remove(clip, out Task<SoundEffect>? sound);
        sound!.ContinueWith(
            static made => made.Result.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion | TaskContinuationOptions.ExecuteSynchronously);
    }

    /// <summary>Lets a voice sound whose clip is made. If there is no sound card, this finds out.</summary>
    private void Begin(Voice voice)
    {
        try
        {
            // In a crowd each voice takes its share of the power, which goes with the square of the volume.
            int effectCount = voices.Count(static other => other.IsHeardEffect);
            float share = voice.Loops ? 1 : MathF.Sqrt(Math.Min(1, (float)Crowd / (effectCount + 1)));
            voice.Begin(Make(voice.Clip).GetAwaiter().GetResult(), share);
        }
        catch (NoAudioHardwareException)
        {
            hasFailed = true;
            voice.Stop(seconds: 0);
            Log.Info("There is no sound card; the game goes on silently.");
        }
        catch (Exception fault) when (fault is InstancePlayLimitException or InvalidOperationException or DllNotFoundException or ArgumentException)
        {
            Log.Warn($"Sound {voice.Clip.Name} can't be played: {fault.Message}");
            voice.Stop(seconds: 0);
        }
    }
}
