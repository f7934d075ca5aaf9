namespace ContentBuilder.Sounds.Synth;

/// <summary>A finished sound.</summary>
/// <param name="Channels">The samples of each channel, from -1 to 1.</param>
/// <param name="Loops">Whether the end goes over into the start.</param>
/// <param name="Target">The loudness that it is meant to have, in decibels.</param>
internal sealed record Wave(double[][] Channels, bool Loops, double Target)
{
    public int Length => Channels[0].Length;

    /// <summary>Makes the sound louder by so many decibels. Samples above the knee are bent, so that none passes the ceiling.</summary>
    public void Amplify(double change)
    {
        // A speaker plays the curve through the samples, which can rise above them. The ceiling leaves 1.5 decibels for that. The knee lies well below it,
        // so that the bend is gentle.
        const double Knee = 0.6, Ceiling = 0.84, Room = Ceiling - Knee;
        double gain = Samples.Gain(change);
        Parallel.ForEach(Channels, channel =>
        {
            for (int i = 0; i < channel.Length; i++)
            {
                double value = gain * channel[i];
                double above = Math.Abs(value) - Knee;
                channel[i] = value;
                if (above > 0)
                {
                    double bent = Knee + (Room * Math.Tanh(above / Room));
                    channel[i] = Math.Sign(value) * bent;
                }
            }
        });
    }

    /// <summary>Cuts off what nobody hears at the end, since the game counts a sound as playing until its last sample.</summary>
    public Wave Trim()
    {
        const int FadeSamples = 400;
        const double Inaudible = 0.001;
        int lastHeard = Channels.Max(static channel => Array.FindLastIndex(channel, static value => Math.Abs(value) > Inaudible));
        int length = Math.Min(Length, lastHeard + FadeSamples);
        return this with { Channels = [.. Channels.Select(Shorten)] };

        double[] Shorten(double[] channel) => [.. channel[..length].Select((value, i) => value * Math.Min(1, (length - 1.0 - i) / FadeSamples))];
    }
}
