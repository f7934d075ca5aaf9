using ContentBuilder.Building;

namespace ContentBuilder.Packages;

/// <summary>All that goes into one package. Data is fetched only when the package has to be written.</summary>
internal sealed class PackageDraft(string name, PackageSprites sprites)
{
    private readonly SortedDictionary<string, PackageEntry> entries = new(StringComparer.Ordinal);

    public string Name => name;

    public IEnumerable<PackageEntry> Entries => sprites.Entries().Concat(entries.Values);

    /// <summary>Adds an entry. Returns false if the package has one of that name already.</summary>
    public bool Add(string entry, string mark, Func<byte[]> data) => entries.TryAdd(entry, new PackageEntry(entry, mark, data));

    /// <inheritdoc cref="PackageSprites.Add"/>
    public bool Add(KeptSprite sprite, KeptOutput from) => sprites.Add(sprite, from);
}

/// <summary>An entry of a package file.</summary>
/// <param name="Name">Its name in the archive.</param>
/// <param name="Mark">Changes with the data.</param>
/// <param name="Make">Gives the data.</param>
internal sealed record PackageEntry(string Name, string Mark, Func<byte[]> Make);
