using ContentBuilder.Building;

namespace ContentBuilder.Packages;

/// <summary>What the last build was made from, and which packages it left.</summary>
internal sealed class LastBuild(Folders folders)
{
    private readonly string path = Path.Combine(folders.Cache, "done");

    public bool IsStill(string key) =>
        File.Exists(path) && File.ReadAllLines(path) is [var last, .. var names] && last == key
        && names.All(name => File.Exists(Path.Combine(folders.Packages, name)));

    /// <summary>Removes packages that are no longer made. After problems the next build looks at everything again.</summary>
    public void Finish(string key, IReadOnlyCollection<string> names, bool isSound)
    {
        foreach (string file in Directory.EnumerateFiles(folders.Packages).Where(file => !names.Contains(Path.GetFileName(file))))
        {
            File.Delete(file);
        }

        File.WriteAllLines(path, [isSound ? key : "", .. names]);
    }
}
