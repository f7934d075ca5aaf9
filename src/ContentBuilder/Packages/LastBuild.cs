using ContentBuilder.Building;

namespace ContentBuilder.Packages;

/// <summary>What the last build was made from, and which packages it left.</summary>
internal sealed class LastBuild(Folders folders)
{
    private readonly string path = Path.Combine(folders.Cache, "done");

    /// <summary>Whether everything is as it was, so that there is nothing to build.</summary>
    /// <param name="key">Changes with everything from which packages are made.</param>
    public bool IsStill(string key) =>
        File.Exists(path) && File.ReadAllLines(path) is [var last, .. var names] && last == key
        && names.All(name => File.Exists(Path.Combine(folders.Packages, name)));

    /// <summary>Must be called before the first package changes. Should the build be broken off, the next one then looks at everything again.</summary>
    public void Forget() => File.Delete(path);

    /// <summary>Notes that a build is done, and removes packages that are no longer made.</summary>
    /// <param name="key">As for <see cref="IsStill"/>.</param>
    /// <param name="names">The packages that there are now.</param>
    /// <param name="isSound">False after problems: the next build then looks at everything again.</param>
    public void Finish(string key, IReadOnlyCollection<string> names, bool isSound)
    {
        foreach (string file in Directory.EnumerateFiles(folders.Packages).Where(file => !names.Contains(Path.GetFileName(file))))
        {
            File.Delete(file);
        }

        File.WriteAllLines(path, [isSound ? key : "", .. names]);
    }
}
