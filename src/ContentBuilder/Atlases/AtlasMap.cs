using System.Text.Json;
using ContentBuilder.Building;
using Stagecraft;

namespace ContentBuilder.Atlases;

/// <summary>Which packages put their sprites on common pages, so that what is drawn mixed takes few batches: content/packages.json.</summary>
internal sealed class AtlasMap(Folders folders, string layoutCode)
{
    public const string File = "content/packages.json";

    private readonly Dictionary<string, string> holders = Read(Path.Combine(folders.Root, File));
    private readonly Dictionary<string, Atlas> atlases = [];

    public Atlas Of(string package)
    {
        string holder = holders.GetValueOrDefault(package, package);
        return atlases.TryGetValue(holder, out Atlas? atlas) ? atlas : atlases[holder] = new Atlas(holder, layoutCode);
    }

    /// <summary>From packages to the one that has their pages.</summary>
    private static Dictionary<string, string> Read(string file) => System.IO.File.Exists(file)
        ? JsonSerializer.Deserialize<Data>(System.IO.File.ReadAllBytes(file), PackageFile.Json)!.Atlases
            .SelectMany(static atlas => atlas.Value.Select(package => (package, atlas.Key)))
            .ToDictionary(static pair => pair.package, static pair => pair.Key)
        : [];

    private sealed record Data(Dictionary<string, string[]> Atlases);
}
