using System.Globalization;
using ContentBuilder.Tables.Design;
using ContentBuilder.Texts;
using Hollin.TovRPG;

namespace ContentBuilder.Tables.Making;

/// <summary>Finds the portrait of whoever speaks in a dialogue, and the side of the screen on which it shows.</summary>
internal sealed class Speakers(GameDesign design, GameTexts texts)
{
    /// <summary>The portraits of Lady Shear and her herald Snip. They never fight, but speak from the enemy's side like the bosses.</summary>
    private static readonly int[] Court = [9102, 9103];

    /// <summary>The portraits by the English names of those whom they show.</summary>
    private readonly Dictionary<string, int> portraits = FindPortraits(design, texts);

    /// <summary>The portrait of whoever says a line. A name that nobody has is told as a fault, and gives 0.</summary>
    public int Portrait(DialogueLine line)
    {
        if (!portraits.TryGetValue(line.Speaker, out int portrait))
        {
            design.Reader.Problem($"{line.Place}: nobody is called {line.Speaker}");
        }

        return portrait;
    }

    /// <summary>Where a portrait shows: friends on the left, and enemies on the right.</summary>
    public int Side(int portrait)
    {
        bool isEnemy = Court.Contains(portrait) || design.Bosses.Exists(boss => boss.id == portrait);
        return isEnemy ? Tov_StoryDialog.Right : Tov_StoryDialog.Left;
    }

    /// <summary>
    /// Reads whom the portraits show: the text "hero_1001" is the name of whoever has portrait 1001. A name that two of them have is told as a fault, since
    /// nobody could say who of them speaks.
    /// </summary>
    private static Dictionary<string, int> FindPortraits(GameDesign design, GameTexts texts)
    {
        const string Prefix = "hero_";
        var found = new Dictionary<string, int>();
        foreach ((string key, GameText name) in texts.Data)
        {
            bool isName = key.StartsWith(Prefix, StringComparison.Ordinal) && !key.EndsWith("_text", StringComparison.Ordinal);

            // The check of the texts tells which names are missing.
            if (isName && name.English is { Length: > 0 } english && !found.TryAdd(english, int.Parse(key[Prefix.Length..], CultureInfo.InvariantCulture)))
            {
                design.Reader.Problem($"{name.Place}: somebody else is called {english} too");
            }
        }

        return found;
    }
}
