using System.Globalization;
using System.Text.RegularExpressions;

namespace ContentBuilder.Texts;

/// <summary>One line of a dialogue.</summary>
/// <param name="Key">The key under which the line stands among the texts.</param>
/// <param name="Number">The line's number in the file, from 1.</param>
/// <param name="IsClosing">Whether it is said after the battle.</param>
/// <param name="Speaker">The English name of whoever says it.</param>
/// <param name="Place">The file and the line in which the speaker stands.</param>
internal sealed record DialogueLine(string Key, int Number, bool IsClosing, string Speaker, string Korean, string English, string Place);

/// <summary>
/// A dialogue, written to be read: "**Pin** · 핀", then the line in Korean and in English, each after "- ". "## Closing" begins what is said after a
/// battle. A speaker may carry a number ("**20. Pin**") where the game asks for lines by number.
/// </summary>
internal sealed partial record DialogueFile(string Name, List<DialogueLine> Lines)
{
    /// <summary>Reads a dialogue.</summary>
    /// <param name="root">The repository.</param>
    /// <param name="path">The file, from the root on.</param>
    /// <param name="problem">Gets faults.</param>
    public static DialogueFile Read(string root, string path, Action<string> problem)
    {
        string name = Path.GetFileNameWithoutExtension(path);
        var lines = new List<DialogueLine>();
        bool isClosing = false;

        // Who speaks, until the line has been said in both languages.
        (string Name, int Number, string Place, string? Korean)? speech = null;
        string[] source = File.ReadAllLines(Path.Combine(root, path));
        for (int i = 0; i < source.Length; i++)
        {
            string place = $"{path}({i + 1})";
            if (source[i].StartsWith("## ", StringComparison.Ordinal))
            {
                EndSpeech();
                isClosing = source[i] == "## Closing";
            }
            else if (Speaker().Match(source[i]) is { Success: true } found)
            {
                EndSpeech();
                int number = found.Groups["number"].Success ? int.Parse(found.Groups["number"].Value, CultureInfo.InvariantCulture) : lines.Count + 1;
                speech = (found.Groups["name"].Value, number, place, Korean: null);
            }
            else if (source[i].StartsWith("- ", StringComparison.Ordinal))
            {
                string text = source[i][2..];
                if (speech is not { } said)
                {
                    problem($"{place}: nobody says this");
                }
                else if (said.Korean == null)
                {
                    speech = said with { Korean = text };
                }
                else
                {
                    lines.Add(new($"{name.Replace('-', '_')}_{said.Number}", said.Number, isClosing, said.Name, said.Korean, text, said.Place));
                    speech = null;
                }
            }
            else if (source[i].Length == 0)
            {
                EndSpeech();
            }
        }

        EndSpeech();
        return new DialogueFile(name, lines);

        // Tells a speaker who hasn't said the line in both languages.
        void EndSpeech()
        {
            if (speech is { } unfinished)
            {
                problem($"{unfinished.Place}: {unfinished.Name} needs a line in Korean and one in English");
                speech = null;
            }
        }
    }

    [GeneratedRegex(@"^\*\*((?<number>\d+)\. )?(?<name>[^*]+)\*\* · ")]
    private static partial Regex Speaker();
}
