namespace Stagecraft.Synth;

/// <summary>Plays a score: each note once, then laid into a stereo picture with the room around it.</summary>
internal sealed class Band(IReadOnlyDictionary<string, Layer[]> instruments, IReadOnlyDictionary<string, string> themes)
{
    private const double Tail = 3; // seconds that the last notes may ring on

    public Wave Play(string name, Score score) => Finish(score, Mix(name, score));

    /// <summary>All notes in place, at the loudness of the parts, with the tail after the end.</summary>
    public double[][] Mix(string name, Score score)
    {
        var tune = new Arranger(score, themes).Read();
        int length = (int)(tune.Bars * score.BarSeconds * Pitch.Rate);
        int whole = length + (int)(Tail * Pitch.Rate);
        (double[] left, double[] right, double[] send) = (new double[whole], new double[whole], new double[whole]);
        var played = new Dictionary<(string, int, int), double[]>();
        var dice = new Dice(name);
        foreach (Note note in tune.Notes)
        {
            Part part = score.Parts[note.Part];
            (string, int, int) key = (part.Play, note.Midi, (int)(note.Length * score.BarSeconds * 1000));
            if (!played.TryGetValue(key, out double[]? wave))
            {
                var take = new Take(Pitch.Hertz(note.Midi), 1, 0.97 * key.Item3 / 1000.0);
                played[key] = wave = Even(Player.Play(instruments[part.Play], take, new Dice(key.ToString())));
            }

            // Small hands: never quite on time, never twice as loud.
            int at = (int)(((Swung(note.At, score) * score.BarSeconds) + (0.005 * dice.Next())) * Pitch.Rate);
            double gain = Pitch.Gain(part.Gain + dice.Both()) * note.Strength;
            (double toLeft, double toRight) = (gain * Math.Cos((part.Pan + 1) * Math.PI / 4), gain * Math.Sin((part.Pan + 1) * Math.PI / 4));
            for (int i = 0; i < wave.Length && at + i < whole; i++)
            {
                left[at + i] += toLeft * wave[i];
                right[at + i] += toRight * wave[i];
                send[at + i] += gain * part.Room * wave[i];
            }
        }

        played.Clear();
        Room.Add(send, left, right, 1.1);
        return [left, right];
    }

    /// <summary>Every instrument and every note comes equally loud, so that the gains of the parts say who leads.</summary>
    private static double[] Even(double[] note)
    {
        double gain = Pitch.Gain(-20 - Meter.Moment(new Wave([note], false, 0)));
        for (int i = 0; i < note.Length; i++)
        {
            note[i] *= gain;
        }

        return note;
    }

    private static double Swung(double at, Score score)
    {
        double half = at * score.Beats * 2;
        return Math.Abs(half - Math.Round(half)) < 0.01 && (int)Math.Round(half) % 2 == 1 ? at + (score.Swing / (score.Beats * 2)) : at;
    }

    private static Wave Finish(Score score, double[][] sides)
    {
        int length = sides[0].Length - (int)(Tail * Pitch.Rate);
        foreach (double[] side in sides)
        {
            Filter.Run(side, Pass.High, 0.7, _ => 35);
            for (int i = length; i < side.Length; i++)
            {
                if (score.Loop)
                {
                    side[i - length] += side[i]; // what still rings at the end rings on into the next round
                }
                else
                {
                    side[i] *= (double)(side.Length - i) / (side.Length - length);
                }
            }
        }

        var wave = new Wave([.. sides.Select(side => score.Loop ? side[..length] : side)], score.Loop, score.Loudness);
        for (int round = 0; round < 3; round++)
        {
            wave.Level(score.Loudness - Meter.Loudness(wave));
        }

        return score.Loop ? wave : wave.Trim();
    }
}
