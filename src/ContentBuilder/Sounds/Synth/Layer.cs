namespace ContentBuilder.Sounds.Synth;

/// <summary>One voice of an effect or instrument, as its file describes it. Times in seconds, gains in decibels.</summary>
internal sealed record Layer
{
    /// <summary>What makes the sound: sine, triangle, saw, pulse, fm, noise, pluck, struck or voice.</summary>
    public string Play { get; init; } = "sine";

    /// <summary>The time at which the voice begins.</summary>
    public double At { get; init; }

    public double Gain { get; init; }

    /// <summary>
    /// The times of the envelope: [rise, fall] or [rise, hold, fall]. The fall runs to silence. With a hold, an instrument holds each note until its end, and at
    /// least for the time that is given here. What is plucked or struck fades by itself, so there the last time says how long it rings.
    /// </summary>
    public double[] Env { get; init; } = [0.003, 0.2];

    /// <summary>
    /// The pitch: hertz or the name of a note in an effect, and a multiple of the played note in an instrument. Where voices speak an effect, it is a multiple
    /// of the voice's pitch.
    /// </summary>
    public Glide Pitch { get; init; } = new(1);

    /// <summary>The time that the glides of the pitch and the filters take, or 0 for the whole layer.</summary>
    public double Over { get; init; }

    /// <summary>How the pitch sways: [times a second, semitones].</summary>
    public double[] Vibrato { get; init; } = [];

    /// <summary>How the loudness sways: [times a second, depth from 0 to 1].</summary>
    public double[] Tremolo { get; init; } = [];

    /// <summary>Filters in hertz: what lies above, around or below that frequency passes.</summary>
    public Glide? High { get; init; }
    public Glide? Band { get; init; }
    public Glide? Low { get; init; }

    /// <summary>How sharply the filters cut.</summary>
    public double Q { get; init; } = Filter.Smooth;

    /// <summary>Whether the filters count in multiples of the played note.</summary>
    public bool Follow { get; init; }

    /// <summary>Overdrive, 0 for none.</summary>
    public double Drive { get; init; }

    /// <summary>The time in which the sound ends after the note's length, or 0 to let it ring.</summary>
    public double Stop { get; init; }

    /// <summary>The strokes, each as the semitones by which it is higher than the pitch.</summary>
    public double[] Steps { get; init; } = [0];

    /// <summary>The seconds from stroke to stroke.</summary>
    public double Every { get; init; } = 0.1;

    /// <summary>Decibels by which each stroke is louder than the one before; below 0 they fade.</summary>
    public double Fade { get; init; }

    /// <summary>How much too late a stroke may come, as a part of the time between two.</summary>
    public double Loose { get; init; }

    /// <summary>Of "pulse": the part of each wave that is up.</summary>
    public double Width { get; init; } = 0.5;

    /// <summary>Of "fm": how many times as high as the first wave the second one is, which bends it.</summary>
    public double Ratio { get; init; } = 2;

    /// <summary>Of "fm": how strongly the second wave bends the first.</summary>
    public Glide Index { get; init; } = new(1);

    /// <summary>Of "noise": specks a second, 0 for an even hiss.</summary>
    public Glide Grain { get; init; } = new(0);

    /// <summary>Of "pluck": from 0, a soft thumb, to 1, a hard pick.</summary>
    public double Bright { get; init; } = 0.5;

    /// <summary>Of "struck": a name in <see cref="Struck"/>.</summary>
    public string Body { get; init; } = "wood";

    /// <summary>Of "voice": the vowels that it passes through.</summary>
    public string Say { get; init; } = "a";

    /// <summary>Of "voice": the share of breath in the sound.</summary>
    public double Breath { get; init; } = 0.1;
}

/// <summary>How a layer is played for one note of an instrument, or for an effect.</summary>
/// <param name="Pitch">What the layer's own pitch is multiplied by: the hertz of a note or of a speaking voice, or the factor of an effect's tune.</param>
/// <param name="FilterFactor">What the frequencies of filters and vowels are multiplied by.</param>
/// <param name="Length">The note's length in seconds, 0 for an effect.</param>
/// <param name="Pace">How many times as fast as written the layer runs.</param>
internal readonly record struct Take(double Pitch, double FilterFactor, double Length, double Pace = 1);
