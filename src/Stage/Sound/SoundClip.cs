using System.Text.Json;
using System.Text.Json.Serialization;
using Stagecraft.Synth;

namespace Stagecraft;

/// <summary>A sound, written as text and rendered off the main thread when it is needed.</summary>
public sealed class SoundClip : IEquatable<SoundClip>
{
    private static readonly JsonSerializerOptions Json = new()
    {
        PropertyNameCaseInsensitive = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };

    private static readonly SemaphoreSlim TuneGate = new(1);

    private readonly SoundSource source;

    /// <summary>
    /// Length and hash of the sound's text. Clips with the same name and text count as one sound, since a package may be opened anew while its tune plays.
    /// </summary>
    private readonly (int Length, int Hash) fingerprint;

    private SoundClip(string name, SoundSource source, string json)
    {
        Name = name;
        fingerprint = (json.Length, json.GetHashCode());
        this.source = source;
    }

    public string Name { get; }

    /// <summary>The length in seconds.</summary>
    public float Length => (float)source.Seconds;

    /// <summary>Whether the clip is music or a jingle.</summary>
    internal bool IsTune => source.Tune != null;

    /// <summary>The notes of a tune.</summary>
    internal TuneSource? Tune => source.Tune;

    public bool Equals(SoundClip? other) => other != null && other.Name == Name && other.fingerprint == fingerprint;

    public override bool Equals(object? other) => Equals(other as SoundClip);

    public override int GetHashCode() => HashCode.Combine(Name, fingerprint);

    /// <summary>Reads a sound. A text that doesn't describe one fails with JsonException or InvalidDataException.</summary>
    internal static SoundClip FromSource(string name, string json)
    {
        SoundSource source = JsonSerializer.Deserialize<SoundSource>(json, Json)!;
        return source.Effect != null || source.Tune != null
            ? new SoundClip(name, source, json)
            : throw new InvalidDataException("It is neither an effect nor a tune.");
    }

    /// <summary>Works out the sound on the calling thread. A tune takes about a second.</summary>
    internal Wave Make() => source.Tune is { } tune
        ? new Band(tune.Instruments, tune.Themes).Play(Name, tune.Score)
        : source.Effect!.Sounds().Single().Render();

    /// <summary>
    /// Renders the sound and lets a function use it, both off the main thread. Tunes take turns, since each fills a hundred megabytes. The function runs within
    /// the turn, as the memory is only free after it.
    /// </summary>
    internal async Task<T> Render<T>(Func<RenderedSound, T> use)
    {
        if (!IsTune)
        {
            return await Task.Run(MakeAndUse).ConfigureAwait(false);
        }

        await TuneGate.WaitAsync().ConfigureAwait(false);
        try
        {
            return await Task.Run(MakeAndUse).ConfigureAwait(false);
        }
        finally
        {
            // The next tune shall find the memory of this one free.
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
            TuneGate.Release();
        }

        T MakeAndUse() => use(RenderedSound.From(Make()));
    }
}

/// <summary>A sound with all that it needs: a tune with its band, or an effect in a group that the content builder has cut down to this one sound.</summary>
internal sealed record SoundSource(double Seconds, EffectGroup? Effect = null, TuneSource? Tune = null);

internal sealed record TuneSource(Score Score, Dictionary<string, Layer[]> Instruments, Dictionary<string, string> Themes);

/// <summary>16 bit samples, those of the channels in turn.</summary>
internal sealed record RenderedSound(byte[] Samples, int Channels)
{
    public static RenderedSound From(Wave wave)
    {
        int channels = wave.Channels.Length;
        var samples = new byte[wave.Length * channels * 2];
        for (int i = 0; i < wave.Length; i++)
        {
            for (int channel = 0; channel < channels; channel++)
            {
                short sample = (short)Math.Round(short.MaxValue * Math.Clamp(wave.Channels[channel][i], -1, 1));
                System.Buffers.Binary.BinaryPrimitives.WriteInt16LittleEndian(samples.AsSpan(((i * channels) + channel) * 2), sample);
            }
        }

        return new RenderedSound(samples, channels);
    }
}
