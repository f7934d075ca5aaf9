using System.Globalization;
using ContentBuilder.Tables;
using ContentBuilder.Templates;
using Hollin.TovRPG;
using Stagecraft;

namespace ContentBuilder.Packages;

/// <summary>
/// Finds out which pictures and sounds are missing that the game asks for by numbers. No template names them, so no other check sees them.
/// </summary>
internal sealed class WantedAssets(string root, AssetIndex assets)
{
    /// <summary>The list of such pictures. A row names a package, a picture with a place for the number, and the numbers.</summary>
    public const string List = "content/art/wanted.csv";

    /// <summary>The most missing pictures of a row that a message names.</summary>
    private const int MostTold = 5;

    /// <summary>The columns of the sound list that are needed here.</summary>
    private const int SoundNumber = 0, SoundName = 1;

    public IEnumerable<string> Problems => [.. MissingPictures(), .. MissingSounds(), .. MisnumberedSounds()];

    private IEnumerable<string> MissingPictures()
    {
        foreach ((string place, string[] row) in Read(List))
        {
            (string package, string picture, string numbers) = (row[0], row[1], row[2]);
            foreach (string table in numbers.Split('|').Where(part => part.Length > 0 && !IsRange(part) && !File.Exists(Path.Combine(root, FileOf(part)))))
            {
                yield return $"{place}: there is no table {table}";
            }

            string[] missing = [.. Numbers(numbers)
                .Select(number => string.Format(CultureInfo.InvariantCulture, picture, number))
                .Where(name => assets.Find(typeof(Sprite), package, name) == null)];
            if (missing.Length > 0)
            {
                string others = missing.Length > MostTold ? $" and {missing.Length - MostTold} more" : "";
                yield return $"{place}: {package} has no picture {string.Join(", ", missing.Take(MostTold))}{others}";
            }
        }
    }

    private IEnumerable<string> MissingSounds() =>
        from line in Read(TablesStep.Sounds)
        let name = line.Row[SoundName]
        where assets.Find(typeof(SoundClip), "sound", name) == null
        select $"{line.Place}: there is no sound {name}";

    /// <summary>
    /// Members of <see cref="SoundId"/> whose number the sound list gives to a clip of another name, or to none. Content without a sound list, as tests
    /// have it, isn't checked.
    /// </summary>
    private IEnumerable<string> MisnumberedSounds()
    {
        ILookup<string, string> names = Read(TablesStep.Sounds)
            .ToLookup(static line => line.Row[SoundNumber], static line => line.Row[SoundName].Replace("-", "", StringComparison.Ordinal));
        return from sound in names.Count > 0 ? Enum.GetValues<SoundId>() : []
               where !names[$"{(int)sound}"].Contains($"{sound}", StringComparer.OrdinalIgnoreCase)
               select $"{TablesStep.Sounds}(1): {nameof(SoundId)} expects {sound} to be number {(int)sound}";
    }

    /// <summary>The numbers that a cell such as "1..3|data/ItemData" stands for. An empty cell stands for a single picture.</summary>
    private IEnumerable<int> Numbers(string cell) => cell.Length == 0 ? [0] : cell.Split('|').SelectMany(NumbersOfPart);

    /// <summary>The numbers of a range such as "1..3", or those in the first column of a table such as "data/ItemData".</summary>
    private IEnumerable<int> NumbersOfPart(string part) => part.Split("..") is [var first, var last]
        ? Enumerable.Range(Number(first), Number(last) - Number(first) + 1)
        : Read(FileOf(part)).Select(static line => Number(line.Row[0]));

    private static bool IsRange(string part) => part.Contains("..", StringComparison.Ordinal);

    private static string FileOf(string table) => $"{TablesStep.Folder}/{table}.csv";

    /// <summary>The rows below the heading. A file that isn't there has none.</summary>
    private IEnumerable<(string Place, string[] Row)> Read(string file)
    {
        string path = Path.Combine(root, file);
        IEnumerable<string> lines = File.Exists(path) ? File.ReadLines(path) : [];
        return lines.Index().Skip(1).Select(line => ($"{file}({line.Index + 1})", line.Item.Split(',')));
    }

    private static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
