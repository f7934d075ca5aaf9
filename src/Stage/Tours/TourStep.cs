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
    /// <summary>
    /// All steps, each with what follows it. NAME stands for a single word, and TEXT for the rest of the line, which needs no quotes. All other values are numbers,
    /// and those in brackets can be left out.
    /// </summary>
    private static readonly Dictionary<string, string[]> Forms = new[]
    {
        "tap TARGET [TIMES]",     // Presses the target; "tap ok 2" is a double click.
        "hold TARGET SECONDS",    // Keeps it pressed for so long.
        "drag TARGET RIGHT UP",   // Pulls it so far, in units of the screen.
        "type TEXT",              // Types into the field that was tapped.
        "key NAME [TIMES]",       // Presses "back", "enter" or another EditKey; "key enter 2" does it twice at once.
        "wait TARGET [SECONDS]",  // Waits until the target shows, for 10 seconds or as many as named.
        "gone TARGET [SECONDS]",  // Waits until nothing on the screen is such a target, for as long.
        "expect TARGET TEXT",     // Fails unless the target soon shows this text.
        "remember TARGET",        // Keeps what the target shows for a later "same".
        "same TARGET",            // Fails unless the target shows what it did at "remember".
        "locate TARGET",          // Prints where the target is pressed.
        "error TEXT",             // An error with this text will be logged, and is no fault.
        "shot NAME",              // Saves a picture under this name.
        "sleep SECONDS",          // Waits.
        "measure NAME",           // Prints, under this name, the longest frame since the last "measure".
        "clock TEXT",             // Sets date and time, or moves them: "clock +2d".
        "restart",                // Ends the game and starts it again with the same files.
        "resize WIDTH HEIGHT",    // Gives the window this size.
    }.Select(static form => form.Split(' ')).ToDictionary(static words => words[0], static words => words[1..]);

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
        if (!Forms.TryGetValue(verb, out string[]? form))
        {
            throw new FormatException($"line {number}: there is no step '{verb}'.");
        }

        words.RemoveAt(0);
        string target = "";
        if (form is ["TARGET", ..])
        {
            target = words.Count > 0 ? words[0] : throw new FormatException($"line {number}: '{verb}' needs a target.");
            words.RemoveAt(0);
            form = form[1..];
        }

        if (form is ["TEXT"] && words.Count > 1)
        {
            words = [string.Join(' ', words)];
        }

        int least = form.Count(static value => value[0] != '[');
        if (words.Count < least || words.Count > form.Length)
        {
            throw new FormatException($"line {number}: '{line}' has too {(words.Count < least ? "few" : "many")} values.");
        }

        string[] values = [.. words.Select(static word => word.Trim('"'))];
        if (verb == "clock" && ClockChange.Read(values[0], default) == null)
        {
            throw new FormatException($"line {number}: 'clock' needs a date such as 2027-01-04 09:00, or +2d, +3h, +10m.");
        }

        int texts = form is ["NAME" or "TEXT", ..] ? 1 : 0;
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
}
