using System.Globalization;

namespace Stagecraft;

/// <summary>A line of a tour: what to do, with what, and its place in the file.</summary>
public sealed record TourStep(int Line, string Text, string Verb, string Target, string[] Values)
{
    /// <summary>What a line may begin with: whether a target follows, and how many values come after that at least and at most.</summary>
    private static readonly Dictionary<string, (bool Target, int Least, int Most)> Verbs = new()
    {
        ["tap"] = (true, 0, 1),
        ["hold"] = (true, 1, 1),
        ["drag"] = (true, 2, 2),
        ["type"] = (false, 1, 1),
        ["key"] = (false, 1, 2),
        ["wait"] = (true, 0, 1),
        ["gone"] = (true, 0, 1),
        ["expect"] = (true, 1, 1),
        ["remember"] = (true, 0, 0),
        ["same"] = (true, 0, 0),
        ["locate"] = (true, 0, 0),
        ["error"] = (false, 1, 1),
        ["shot"] = (false, 1, 1),
        ["sleep"] = (false, 1, 1),
        ["measure"] = (false, 1, 1),
        ["clock"] = (false, 1, 1),
        ["restart"] = (false, 0, 0),
        ["resize"] = (false, 2, 2),
    };

    /// <summary>A value as a number, or another one where the line has no such value.</summary>
    public float Number(int i, float otherwise = 0) =>
        i < Values.Length ? float.Parse(Values[i], CultureInfo.InvariantCulture) : otherwise;

    /// <summary>Reads a script. A line that can't be understood fails with its number.</summary>
    public static List<TourStep> Read(string script)
    {
        var steps = new List<TourStep>();
        string[] lines = script.Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            string line = lines[i].Trim();
            if (line.Length == 0 || line[0] == '#')
            {
                continue;
            }

            List<string> words = Words(line);
            string verb = words[0];
            if (!Verbs.TryGetValue(verb, out (bool Target, int Least, int Most) form))
            {
                throw new FormatException($"line {i + 1}: there is no step '{verb}'.");
            }

            words.RemoveAt(0);
            string target = "";
            if (form.Target)
            {
                target = words.Count > 0 ? words[0] : throw new FormatException($"line {i + 1}: '{verb}' needs a target.");
                words.RemoveAt(0);
            }

            // What is typed and expected may have gaps and needs no quotes.
            if (verb is "type" or "expect" or "error" or "clock" && words.Count > 1)
            {
                words = [string.Join(' ', words)];
            }

            if (words.Count < form.Least || words.Count > form.Most)
            {
                throw new FormatException($"line {i + 1}: '{line}' has {words.Count} values after its target.");
            }

            if (verb == "clock" && ClockChange.Read(words[0].Trim('"'), default) == null)
            {
                throw new FormatException($"line {i + 1}: 'clock' needs a date such as 2027-01-04 09:00, or +2d, +3h, +10m.");
            }

            steps.Add(new TourStep(i + 1, line, verb, target, [.. words.Select(static word => word.Trim('"'))]));
        }

        return steps;
    }

    /// <summary>The options for the program that a script names in its first line, as in "#: --days 7".</summary>
    public static string[] OptionsOf(string script) =>
        script.Split('\n')[0].Trim() is ['#', ':', .. var line] ? [.. Words(line).Select(static word => word.Trim('"'))] : [];

    /// <summary>Parts at gaps; what stands in quotes stays whole and keeps them.</summary>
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
