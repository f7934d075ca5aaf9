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
        (string Name, int Number, int Line)? speaker = null;
        string? korean = null;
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
                speaker = (found.Groups["name"].Value, number, i + 1);
            }
            else if (source[i].StartsWith("- ", StringComparison.Ordinal))
            {
                string text = source[i][2..];
                if (speaker is not { } who)
                {
                    problem($"{place}: nobody says this");
                }
                else if (korean == null)
                {
                    korean = text;
                }
                else
                {
                    lines.Add(new($"{name.Replace('-', '_')}_{who.Number}", who.Number, isClosing, who.Name, korean, text, $"{path}({who.Line})"));
                    (speaker, korean) = (null, null);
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
            if (speaker is { } silent)
            {
                problem($"{path}({silent.Line}): {silent.Name} needs a line in Korean and one in English");
                (speaker, korean) = (null, null);
            }
        }
    }

    [GeneratedRegex(@"^\*\*((?<number>\d+)\. )?(?<name>[^*]+)\*\* · ")]
    private static partial Regex Speaker();
}
