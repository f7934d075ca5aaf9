using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace ContentBuilder.Texts;

/// <summary>A text in both languages. A language is null while it is missing.</summary>
/// <param name="Place">The file and the line of the one that was read first.</param>
internal sealed record GameText(string Place)
{
    public string? Korean { get; set; }

    public string? English { get; set; }
}

/// <summary>
/// All texts of the game: "content/texts/TABLE/FEATURE.korean.xml" and "….english.xml", and the dialogues, which count as data texts.
/// Reading them finds texts that one language lacks, and those that have other places for values and colours in one language than in the other.
/// </summary>
internal sealed partial class GameTexts
{
    public const string Folder = "content/texts";

    /// <summary>The only texts into which the game puts values and colours.</summary>
    private const string MessageTable = "Languages";

    private const string DataTable = "Languages_Data";

    private readonly Action<string> problem;

    public GameTexts(string root, Action<string> problem)
    {
        this.problem = problem;
        foreach (string table in Tables.Keys)
        {
            foreach (string file in Directory.EnumerateFiles(Path.Combine(root, Folder, table), "*.xml").Order(StringComparer.Ordinal))
            {
                ReadFile(root, Path.GetRelativePath(root, file), Tables[table]);
            }
        }

        foreach (string file in Directory.EnumerateFiles(Path.Combine(root, Folder, "stories"), "*.md").Order(StringComparer.Ordinal))
        {
            var dialogue = DialogueFile.Read(root, Path.GetRelativePath(root, file), problem);
            Dialogues.Add(dialogue);
            foreach (DialogueLine line in dialogue.Lines)
            {
                if (!Data.TryAdd(line.Key, new GameText(line.Place) { Korean = line.Korean, English = line.English }))
                {
                    problem($"{line.Place}: there is a line {line.Number} already");
                }
            }
        }

        foreach ((string table, SortedDictionary<string, GameText> texts) in Tables)
        {
            foreach ((string key, GameText text) in texts)
            {
                Check(key, text, hasMarks: table == MessageTable);
            }
        }
    }

    /// <summary>Texts by key, in tables by the name of their asset.</summary>
    public Dictionary<string, SortedDictionary<string, GameText>> Tables { get; } = new()
    {
        [MessageTable] = new(StringComparer.Ordinal),
        ["Languages_UI"] = new(StringComparer.Ordinal),
        [DataTable] = new(StringComparer.Ordinal),
    };

    /// <summary>The texts that the game's tables name, such as those of heroes and items.</summary>
    public SortedDictionary<string, GameText> Data => Tables[DataTable];

    public List<DialogueFile> Dialogues { get; } = [];

    private void ReadFile(string root, string path, SortedDictionary<string, GameText> table)
    {
        bool isKorean = path.EndsWith(".korean.xml", StringComparison.Ordinal);
        if (!isKorean && !path.EndsWith(".english.xml", StringComparison.Ordinal))
        {
            problem($"{path}(1): the file's name must end in .korean.xml or .english.xml");
            return;
        }

        try
        {
            foreach (XElement text in XDocument.Load(Path.Combine(root, path), LoadOptions.SetLineInfo).Root!.Elements())
            {
                AddText(text, place: $"{path}({((IXmlLineInfo)text).LineNumber})", isKorean, table);
            }
        }
        catch (XmlException fault)
        {
            problem($"{path}({fault.LineNumber}): {fault.Message}");
        }
    }

    /// <summary>Adds a text in one of its languages.</summary>
    private void AddText(XElement element, string place, bool isKorean, SortedDictionary<string, GameText> table)
    {
        string key = (string?)element.Attribute("name") ?? "";
        if (key.Length == 0)
        {
            problem($"{place}: a text has no name");
            return;
        }

        if (!table.TryGetValue(key, out GameText? text))
        {
            table[key] = text = new GameText(place);
        }

        if ((isKorean ? text.Korean : text.English) != null)
        {
            problem($"{place}: {key} is there twice");
        }

        if (isKorean)
        {
            text.Korean = element.Value;
        }
        else
        {
            text.English = element.Value;
        }
    }

    /// <summary>Tells if a language is missing, or if the places for values and colours don't fit.</summary>
    private void Check(string key, GameText text, bool hasMarks)
    {
        if (string.IsNullOrEmpty(text.Korean) || string.IsNullOrEmpty(text.English))
        {
            problem($"{text.Place}: {key} is missing in {(string.IsNullOrEmpty(text.Korean) ? "Korean" : "English")}");
            return;
        }

        HashSet<string> marks = MarksOf(text.English);
        if (!marks.SetEquals(MarksOf(text.Korean)))
        {
            problem($"{text.Place}: {key} has other marks in Korean than in English");
        }

        if (ForeignMark().Match(text.English + text.Korean) is { Success: true } foreign)
        {
            problem($"{text.Place}: {key} has {foreign.Value}, which means nothing here");
        }

        string values = string.Concat(marks.Where(static mark => mark[0] == '#').Order(StringComparer.Ordinal));
        if (values is not ("" or "#" or "#1#2"))
        {
            problem($"{text.Place}: {key} must have # for one value, or #1 and #2 for two");
        }

        if (marks.Count > 0 && !hasMarks)
        {
            problem($"{text.Place}: {key} has a mark for a value or a colour, and only the texts in {MessageTable} get these");
        }

        if (!ClosesColours(text.Korean) || !ClosesColours(text.English))
        {
            problem($"{text.Place}: {key} doesn't close what it colours");
        }
    }

    /// <summary>Whether each coloured part ends before the next one begins.</summary>
    private static bool ClosesColours(string text) =>
        string.Concat(Marks().Matches(text).Select(static mark => mark.Value).Where(static mark => mark[0] == '@')).Replace("@[@]", "") == "";

    private static HashSet<string> MarksOf(string text) => [.. Marks().Matches(text).Select(static mark => mark.Value)];

    /// <summary>The marks within a text: # (or #1 and #2) is the place of a value, and what lies between @[ and @] is coloured.</summary>
    [GeneratedRegex(@"#\d*|@[\[\]]")]
    private static partial Regex Marks();

    /// <summary>Marks for values, colours and new lines as other programs have them.</summary>
    [GeneratedRegex(@"\{[^}]*\}|%[\d.$]*[a-z@]|\$\d|＃|\\n|</?color")]
    private static partial Regex ForeignMark();
}
