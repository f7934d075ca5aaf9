using System.Globalization;
using ContentBuilder.Tables;
using ContentBuilder.Templates;
using Hollin.TovRPG;
using Stagecraft;

namespace ContentBuilder.Packages;

/// <summary>
/// Pictures that the game asks for by names which it puts together from a number, and the sounds that it plays by number: no template names
/// them, so nobody else would notice one that is missing.
/// </summary>
internal sealed class WantedAssets(string root, AssetIndex assets)
{
    /// <summary>Its rows name a package, a picture with a place for the number, and the numbers.</summary>
    public const string List = "content/art/wanted.csv";

    /// <summary>How many missing pictures of a row are named.</summary>
    private const int Told = 5;

    public IEnumerable<string> Problems => [.. MissingPictures(), .. MissingSounds(), .. MisnumberedSounds()];

    private IEnumerable<string> MissingPictures()
    {
        foreach ((string place, string[] row) in Read(List))
        {
            string[] missing = [.. Numbers(row[2])
                .Select(number => string.Format(CultureInfo.InvariantCulture, row[1], number))
                .Where(name => assets.Find(typeof(Sprite), row[0], name) == null)];
            if (missing.Length > 0)
            {
                string others = missing.Length > Told ? $" and {missing.Length - Told} more" : "";
                yield return $"{place}: {row[0]} has no picture {string.Join(", ", missing.Take(Told))}{others}";
            }
        }
    }

    private IEnumerable<string> MissingSounds() =>
        from line in Read(TablesStep.Sounds)
        where assets.Find(typeof(SoundClip), "sound", line.Row[1]) == null
        select $"{line.Place}: there is no sound {line.Row[1]}";

    /// <summary>Members of <see cref="SoundId"/> whose number the sound list gives to a clip of another name, or to none.</summary>
    private IEnumerable<string> MisnumberedSounds()
    {
        ILookup<string, string> names = Read(TablesStep.Sounds)
            .ToLookup(static line => line.Row[0], static line => line.Row[1].Replace("-", "", StringComparison.Ordinal));
        return from sound in names.Count > 0 ? Enum.GetValues<SoundId>() : []
               where !names[$"{(int)sound}"].Contains($"{sound}", StringComparer.OrdinalIgnoreCase)
               select $"{TablesStep.Sounds}(1): {nameof(SoundId)} expects {sound} to be number {(int)sound}";
    }

    /// <summary>What a cell means by "1..3|data/ItemData": ranges, and tables whose first column counts. An empty one stands for a single picture.</summary>
    private IEnumerable<int> Numbers(string cell) => cell.Length == 0 ? [0] : cell.Split('|').SelectMany(part =>
        part.Split("..") is [var first, var last]
            ? Enumerable.Range(Number(first), Number(last) - Number(first) + 1)
            : Read($"{TablesStep.Folder}/{part}.csv").Select(static line => Number(line.Row[0])));

    /// <summary>The rows below the heading. A file that isn't there has none.</summary>
    private IEnumerable<(string Place, string[] Row)> Read(string file)
    {
        string path = Path.Combine(root, file);
        return (File.Exists(path) ? File.ReadLines(path) : []).Index().Skip(1).Select(line => ($"{file}({line.Index + 1})", line.Item.Split(',')));
    }

    private static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
