using Stagecraft.Synth;

namespace ContentBuilder.Sounds;

/// <summary>Reads a tune as a teacher would, for those who can't listen: leaps, range, clashes on the beat, parallels, the close.</summary>
internal sealed class ScoreCheck(Score score, Arranger tune)
{
    private readonly HashSet<string> drums = [.. score.Parts.Keys.Where(part => score.Sections.Values
        .Where(section => section.ContainsKey(part)).All(section => section[part].All("xXo.-| ".Contains)))];

    public IEnumerable<string> Remarks()
    {
        foreach (string part in score.Parts.Keys.Except(drums))
        {
            Note[] line = tune.Notes.Where(note => note.Part == part).GroupBy(static note => note.At).OrderBy(static group => group.Key).Select(static group => group.First()).ToArray();
            for (int i = 1; i < line.Length; i++)
            {
                // A leap after a rest is a new start.
                bool joined = line[i].At - line[i - 1].At - line[i - 1].Length < 0.01;
                if (joined && IsMelody(part) && Math.Abs(line[i].Midi - line[i - 1].Midi) > 12)
                {
                    yield return $"{part} leaps {line[i].Midi - line[i - 1].Midi} at bar {Place(line[i].At)}";
                }
            }
        }

        foreach (string clash in Clashes())
        {
            yield return clash;
        }

        foreach (string parallel in Parallels())
        {
            yield return parallel;
        }

        if (tune.Chords[^1].Chord.Bass % 12 != 0 && !score.Loop)
        {
            yield return "doesn't end at home";
        }
    }

    /// <summary>Where strong beats fall: the first beat and the middle of the bar.</summary>
    private IEnumerable<double> StrongBeats() => Enumerable.Range(0, tune.Bars * 2).Select(static half => half / 2.0).Where(at => score.Beats % 2 == 0 || at % 1 == 0);

    private Note[] Sounding(double at) => [.. tune.Notes.Where(note => !drums.Contains(note.Part) && note.At <= at + 1e-6 && note.At + note.Length > at + 1e-6)];

    /// <summary>Half steps and tritones on strong beats that the chord doesn't ask for.</summary>
    private IEnumerable<string> Clashes()
    {
        foreach (double at in StrongBeats())
        {
            HashSet<int> chord = ChordAt(at).Notes.Select(note => ((note % 12) + 12) % 12).ToHashSet();
            int tonic = new Scale(score.Key).Tonic(0);
            Note[] notes = Sounding(at);
            foreach (Note note in notes.Where(note => !chord.Contains((note.Midi - tonic) % 12)))
            {
                Note other = notes.FirstOrDefault(other => Math.Abs(other.Midi - note.Midi) % 12 is 1 or 11 or 6);
                yield return $"{note.Part} plays {Name(note.Midi)} outside the chord at bar {Place(at)}" + (other.Part == null ? "" : $", against {Name(other.Midi)} of {other.Part}");
            }
        }
    }

    /// <summary>Melody and bass in step at the octave or fifth, where a chord changes.</summary>
    private IEnumerable<string> Parallels()
    {
        foreach (string lead in score.Parts.Keys.Where(IsMelody))
        {
            for (int i = 1; i < tune.Chords.Count; i++)
            {
                if (Pair(tune.Chords[i - 1].At) is { } before && Pair(tune.Chords[i].At) is { } now
                    && (now.Top - now.Bass) % 12 is 0 or 7 && (before.Top - before.Bass) % 12 == (now.Top - now.Bass) % 12
                    && now.Top != before.Top && now.Bass != before.Bass && Math.Sign(now.Top - before.Top) == Math.Sign(now.Bass - before.Bass))
                {
                    yield return $"{lead} and bass move in parallel {((now.Top - now.Bass) % 12 == 0 ? "octaves" : "fifths")} into bar {Place(tune.Chords[i].At)}";
                }
            }

            (int Top, int Bass)? Pair(double at)
            {
                Note[] notes = Sounding(at);
                int top = notes.Where(note => note.Part == lead).Select(static note => note.Midi).DefaultIfEmpty().Max();
                int bass = notes.Where(static note => note.Part == "bass").Select(static note => note.Midi).DefaultIfEmpty().Min();
                return top == 0 || bass == 0 ? null : (top, bass);
            }
        }
    }

    /// <summary>A part with written steps, not one that follows the chords.</summary>
    private bool IsMelody(string part) => !drums.Contains(part) && score.Sections.Values.Any(section =>
        section.TryGetValue(part, out string? line) && (line.StartsWith('@') || line.Any(char.IsDigit)));

    private Chord ChordAt(double at) => tune.Chords.Last(chord => chord.At <= at + 1e-6).Chord;

    private static string Place(double at) => $"{(int)at + 1}{(at % 1 > 0.01 ? "½" : "")}";

    private static string Name(int midi) => "C C#D D#E F F#G G#A A#B ".Substring(midi % 12 * 2, 2).Trim() + ((midi / 12) - 1);
}
