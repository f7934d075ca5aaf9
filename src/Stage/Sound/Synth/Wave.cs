namespace Stagecraft.Synth;

/// <summary>A finished sound: the samples of each channel, from -1 to 1.</summary>
internal sealed record Wave(double[][] Channels, bool Loops, double Target)
{
    public int Length => Channels[0].Length;

    public double Seconds => (double)Length / Pitch.Rate;

    /// <summary>Brings the sound to a loudness. What would stick out above the ceiling is bent back softly.</summary>
    public void Level(double change)
    {
        const double knee = 0.6, ceiling = 0.84;
        double gain = Pitch.Gain(change);
        Parallel.ForEach(Channels, channel =>
        {
            for (int i = 0; i < channel.Length; i++)
            {
                double value = gain * channel[i];
                double above = Math.Abs(value) - knee;
                channel[i] = above <= 0 ? value : Math.Sign(value) * (knee + ((ceiling - knee) * Math.Tanh(above / (ceiling - knee))));
            }
        });
    }

    /// <summary>Cuts off what nobody hears at the end, since a sound keeps its player for as long as it is.</summary>
    public Wave Trim()
    {
        const int fade = 400;
        int last = Math.Min(Length, Channels.Max(channel => Array.FindLastIndex(channel, value => Math.Abs(value) > 0.001)) + fade);
        return this with
        {
            Channels = [.. Channels.Select(channel => channel[..last].Select((value, i) => value * Math.Min(1, (last - 1.0 - i) / fade)).ToArray())],
        };
    }
}
