using System.Globalization;

namespace Stagecraft;

/// <summary>A line of a tour: what to do, with what, and its place in the file.</summary>
/// <param name="Line">Its number, counted from 1.</param>
/// <param name="Text">The whole line.</param>
/// <param name="Verb">Its first word.</param>
/// <param name="Target">What <see cref="NodeFinder"/> shall find, with quotes if it is a text; empty where the verb has none.</param>
/// <param name="Values">What follows, without quotes.</param>
public sealed record TourStep(int Line, string Text, string Verb, string Target, string[] Values)
{
    /// <summary>What a line may begin with, and what follows then.</summary>
    private static readonly Dictionary<string, Form> Verbs = new()
    {
        ["tap"] = new(true, 0, 1),                      // Presses the target; "tap ok 2" is a double click.
        ["hold"] = new(true, 1, 1),                     // Keeps it pressed for so many seconds.
        ["drag"] = new(true, 2, 2),                     // Pulls it so far to the right and upwards, in units of the screen.
        ["type"] = new(false, 1, 1, First.Sentence),    // Types a text into the field that was tapped.
        ["key"] = new(false, 1, 2, First.Word),         // Presses "back", "enter" or another EditKey; "key enter 2" does it twice at once.
        ["wait"] = new(true, 0, 1),                     // Waits until the target shows, for 10 seconds or as many as named.
        ["gone"] = new(true, 0, 1),                     // Waits until nothing on the screen is such a target, for as long.
        ["expect"] = new(true, 1, 1, First.Sentence),   // Fails unless the target soon shows this text.
        ["remember"] = new(true, 0, 0),                 // Keeps what the target shows for a later "same".
        ["same"] = new(true, 0, 0),                     // Fails unless the target shows what it did at "remember".
        ["locate"] = new(true, 0, 0),                   // Prints where the target is pressed.
        ["error"] = new(false, 1, 1, First.Sentence),   // An error with this text will be logged, and is no fault.
        ["shot"] = new(false, 1, 1, First.Word),        // Saves a picture under this name.
        ["sleep"] = new(false, 1, 1),                   // Waits for so many seconds.
        ["measure"] = new(false, 1, 1, First.Word),     // Prints, under this name, the longest frame since the last "measure".
        ["clock"] = new(false, 1, 1, First.Sentence),   // Sets date and time, or moves them: "clock +2d".
        ["restart"] = new(false, 0, 0),                 // Ends the game and starts it again with the same files.
        ["resize"] = new(false, 2, 2),                  // Gives the window this width and height.
    };

    /// <summary>A value as a number, or another one where the line has no such value.</summary>
    public float Number(int i, float otherwise = 0) => i < Values.Length ? ParseNumber(Values[i])!.Value : otherwise;

    /// <summary>Reads a script. A line that can't be understood fails with its number.</summary>
    public static List<TourStep> Read(string script)
    {
        var steps = new List<TourStep>();
        string[] lines = script.Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            string line = lines[i].Trim();
            if (line.Length > 0 && line[0] != '#')
            {
                steps.Add(ReadLine(line, number: i + 1));
            }
        }

        return steps;
    }

    private static TourStep ReadLine(string line, int number)
    {
        List<string> words = Words(line);
        string verb = words[0];
        if (!Verbs.TryGetValue(verb, out Form? form))
        {
            throw new FormatException($"line {number}: there is no step '{verb}'.");
        }

        words.RemoveAt(0);
        string target = "";
        if (form.Target)
        {
            target = words.Count > 0 ? words[0] : throw new FormatException($"line {number}: '{verb}' needs a target.");
            words.RemoveAt(0);
        }

        if (form.First == First.Sentence && words.Count > 1)
        {
            words = [string.Join(' ', words)];
        }

        if (words.Count < form.Least || words.Count > form.Most)
        {
            throw new FormatException($"line {number}: '{line}' has {words.Count} values after its target.");
        }

        string[] values = [.. words.Select(static word => word.Trim('"'))];
        if (verb == "clock" && ClockChange.Read(values[0], default) == null)
        {
            throw new FormatException($"line {number}: 'clock' needs a date such as 2027-01-04 09:00, or +2d, +3h, +10m.");
        }

        int texts = form.First == First.Number ? 0 : 1;
        if (values.Skip(texts).FirstOrDefault(static value => ParseNumber(value) == null) is { } wrong)
        {
            throw new FormatException($"line {number}: '{wrong}' is no number.");
        }

        return new TourStep(number, line, verb, target, values);
    }

    private static float? ParseNumber(string value) =>
        float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : null;

    /// <summary>The options for the program that a script names in its first line, as in "#: --days 7".</summary>
    public static string[] OptionsOf(string script) =>
        script.Split('\n')[0].Trim() is ['#', ':', .. var line] ? [.. Words(line).Select(static word => word.Trim('"'))] : [];

    /// <summary>The words of a line. What stands in quotes is one word and keeps them.</summary>
    private static List<string> Words(string line)
    {
        var words = new List<string>();
        int start = 0;
        bool quoted = false;
        for (int i = 0; i <= line.Length; i++)
        {
            if (i < line.Length && line[i] == '"')
            {
                quoted = !quoted;
            }

            if (i == line.Length || (line[i] == ' ' && !quoted))
            {
                if (i > start)
                {
                    words.Add(line[start..i]);
                }

                start = i + 1;
            }
        }

        return words;
    }

    /// <summary>What follows a verb.</summary>
    /// <param name="Target">Whether a target does.</param>
    /// <param name="Least">How many values come after that at least.</param>
    /// <param name="Most">How many come at most.</param>
    /// <param name="First">What the first value is. All others are numbers.</param>
    private sealed record Form(bool Target, int Least, int Most, First First = First.Number);

    private enum First
    {
        Number,

        /// <summary>A name, such as the key in "key enter 2".</summary>
        Word,

        /// <summary>All the rest of the line. It may have gaps and needs no quotes.</summary>
        Sentence,
    }
}
