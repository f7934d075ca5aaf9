using System.Globalization;
using ContentBuilder.Tables.Design;
using ContentBuilder.Texts;
using Hollin.TovRPG;

namespace ContentBuilder.Tables.Making;

/// <summary>Makes the tables of the dialogues in stages and guides, with the portrait of whoever speaks.</summary>
internal static class DialogueTables
{
    /// <summary>
    /// The dialogues of the guides, and the sheets to which they go. The opening's battle and its pictures share the first sheet, as they ask for their
    /// lines by number.
    /// </summary>
    private static readonly (string Dialogue, int Sheet)[] Guides =
    [
        ("intro-battle", 0), ("intro-cinematic", 0), ("guide-main", 1), ("guide-heroes", 4), ("guide-arena", 5), ("guide-week-dungeon", 6), ("guide-guild", 7),
        ("guide-equipment", 8), ("guide-soldiers", 9), ("guide-raid", 10), ("guide-tower", 11), ("guide-tower-squad", 12), ("guide-tower-battle", 13),
    ];

    /// <summary>The portraits of Lady Shear and her herald Snip. They never fight, but speak from the enemy's side like the bosses.</summary>
    private static readonly int[] Court = [9102, 9103];

    private const int GuideSheets = 14;

    public static void Make(GameDesign design, GameTables tables, GameTexts texts)
    {
        // The text "hero_1001" is the name of whoever has portrait 1001.
        Dictionary<string, int> portraits = texts.Data
            .Where(static text => text.Key.StartsWith("hero_", StringComparison.Ordinal) && !text.Key.EndsWith("_text", StringComparison.Ordinal))
            .ToDictionary(static text => text.Value.English ?? "", static text => int.Parse(text.Key["hero_".Length..], CultureInfo.InvariantCulture));

        int Portrait(DialogueLine line)
        {
            if (!portraits.TryGetValue(line.Speaker, out int portrait))
            {
                design.Reader.Problem($"{line.Place}: nobody is called {line.Speaker}");
            }

            return portrait;
        }

        int Side(int portrait)
        {
            bool isEnemy = Court.Contains(portrait) || design.Bosses.Exists(boss => boss.id == portrait);
            return isEnemy ? Tov_StoryDialog.Right : Tov_StoryDialog.Left;
        }

        foreach (DialogueFile story in texts.Dialogues.Where(static file => file.Name.StartsWith("stage", StringComparison.Ordinal)))
        {
            tables.Add("data", story.Name, new StoryDialog
            {
                param = [.. story.Lines.Select(line => (Line: line, Portrait: Portrait(line))).Select(said => new StoryDialog.Param
                {
                    type = said.Line.IsClosing ? 1 : 0,
                    step = said.Line.Number,
                    thumbnail = said.Portrait,
                    name = $"hero_{said.Portrait}",
                    message = said.Line.Key,
                    direction = Side(said.Portrait),
                })],
            });
        }

        List<TutorialDialog.Param>[] sheets = [.. Enumerable.Range(0, GuideSheets).Select(static _ => new List<TutorialDialog.Param>())];
        foreach ((string name, int sheet) in Guides)
        {
            foreach (DialogueLine line in texts.Dialogues.Find(file => file.Name == name)?.Lines ?? [])
            {
                // Numbers that nobody uses leave empty rows.
                while (sheets[sheet].Count < line.Number)
                {
                    sheets[sheet].Add(new TutorialDialog.Param { step = sheets[sheet].Count + 1 });
                }

                TutorialDialog.Param row = sheets[sheet][line.Number - 1];
                row.thumnail = Portrait(line);
                row.name = $"hero_{row.thumnail}";
                row.message = line.Key;
                row.direction = Side(row.thumnail);
            }
        }

        tables.Add<TutorialDialog, TutorialDialog.Param>([.. sheets]);
    }
}
