namespace ContentBuilder.Texts;

/// <summary>One line of a dialogue.</summary>
/// <param name="Key">The key under which the line stands among the texts.</param>
/// <param name="Number">The number by which the game asks for the line: the one before its speaker or, without that, its place in the file from 1.</param>
/// <param name="IsClosing">Whether it is said after the battle.</param>
/// <param name="Speaker">The English name of whoever says it.</param>
/// <param name="Place">The file and the line in which the speaker stands.</param>
internal sealed record DialogueLine(string Key, int Number, bool IsClosing, string Speaker, string Korean, string English, string Place);

/// <summary>
/// A dialogue, written to be read: "**Pin** · 핀", then the line in Korean and in English, each after "- ". "## Closing" begins what is said after a
/// battle. A speaker may carry a number ("**20. Pin**") where the game asks for lines by number.
/// </summary>
internal sealed record DialogueFile(string Name, List<DialogueLine> Lines)
{
    /// <summary>Reads a dialogue.</summary>
    /// <param name="root">The repository.</param>
    /// <param name="path">The file, from the root on.</param>
    /// <param name="problem">Gets faults.</param>
    public static DialogueFile Read(string root, string path, Action<string> problem)
    {
        string name = Path.GetFileNameWithoutExtension(path);
        var reader = new DialogueReader(name, problem);
        foreach ((int i, string line) in File.ReadAllLines(Path.Combine(root, path)).Index())
        {
            reader.Take(line, place: $"{path}({i + 1})");
        }

        reader.EndSpeech();
        return new DialogueFile(name, reader.Finished);
    }
}
