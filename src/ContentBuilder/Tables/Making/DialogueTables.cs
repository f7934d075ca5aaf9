using ContentBuilder.Tables.Design;
using ContentBuilder.Texts;
using Hollin.TovRPG;

namespace ContentBuilder.Tables.Making;

/// <summary>Makes the tables of the dialogues in stages and guides, with the portrait of whoever speaks.</summary>
internal static class DialogueTables
{
    /// <summary>
    /// The dialogues of the guides, and the sheets to which they go, which are numbered like <see cref="TutorialType"/>. The opening's battle and its pictures
    /// share the first sheet, as they ask for their lines by number.
    /// </summary>
    private static readonly (string Dialogue, int Sheet)[] Guides =
    [
        ("intro-battle", 0), ("intro-cinematic", 0), ("guide-main", 1), ("guide-heroes", 4), ("guide-arena", 5), ("guide-week-dungeon", 6), ("guide-guild", 7),
        ("guide-equipment", 8), ("guide-soldiers", 9), ("guide-raid", 10), ("guide-tower", 11), ("guide-tower-squad", 12), ("guide-tower-battle", 13),
    ];

    private const int GuideSheets = 14;

    public static void Make(GameDesign design, GameTables tables, GameTexts texts)
    {
        var speakers = new Speakers(design, texts);
        CheckNames(design, texts);
        foreach (DialogueFile story in texts.Dialogues.Where(IsStory))
        {
            tables.Add("data", story.Name, new StoryDialog { param = [.. story.Lines.Select(line => StoryRow(line, speakers.Portrait(line), speakers))] });
        }

        List<TutorialDialog.Param>[] sheets = [.. Enumerable.Range(0, GuideSheets).Select(static _ => new List<TutorialDialog.Param>())];
        foreach ((string name, int sheet) in Guides)
        {
            foreach (DialogueLine line in texts.Dialogues.Find(file => file.Name == name)?.Lines ?? [])
            {
                AddTo(sheets[sheet], line, speakers, design.Reader);
            }
        }

        tables.Add<TutorialDialog, TutorialDialog.Param>([.. sheets]);
    }

    private static bool IsStory(DialogueFile file) => file.Name.StartsWith("stage", StringComparison.Ordinal);

    /// <summary>Tells the guides that have no dialogue, and the dialogues that nobody would ever read because no guide has their name.</summary>
    private static void CheckNames(GameDesign design, GameTexts texts)
    {
        string[] written = [.. texts.Dialogues.Where(static file => !IsStory(file)).Select(static file => file.Name)];
        string[] wanted = [.. Guides.Select(static guide => guide.Dialogue)];
        Tell(wanted.Except(written), "this dialogue of a guide is missing");
        Tell(written.Except(wanted), "no guide has this dialogue");

        void Tell(IEnumerable<string> names, string fault)
        {
            foreach (string name in names)
            {
                design.Reader.Problem($"{GameTexts.Folder}/stories/{name}.md(1): {fault}");
            }
        }
    }

    private static StoryDialog.Param StoryRow(DialogueLine line, int portrait, Speakers speakers) => new()
    {
        type = line.IsClosing ? Tov_StageStoryManager.AfterFight : Tov_StageStoryManager.BeforeFight,
        step = line.Number,
        thumbnail = portrait,
        name = $"hero_{portrait}",
        message = line.Key,
        direction = speakers.Side(portrait),
    };

    /// <summary>Puts a line of a guide into the row of its number. Numbers that nobody uses leave empty rows.</summary>
    private static void AddTo(List<TutorialDialog.Param> sheet, DialogueLine line, Speakers speakers, RowReader reader)
    {
        while (sheet.Count < line.Number)
        {
            sheet.Add(new TutorialDialog.Param { step = sheet.Count + 1 });
        }

        TutorialDialog.Param row = sheet[line.Number - 1];
        if (row.message.Length > 0)
        {
            reader.Problem($"{line.Place}: the line {row.message} of the same sheet has this number already");
        }

        row.thumnail = speakers.Portrait(line);
        row.name = $"hero_{row.thumnail}";
        row.message = line.Key;
        row.direction = speakers.Side(row.thumnail);
    }
}
