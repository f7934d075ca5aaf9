using System.Globalization;
using System.Text.RegularExpressions;

namespace ContentBuilder.Texts;

/// <summary>Takes the lines of a dialogue's file one after the other. Those that have none of its forms are remarks, and the game doesn't show them.</summary>
/// <param name="name">The dialogue's name, with which the keys of its lines begin.</param>
/// <param name="problem">Gets faults.</param>
internal sealed partial class DialogueReader(string name, Action<string> problem)
{
    private bool isClosing;

    /// <summary>The line whose speaker was read last, until it has been said in both languages.</summary>
    private DialogueLine? unfinished;

    /// <summary>All lines that have been said in both languages.</summary>
    public List<DialogueLine> Finished { get; } = [];

    /// <param name="place">The file and the number of the line, for messages.</param>
    public void Take(string line, string place)
    {
        if (line.StartsWith("- ", StringComparison.Ordinal))
        {
            Say(line[2..], place);
        }
        else if (line.StartsWith("## ", StringComparison.Ordinal))
        {
            EndSpeech();
            isClosing = line == "## Closing";
            if (!isClosing && line != "## Opening")
            {
                problem($"{place}: a dialogue has only the parts Opening and Closing");
            }
        }
        else if (Speaker().Match(line) is { Success: true } speaker)
        {
            EndSpeech();
            Group written = speaker.Groups["number"];
            int number = written.Success ? int.Parse(written.Value, CultureInfo.InvariantCulture) : Finished.Count + 1;
            string key = $"{name.Replace('-', '_')}_{number}";
            unfinished = new DialogueLine(key, number, isClosing, speaker.Groups["name"].Value, Korean: "", English: "", place);
        }
        else if (line.Length == 0)
        {
            EndSpeech();
        }
    }

    /// <summary>Reports the last speaker if the line hasn't been said in both languages. The end of the file ends a speech too.</summary>
    public void EndSpeech()
    {
        if (unfinished != null)
        {
            problem($"{unfinished.Place}: {unfinished.Speaker} needs a line in Korean and one in English");
            unfinished = null;
        }
    }

    /// <summary>Lets the speaker say the line, first in Korean and then in English.</summary>
    private void Say(string text, string place)
    {
        if (unfinished == null)
        {
            problem($"{place}: nobody says this");
        }
        else if (unfinished.Korean.Length == 0)
        {
            unfinished = unfinished with { Korean = text };
        }
        else
        {
            Finished.Add(unfinished with { English = text });
            unfinished = null;
        }
    }

    [GeneratedRegex(@"^\*\*((?<number>\d+)\. )?(?<name>[^*]+)\*\* · ")]
    private static partial Regex Speaker();
}
