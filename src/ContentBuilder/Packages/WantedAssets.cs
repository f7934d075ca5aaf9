using System.Globalization;
using ContentBuilder.Tables;
using ContentBuilder.Templates;
using Hollin.TovRPG;
using Stagecraft;

namespace ContentBuilder.Packages;

/// <summary>
/// Pictures that the game asks for by names which it puts together from a number, and the sounds that it plays by number: no template names
/// them, so nobody else would notice one that is missing. "numbers" holds ranges and tables, whose first column counts.
/// </summary>
internal static class WantedAssets
{
    public const string File = "content/art/wanted.csv";

    private const string Tables = "content/tables";

    public static IEnumerable<string> Missing(string root, AssetIndex assets)
    {
        string path = Path.Combine(root, File);
        foreach ((int line, string row) in (System.IO.File.Exists(path) ? System.IO.File.ReadLines(path) : []).Index().Skip(1))
        {
            string[] cells = row.Split(',');
            string[] missing = [.. Numbers(root, cells[2])
                .Select(number => string.Format(CultureInfo.InvariantCulture, cells[1], number))
                .Where(name => assets.Find(typeof(Sprite), cells[0], name) == null)];
            if (missing.Length > 0)
            {
                yield return $"{File}({line + 1}): {cells[0]} has no picture {string.Join(", ", missing.Take(5))}{(missing.Length > 5 ? $" and {missing.Length - 5} more" : "")}";
            }
        }
    }

    public static IEnumerable<string> Silent(string root, AssetIndex assets)
    {
        string path = Path.Combine(root, TablesStep.Sounds);
        return (System.IO.File.Exists(path) ? System.IO.File.ReadLines(path) : []).Index().Skip(1)
            .Where(row => assets.Find(typeof(SoundClip), "sound", row.Item.Split(',')[1]) == null)
            .Select(static row => $"{TablesStep.Sounds}({row.Index + 1}): there is no sound {row.Item.Split(',')[1]}");
    }

    /// <summary>Members of <see cref="SoundId"/> whose number the sound list gives to a clip of another name, or to none.</summary>
    public static IEnumerable<string> Misnumbered(string root)
    {
        string path = Path.Combine(root, TablesStep.Sounds);
        if (!System.IO.File.Exists(path))
        {
            return [];
        }

        string[] rows = [.. System.IO.File.ReadLines(path).Select(static row => row.Replace("-", "", StringComparison.Ordinal))];
        return Enum.GetNames<SoundId>().Select(static name => $"{(int)Enum.Parse<SoundId>(name)},{name},")
            .Where(start => !rows.Any(row => row.StartsWith(start, StringComparison.OrdinalIgnoreCase)))
            .Select(static start => $"{TablesStep.Sounds}(1): {nameof(SoundId)} expects a row that begins with {start}");
    }

    private static IEnumerable<int> Numbers(string root, string text) => text.Length == 0 ? [0] : text.Split('|').SelectMany(part =>
        part.Split("..") is [var from, var to]
            ? Enumerable.Range(int.Parse(from, CultureInfo.InvariantCulture), int.Parse(to, CultureInfo.InvariantCulture) - int.Parse(from, CultureInfo.InvariantCulture) + 1)
            : System.IO.File.ReadLines(Path.Combine(root, Tables, part + ".csv")).Skip(1).Select(static row => int.Parse(row.Split(',')[0], CultureInfo.InvariantCulture)));
}
