namespace ContentBuilder.Sounds.Synth;

/// <summary>One effect of a group's file.</summary>
internal sealed record Effect
{
    public Layer[] Layers { get; init; } = [];

    /// <summary>Semitones by which the effect is higher than its layers say. Where voices speak it, their own pitch counts instead.</summary>
    public double Tune { get; init; }

    /// <summary>How many times as fast as its layers say the effect is played. Where voices speak it, their own pace counts instead.</summary>
    public double Pace { get; init; } = 1;

    /// <summary>Decibels by which the effect is louder than its group.</summary>
    public double Level { get; init; }

    /// <summary>How much of the wooden room's echo is added. An ambience gets none.</summary>
    public double Room { get; init; }

    /// <summary>The length in seconds of an ambience, which repeats without a seam. It is 0 for other effects.</summary>
    public double Loop { get; init; }
}

/// <summary>One file of effects with a common loudness. Where it has voices, each effect is spoken by each of them.</summary>
internal sealed record EffectGroup
{
    /// <summary>The loudness in decibels.</summary>
    public double Loudness { get; init; }
    public Dictionary<string, Speaker> Voices { get; init; } = [];
    public Dictionary<string, Effect> Effects { get; init; } = [];

    /// <summary>The names of all sounds, each with what renders it.</summary>
    public IEnumerable<(string Name, Func<Wave> Render)> Sounds()
    {
        foreach ((string name, Effect effect) in Effects)
        {
            double tune = Pitch.Ratio(effect.Tune);
            var take = new Take(tune, FilterFactor: tune, Length: 0, effect.Pace);
            if (Voices.Count == 0)
            {
                yield return (name, () => Render(name, effect, take));
            }

            foreach ((string voice, Speaker speaker) in Voices)
            {
                yield return (voice + name, () => Render(voice + name, effect, new Take(speaker.Pitch, FilterFactor: speaker.Size, Length: 0, speaker.Pace)));
            }
        }
    }

    /// <summary>Plays an effect, or one voice of it, and brings it to its loudness.</summary>
    private Wave Render(string name, Effect effect, Take take)
    {
        if (effect.Layers.Length == 0)
        {
            throw new InvalidDataException("it has no layers, and is like no effect of its file that has some");
        }

        double[] dry = Player.Play(effect.Layers, take, new Dice(name));
        bool loops = effect.Loop > 0;
        double[] sound = loops ? Fold(dry, (int)(effect.Loop * Samples.Rate)) : InRoom(dry, effect.Room);
        var wave = new Wave([WithoutOffset(sound, loops)], loops, Loudness + effect.Level);
        wave.Amplify(wave.Target - (loops ? Meter.Loudness(wave) : Meter.ShortLoudness(wave)));
        return loops ? wave : wave.Trim();
    }

    /// <summary>Adds the echo of the room, which rings on for half a second. The last twentieth of the sound fades out.</summary>
    private static double[] InRoom(double[] dry, double share)
    {
        const double EchoSeconds = 0.5;
        if (share <= 0)
        {
            return dry;
        }

        int length = dry.Length + (int)(EchoSeconds * Samples.Rate);
        (double[] send, double[] left, double[] right) = (new double[length], new double[length], new double[length]);
        dry.CopyTo(send, 0);
        Room.Add(send, left, right, EchoSeconds);
        return [.. send.Select(AddEcho)];

        double AddEcho(double value, int i)
        {
            double echo = share * (left[i] + right[i]);
            double fadeOut = Math.Min(1, 20.0 * (length - i) / length);
            return (value + echo) * fadeOut;
        }
    }

    /// <summary>Lays what runs past the end of the loop over its start, so that the seam can't be heard.</summary>
    private static double[] Fold(double[] dry, int length)
    {
        int over = dry.Length - length;
        if (over < 0 || over > length)
        {
            throw new InvalidDataException("its layers must last as long as its loop, and no more than twice as long");
        }

        double[] loop = dry[..length];
        for (int i = 0; i < over; i++)
        {
            (double fadeIn, double fadeOut) = (Math.Sin(Math.PI / 2 * i / over), Math.Cos(Math.PI / 2 * i / over));
            loop[i] = (fadeIn * loop[i]) + (fadeOut * dry[length + i]);
        }

        return loop;
    }

    /// <summary>
    /// Brings the middle of the wave to 0. What doesn't loop also loses everything below 30 Hz, which hardly anybody hears and no speaker should carry.
    /// </summary>
    private static double[] WithoutOffset(double[] wave, bool loops)
    {
        if (loops)
        {
            double mean = wave.Average();
            return [.. wave.Select(value => value - mean)];
        }

        Filter.Run(wave, Pass.High, Filter.Smooth, _ => 30);
        return wave;
    }
}

/// <summary>A voice that speaks the effects of a group.</summary>
/// <param name="Pitch">The pitch in hertz.</param>
/// <param name="Size">What the resonances of a grown man's mouth are multiplied by, so it is more for a smaller mouth.</param>
/// <param name="Pace">How many times as fast as written the voice speaks.</param>
internal sealed record Speaker(double Pitch, double Size, double Pace);
