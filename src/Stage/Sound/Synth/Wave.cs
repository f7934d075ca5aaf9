namespace Stagecraft.Synth;

/// <summary>A finished sound: the samples of each channel, from -1 to 1.</summary>
internal sealed record Wave(string Name, double[][] Channels, bool Loops, double Target)
{
    public int Length => Channels[0].Length;

    public double Seconds => (double)Length / Pitch.Rate;

    /// <summary>Brings the sound to a loudness. What would stick out above the ceiling is bent back softly.</summary>
    public void Level(double change)
    {
        const double knee = 0.6, ceiling = 0.84;
        var gain = Pitch.Gain(change);
        foreach (var channel in Channels)
        {
            for (var i = 0; i < channel.Length; i++)
            {
                var value = gain * channel[i];
                var above = Math.Abs(value) - knee;
                channel[i] = above <= 0 ? value : Math.Sign(value) * (knee + (ceiling - knee) * Math.Tanh(above / (ceiling - knee)));
            }
        }
    }

    /// <summary>Cuts off what nobody hears at the end, since a sound keeps its player for as long as it is.</summary>
    public Wave Trim()
    {
        const int fade = 400;
        var last = Math.Min(Length, Channels.Max(channel => Array.FindLastIndex(channel, value => Math.Abs(value) > 0.001)) + fade);
        return this with
        {
            Channels = [.. Channels.Select(channel => channel[..last].Select((value, i) => value * Math.Min(1, (last - 1.0 - i) / fade)).ToArray())],
        };
    }

    /// <summary>Writes 16-bit WAV.</summary>
    public void Save(string folder)
    {
        using var file = new BinaryWriter(File.Create(Path.Combine(folder, Name + ".wav")));
        var frame = 2 * Channels.Length;
        file.Write("RIFF"u8);
        file.Write(36 + Length * frame);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)Channels.Length);
        file.Write(Pitch.Rate);
        file.Write(Pitch.Rate * frame);
        file.Write((short)frame);
        file.Write((short)16);
        file.Write("data"u8);
        file.Write(Length * frame);
        for (var i = 0; i < Length; i++)
        {
            foreach (var channel in Channels)
            {
                file.Write((short)Math.Round(32767 * Math.Clamp(channel[i], -1, 1)));
            }
        }
    }
}
