using ContentBuilder.Atlases;
using ContentBuilder.Building;

namespace ContentBuilder.Packages;

/// <summary>All that goes into one package. Data is fetched only when the package has to be written.</summary>
/// <param name="name">The package's.</param>
/// <param name="layoutCode">Changes with the code that lays sprites out.</param>
internal sealed class PackageDraft(string name, string layoutCode)
{
    private readonly SortedDictionary<string, (string Mark, Func<byte[]> Data)> entries = new(StringComparer.Ordinal);
    private readonly Dictionary<string, (KeptSprite Sprite, KeptOutput From)> sprites = [];

    public string Name => name;

    public bool Add(string entry, string mark, Func<byte[]> data) => entries.TryAdd(entry, (mark, data));

    public bool Add(KeptSprite sprite, KeptOutput from) => sprites.TryAdd(sprite.Name, (sprite, from));

    /// <summary>The sprites are one part of the package: they are laid out anew when one of them changes.</summary>
    public IEnumerable<PackagePart> Parts()
    {
        if (sprites.Count > 0)
        {
            KeptSprite[] all = [.. sprites.Values.Select(static pair => pair.Sprite)];
            yield return new PackagePart(
                "atlas",
                Fingerprints.Of(all.Select(static sprite => sprite.ToString()).Order(StringComparer.Ordinal).Append(layoutCode)),
                () => Atlas.Make(all, sprite => sprites[sprite.Name].From.Read(sprite.Mark)));
        }

        foreach ((string entry, (string mark, Func<byte[]> data)) in entries)
        {
            yield return new PackagePart(entry, mark, () => [(entry, data())]);
        }
    }
}

/// <summary>Entries of a package that change together.</summary>
/// <param name="Name">What the part is remembered by.</param>
/// <param name="Mark">Changes with the data.</param>
/// <param name="Make">Gives the entries.</param>
internal sealed record PackagePart(string Name, string Mark, Func<IEnumerable<(string Entry, byte[] Data)>> Make);
