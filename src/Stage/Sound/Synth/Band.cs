namespace Stagecraft.Synth;

/// <summary>Plays a score: each note once, then laid into a stereo picture with the room around it.</summary>
internal sealed class Band(IReadOnlyDictionary<string, Layer[]> instruments, IReadOnlyDictionary<string, string> themes)
{
    private const double Tail = 3; // seconds that the last notes may ring on

    /// <summary>The wave lies on the tracks, so it lasts only until they are used again.</summary>
    public Wave Play(string name, Score score, Tracks tracks) => Finish(score, Mix(name, score, tracks));

    /// <summary>All notes in place, at the loudness of the parts, with the tail after the end.</summary>
    public ArraySegment<double>[] Mix(string name, Score score, Tracks tracks)
    {
        var tune = new Arranger(score, themes).Read();
        var length = (int)(tune.Bars * score.BarSeconds * Pitch.Rate);
        var whole = length + (int)(Tail * Pitch.Rate);
        var (left, right, send) = tracks.Take(whole);
        var dice = new Dice(name);

        // Small hands: never quite on time, never twice as loud.
        var notes = tune.Notes.Select(note => (Note: note, Part: score.Parts[note.Part], Late: 0.005 * dice.Next(), Louder: dice.Both())).ToList();
        foreach (var alike in notes.GroupBy(played => (played.Part.Play, played.Note.Midi, Milliseconds: (int)(played.Note.Length * score.BarSeconds * 1000))))
        {
            var take = new Take(Pitch.Hertz(alike.Key.Midi), 1, 0.97 * alike.Key.Milliseconds / 1000.0);
            var wave = Even(Player.Play(instruments[alike.Key.Play], take, new Dice(alike.Key.ToString())));
            foreach (var (note, part, late, louder) in alike)
            {
                var at = (int)((Swung(note.At, score) * score.BarSeconds + late) * Pitch.Rate);
                var gain = Pitch.Gain(part.Gain + louder) * note.Strength;
                Lay(wave, left, at, gain * Math.Cos((part.Pan + 1) * Math.PI / 4));
                Lay(wave, right, at, gain * Math.Sin((part.Pan + 1) * Math.PI / 4));
                Lay(wave, send, at, gain * part.Room);
            }
        }
        Room.Add(send, left, right, 1.1);
        return [left, right];
    }

    private static void Lay(double[] wave, Span<double> track, int at, double gain)
    {
        for (var i = 0; i < wave.Length && at + i < track.Length; i++)
        {
            track[at + i] += gain * wave[i];
        }
    }

    /// <summary>Every instrument and every note comes equally loud, so that the gains of the parts say who leads.</summary>
    private static double[] Even(double[] note)
    {
        var gain = Pitch.Gain(-20 - Meter.Moment(new Wave([note], false, 0)));
        return [.. note.Select(value => gain * value)];
    }

    private static double Swung(double at, Score score)
    {
        var half = at * score.Beats * 2;
        return Math.Abs(half - Math.Round(half)) < 0.01 && (int)Math.Round(half) % 2 == 1 ? at + score.Swing / (score.Beats * 2) : at;
    }

    private static Wave Finish(Score score, ArraySegment<double>[] sides)
    {
        var length = sides[0].Count - (int)(Tail * Pitch.Rate);
        foreach (Span<double> side in sides)
        {
            Filter.Run(side, Pass.High, 0.7, _ => 35);
            for (var i = length; i < side.Length; i++)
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
        for (var round = 0; round < 3; round++)
        {
            wave.Level(score.Loudness - Meter.Loudness(wave));
        }
        return score.Loop ? wave : wave.Trim();
    }
}
