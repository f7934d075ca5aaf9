using NoteKind = (string Play, int Midi, int Length);

namespace ContentBuilder.Sounds.Synth;

/// <summary>Plays a score: makes each different note once, and lays it into a stereo picture wherever it sounds, with a room around it.</summary>
internal sealed class Band(IReadOnlyDictionary<string, Layer[]> instruments, IReadOnlyDictionary<string, string> themes)
{
    /// <summary>The seconds for which the last notes may ring on.</summary>
    private const double Tail = 3;

    /// <summary>The number of notes that are made before they are laid into the tune.</summary>
    private const int AtOnce = 48;

    /// <summary>The loudness in decibels at which each note is made. The parts and the tune then have their own.</summary>
    private const double NoteLevel = -20;

    /// <summary>Hertz below which speakers play nothing. What a tune has there is taken away.</summary>
    private const double Lowest = 35;

    public Wave Play(string name, Score score) => Finish(score, Perform(name, score));

    /// <summary>All notes in place, at the loudness of the parts, with the tail after the end.</summary>
    private double[][] Perform(string name, Score score)
    {
        var tune = new Arranger(score, themes).Read();
        int length = (int)(tune.Bars * score.BarSeconds * Samples.Rate);
        int whole = length + (int)(Tail * Samples.Rate);
        var mix = new Mix(whole);
        var dice = new Dice(name);

        // Equal notes are made once, a few dozen at a time: all of them together would take hundreds of megabytes.
        PlacedNote[] notes = [.. tune.Notes.Select(note => Place(note, score, dice))];
        foreach (IGrouping<NoteKind, PlacedNote>[] kinds in notes.GroupBy(static placed => placed.Kind).Chunk(AtOnce))
        {
            var waves = new double[kinds.Length][];
            Parallel.For(0, kinds.Length, i => waves[i] = Make(kinds[i].Key));
            mix.Add([.. kinds.SelectMany((kind, i) => kind.Select(placed => placed with { Wave = waves[i] }))]);
        }

        return mix.InRoom();
    }

    /// <summary>Plays a single note of an instrument, whose length is in milliseconds.</summary>
    private double[] Make(NoteKind kind)
    {
        // A note ends a little early, so that the next one is heard to begin.
        var take = new Take(Pitch.Hertz(kind.Midi), FilterFactor: 1, Length: 0.97 * kind.Length / 1000.0);
        return Even(Player.Play(instruments[kind.Play], take, new Dice(kind.ToString())));
    }

    /// <summary>Puts a note at its place, up to 5 milliseconds late and up to a decibel softer or louder, as if people played it.</summary>
    private static PlacedNote Place(Note note, Score score, Dice dice)
    {
        Part part = score.Parts[note.Part];
        int at = (int)(((Swung(note.At, score) * score.BarSeconds) + (0.005 * dice.Next())) * Samples.Rate);
        double gain = Samples.Gain(part.Gain + dice.Both()) * note.Strength;
        return new PlacedNote((part.Play, note.Midi, (int)(note.Length * score.BarSeconds * 1000)), at, gain, part);
    }

    /// <summary>Brings a note to the loudness that all have, so that the gains of the parts say who leads.</summary>
    private static double[] Even(double[] note)
    {
        double gain = Samples.Gain(NoteLevel - Meter.ShortLoudness(new Wave([note], Loops: false, Target: 0)));
        for (int i = 0; i < note.Length; i++)
        {
            note[i] *= gain;
        }

        return note;
    }

    /// <summary>Where a note begins in a tune that swings: every second half-beat comes late.</summary>
    private static double Swung(double at, Score score)
    {
        const double Nearly = 0.01;
        double halfBeats = at * score.Beats * 2;
        double whole = Math.Round(halfBeats);
        bool isBetweenBeats = Math.Abs(halfBeats - whole) < Nearly && (int)whole % 2 == 1;
        return isBetweenBeats ? at + (score.Swing / (score.Beats * 2)) : at;
    }

    /// <summary>Makes a wave of both sides at the loudness of the score. The end of a repeating score goes over into its start.</summary>
    private static Wave Finish(Score score, double[][] sides)
    {
        int length = sides[0].Length - (int)(Tail * Samples.Rate);
        Parallel.ForEach(sides, side =>
        {
            Filter.Run(side, Pass.High, Filter.Smooth, _ => Lowest);
            for (int i = length; i < side.Length; i++)
            {
                if (score.Loop)
                {
                    // What still rings at the end rings on into the next round.
                    side[i - length] += side[i];
                }
                else
                {
                    side[i] *= (double)(side.Length - i) / (side.Length - length);
                }
            }
        });

        var wave = new Wave([.. sides.Select(side => score.Loop ? side[..length] : side)], score.Loop, score.Loudness);

        // Bending back the peaks changes the loudness a little, so it takes a few rounds.
        for (int round = 0; round < 3; round++)
        {
            wave.Amplify(score.Loudness - Meter.Loudness(wave));
        }

        return score.Loop ? wave : wave.Trim();
    }
}
