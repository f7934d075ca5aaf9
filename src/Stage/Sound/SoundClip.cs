using System.Text.Json;
using System.Text.Json.Serialization;
using Stagecraft.Synth;

namespace Stagecraft;

/// <summary>A sound, written as text and rendered off the main thread when it is first needed.</summary>
public sealed class SoundClip
{
    private static readonly JsonSerializerOptions Json = new()
    {
        PropertyNameCaseInsensitive = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };

    private static readonly Lock TuneGate = new();

    private readonly SoundSource source;
    private readonly Lazy<Task<RenderedSound>> rendered;

    private SoundClip(string name, SoundSource source)
    {
        Name = name;
        this.source = source;
        rendered = new(() => Task.Run(Render));
    }

    public string Name { get; }

    /// <summary>Seconds.</summary>
    public float Length => (float)source.Seconds;

    /// <summary>Begins to render, or gives what stands.</summary>
    internal Task<RenderedSound> Rendered => rendered.Value;

    /// <summary>Fails with JsonException or InvalidDataException when the text is no sound.</summary>
    internal static SoundClip FromSource(string name, string json)
    {
        SoundSource source = JsonSerializer.Deserialize<SoundSource>(json, Json)!;
        return source.Effect != null || source.Tune != null
            ? new SoundClip(name, source)
            : throw new InvalidDataException("It is neither an effect nor a tune.");
    }

    internal Wave Play() => source.Tune is { } tune
        ? new Band(tune.Instruments, tune.Themes).Play(Name, tune.Score)
        : source.Effect!.Sounds().Single().Render();

    /// <summary>A tune takes over a hundred megabytes while it is mixed, so tunes take turns and are cleared up after.</summary>
    private RenderedSound Render()
    {
        if (source.Tune == null)
        {
            return RenderedSound.From(Play());
        }

        lock (TuneGate)
        {
            var tune = RenderedSound.From(Play());
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
            return tune;
        }
    }
}

/// <summary>A sound with all that it needs: a group of one effect, spoken by at most one voice, or a tune with its band.</summary>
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
