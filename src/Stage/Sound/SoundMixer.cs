namespace Stagecraft;

/// <summary>
/// Mixes what sounds together: it leaves room for many sounds at once, and lets the music step back behind great moments. All happens on the thread that has
/// opened the sound card.
/// </summary>
/// <param name="tellFault">Is told of sounds that can't be played, each of them once.</param>
internal sealed class SoundMixer(Action<SoundClip, Exception> tellFault) : IDisposable
{
    /// <summary>Gain of the whole output. It leaves room for many sounds at once.</summary>
    internal const float Headroom = 0.63f;

    /// <summary>If more effects than this sound at once, each new one is softer.</summary>
    private const int Crowd = 6;

    /// <summary>Effects that last longer than these seconds are jingles and other great moments. The shortest of them takes 1.4 seconds.</summary>
    private const float GreatMoment = 1.39f;

    /// <summary>The music's share behind a great moment, and the seconds that it takes to step back and to return.</summary>
    private const float Behind = 0.4f, StepBack = 0.1f, Return = 0.8f;

    /// <summary>The effects that have been played, decoded in buffers of the card. All that the game has would take 20 megabytes.</summary>
    private readonly Dictionary<SoundClip, int> effects = [];

    private readonly HashSet<string> faulty = [];
    private readonly List<Voice> voices = [];

    /// <summary>The present share of the music's volume, from <see cref="Behind"/> to 1.</summary>
    private float musicShare = 1;

    /// <summary>Whether nothing happens until somebody wants something else.</summary>
    public bool IsAtRest => voices.TrueForAll(static voice => voice.IsAtRest);

    public void Add(Voice voice) => voices.Add(voice);

    /// <summary>Begins what is new, sets all volumes, decodes the next blocks of the tunes, and forgets what has ended.</summary>
    /// <param name="passed">Seconds since the last time.</param>
    /// <param name="isHushed">Whether nothing is heard although every sound goes on.</param>
    public void Advance(float passed, bool isHushed)
    {
        bool isGreat = voices.Exists(static voice => voice is { IsHeardEffect: true, Clip.Length: > GreatMoment });

        // In a great moment the music's share falls from 1 to Behind within the time StepBack. Afterwards it rises again within the time Return.
        float fullWaysInASecond = isGreat ? -1 / StepBack : 1 / Return;
        musicShare = Math.Clamp(musicShare + (passed * (1 - Behind) * fullWaysInASecond), Behind, 1);
        for (int i = voices.Count - 1; i >= 0; i--)
        {
            Voice voice = voices[i];
            float gain = voice.IsMusic ? Headroom * musicShare : Headroom;
            if (!TryAdvance(voice, passed, isHushed ? 0 : gain) || voice.HasEnded)
            {
                voices.RemoveAt(i);
                voice.Dispose();
            }
        }
    }

    public void Dispose()
    {
        voices.ForEach(static voice => voice.Dispose());
        foreach (int effect in effects.Values)
        {
            OpenAl.DeleteBuffers(1, effect);
        }
    }

    /// <summary>Goes on with a voice. Whatever fails, the game can do without this sound.</summary>
    private bool TryAdvance(Voice voice, float passed, float gain)
    {
        try
        {
            if (!voice.HasBegun && !voice.IsHeldBack)
            {
                Begin(voice);
            }

            voice.Advance(passed, gain);
            return true;
        }
        catch (Exception fault)
        {
            if (faulty.Add(voice.Clip.Name))
            {
                tellFault(voice.Clip, fault);
            }

            return false;
        }
    }

    private void Begin(Voice voice)
    {
        // In a crowd each voice takes its share of the power, which goes with the square of the volume.
        int effectCount = voices.Count(static other => other.IsHeardEffect);
        float share = voice.Loops ? 1 : MathF.Sqrt(Math.Min(1, (float)Crowd / (effectCount + 1)));
        voice.Begin(clip => Open(clip, voice.Loops), share);
    }

    private Source Open(SoundClip clip, bool repeats)
    {
        if (clip.IsTune)
        {
            return new Source(new SoundReader(clip.Read(), repeats));
        }

        if (!effects.TryGetValue(clip, out int effect))
        {
            effects[clip] = effect = SoundCard.MakeBuffer(SoundReader.ReadAll(clip.Read()), channels: 1);
        }

        return new Source(effect, repeats);
    }
}
