using ContentBuilder.Sounds.Synth;

namespace ContentBuilder.Sounds;

/// <summary>
/// Finds what a music teacher would mark in a tune: wide leaps, clashes on strong beats, parallel octaves and fifths, an end away from home.
/// </summary>
internal sealed class ScoreCheck(Score score, Arranger tune)
{
    /// <summary>The half steps of three intervals.</summary>
    private const int Octave = 12, Fifth = 7, Tritone = 6;

    /// <summary>Times are counted in bars and may be off by rounding.</summary>
    private const double Rounding = 1e-6;

    /// <summary>The signs in which drums are written, instead of notes.</summary>
    private const string DrumSigns = "xXo.-| ";

    private static readonly string[] NoteNames = ["C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "A#", "B"];

    /// <summary>The parts that only have drums' signs.</summary>
    private readonly HashSet<string> drums = [.. score.Parts.Keys.Where(part => score.Sections.Values
        .Where(section => section.ContainsKey(part))
        .All(section => section[part].All(DrumSigns.Contains)))];

    /// <summary>All faults. Each has its bar, except for a wrong end.</summary>
    public IEnumerable<string> Remarks()
    {
        // The notes of chords count from that of the key, which is home.
        bool endsAtHome = tune.Chords[^1].Chord.Bass % Octave == 0;
        string[] wrongEnd = endsAtHome || score.Loop ? [] : ["doesn't end at home"];
        return [.. Leaps(), .. Clashes(), .. Parallels(), .. wrongEnd];
    }

    /// <summary>Places where a melody leaps by more than an octave.</summary>
    private IEnumerable<string> Leaps()
    {
        foreach (string part in score.Parts.Keys.Where(score.IsMelody))
        {
            Note[] line = [.. tune.Notes
                .Where(note => note.Part == part)
                .GroupBy(static note => note.At)
                .OrderBy(static together => together.Key)
                .Select(static together => together.First())];
            for (int i = 1; i < line.Length; i++)
            {
                // A leap after a rest is a new start. Less than a hundredth of a bar is no rest.
                bool isJoined = line[i].At - line[i - 1].At - line[i - 1].Length < 0.01;
                int leap = line[i].Midi - line[i - 1].Midi;
                if (isJoined && Math.Abs(leap) > Octave)
                {
                    yield return $"{part} leaps {leap} at bar {Place(line[i].At)}";
                }
            }
        }
    }

    /// <summary>Where strong beats fall: on the first beat, and in the middle of a bar that has an even number of them.</summary>
    private IEnumerable<double> StrongBeats() => Enumerable.Range(0, tune.Bars * 2)
        .Select(static half => half / 2.0)
        .Where(at => score.Beats % 2 == 0 || at % 1 == 0);

    /// <summary>The notes that are heard at a time, without the drums.</summary>
    private Note[] Sounding(double at) => [.. tune.Notes
        .Where(note => !drums.Contains(note.Part) && note.At <= at + Rounding && note.At + note.Length > at + Rounding)];

    /// <summary>Notes on strong beats that don't belong to the chord, each with the note that they clash with.</summary>
    private IEnumerable<string> Clashes()
    {
        foreach (double at in StrongBeats())
        {
            // The notes of a chord count from the tonic, so those that are heard must do so too. In which octave they lie doesn't matter.
            HashSet<int> chord = [.. ChordAt(at).Notes.Select(PlaceInOctave)];
            int tonic = new Scale(score.Key).Tonic(octave: 0);
            bool IsInChord(Note note) => chord.Contains(PlaceInOctave(note.Midi - tonic));
            Note[] notes = Sounding(at);
            foreach (Note note in notes.Where(note => !IsInChord(note)))
            {
                Note other = notes.FirstOrDefault(other => Math.Abs(other.Midi - note.Midi) % Octave is 1 or Tritone or Octave - 1);

                // A note without a part means that none was found.
                string against = other.Part == null ? "" : $", against {Name(other.Midi)} of {other.Part}";
                yield return $"{note.Part} plays {Name(note.Midi)} outside the chord at bar {Place(at)}{against}";
            }
        }
    }

    /// <summary>Places where a chord changes and a melody moves with the bass in octaves or fifths.</summary>
    private IEnumerable<string> Parallels()
    {
        foreach (string lead in score.Parts.Keys.Where(score.IsMelody))
        {
            for (int i = 1; i < tune.Chords.Count; i++)
            {
                if (Pair(tune.Chords[i - 1].At) is { } before && Pair(tune.Chords[i].At) is { } now && AreParallel(before, now))
                {
                    string interval = (now.Top - now.Bass) % Octave == 0 ? "octaves" : "fifths";
                    yield return $"{lead} and bass move in parallel {interval} into bar {Place(tune.Chords[i].At)}";
                }
            }

            (int Top, int Bass)? Pair(double at)
            {
                Note[] notes = Sounding(at);
                int top = notes.Where(note => note.Part == lead).Select(static note => note.Midi).DefaultIfEmpty().Max();
                int bass = notes.Where(static note => note.Part == "bass").Select(static note => note.Midi).DefaultIfEmpty().Min();

                // Where a voice rests there is no highest or lowest note, which gives 0.
                return top == 0 || bass == 0 ? null : (top, bass);
            }
        }
    }

    /// <summary>Whether both voices move the same way and keep an octave or a fifth between them.</summary>
    private static bool AreParallel((int Top, int Bass) before, (int Top, int Bass) now)
    {
        int interval = (now.Top - now.Bass) % Octave;
        bool isOctaveOrFifth = interval is 0 or Fifth;
        bool isKept = isOctaveOrFifth && (before.Top - before.Bass) % Octave == interval;
        bool bothMove = now.Top != before.Top && now.Bass != before.Bass;
        return isKept && bothMove && Math.Sign(now.Top - before.Top) == Math.Sign(now.Bass - before.Bass);
    }

    /// <summary>The half steps from the tonic below a note up to it, from 0 to 11.</summary>
    /// <param name="aboveTonic">The half steps from any tonic up to the note. They are negative for a lower note.</param>
    private static int PlaceInOctave(int aboveTonic) => ((aboveTonic % Octave) + Octave) % Octave;

    private Chord ChordAt(double at) => tune.Chords.Last(chord => chord.At <= at + Rounding).Chord;

    /// <summary>The bar, from 1, with "½" for its second half.</summary>
    private static string Place(double at)
    {
        double bars = at + Rounding;
        return $"{(int)bars + 1}{(bars % 1 >= 0.5 ? "½" : "")}";
    }

    /// <summary>The note's name with its octave, such as "C#4".</summary>
    private static string Name(int midi) => $"{NoteNames[midi % Octave]}{(midi / Octave) - 1}";
}
