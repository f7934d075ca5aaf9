using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Opens the packages from which the game takes its content, and keeps them open. What shows before they have been downloaded, such as the title, reads the
/// program's own packages without it.
/// </summary>
public sealed class Tov_AssetLoader : kISingleton<Tov_AssetLoader>
{
    /// <summary>The name of the manifest package, which lists what each package depends on. It is the same on every platform.</summary>
    public const string Manifest = "Android";

    /// <summary>The manifest package that the game opens.</summary>
    public string platform = Manifest;

    /// <summary>Whether to read downloaded packages instead of those that came with the program.</summary>
    public bool downloadAsset;

    /// <summary>The packages that have been opened. Null stands for one that another package needs, but that couldn't be opened. It isn't tried again.</summary>
    [State]
    public Dictionary<string, Package?> loadedBundle = [];

    [State]
    public Package? manifestBundle;

    /// <summary>The folder of downloaded packages, which the patch manager sets.</summary>
    [State]
    public string bundlePath = "";

    private string? BaseFolder => downloadAsset ? bundlePath : Stage.Packages.Folder;

    /// <summary>Opens a package and those that it depends on. The result is null for one that can't be opened, which the log tells.</summary>
    public Package? LoadBundle(string name)
    {
        if (loadedBundle.TryGetValue(name, out Package? known))
        {
            return known;
        }

        if (Stage.Packages.Open(name, BaseFolder) is not { } package)
        {
            Log.Error($"Failed to load package {name}");
            return null;
        }

        loadedBundle[name] = package;
        manifestBundle ??= Stage.Packages.Open(platform, BaseFolder);
        foreach (string dependency in Dependencies(name))
        {
            if (!loadedBundle.ContainsKey(dependency))
            {
                loadedBundle[dependency] = Stage.Packages.Open(dependency, BaseFolder);
            }
        }

        return package;
    }

    /// <summary>The template itself and no copy, so a change to it shows in every later copy.</summary>
    public Node? GetObjectFromFile(string bundle, string asset) => GetAssetFromFile<Node>(bundle, asset);

    public Sprite? GetSpriteFromFile(string bundle, string asset) => GetAssetFromFile<Sprite>(bundle, asset);

    /// <summary>Reads a table.</summary>
    public T? GetScriptableFromFile<T>(string bundle, string asset)
        where T : class => GetAssetFromFile<T>(bundle, asset);

    /// <summary>Reads an asset. If it is missing, the result is null and the log gets a warning.</summary>
    public T? GetAssetFromFile<T>(string bundle, string asset)
        where T : class
    {
        T? found = Find<T>(bundle, asset);
        if (found == null)
        {
            Log.Warn($"{bundle}/{asset} is missing");
        }

        return found;
    }

    /// <summary>Reads an asset that may well be missing. The result is null then, without a warning in the log or an error of the content build.</summary>
    public T? Find<T>(string bundle, string asset)
        where T : class => LoadBundle(bundle)?.Get<T>(asset);

    /// <summary>Makes an active copy of a template. If it is missing, the result is null and the log gets a line.</summary>
    public Node? InstantiateFromFile(string bundle, string asset, Node? parent = null)
    {
        if (LoadBundle(bundle) is not { } package)
        {
            Log.Error($"{bundle}/{asset} bundle is null");
            return null;
        }

        if (package.Get<Node>(asset) is not { } template)
        {
            Log.Error($"{bundle}/{asset} template is missing");
            return null;
        }

        return Stage.Copy(template, parent);
    }

    /// <summary>Has all packages read anew when they are next asked for, since a download has replaced some.</summary>
    public void ForgetPackages()
    {
        loadedBundle.Clear();
        manifestBundle = null;
        Stage.Packages.Forget(bundlePath);
    }

    protected override void OnCreated() => Node.Root.SurvivesScenes = true;

    private string[] Dependencies(string name) => manifestBundle?.Dependencies.GetValueOrDefault(name) ?? [];

    // The same ahead of time, without holding up the game. Afterwards the methods above find everything at once. So nothing reads the two fields with the
    // results, which are reserved.

    /// <summary>The package that <see cref="LoadBundleAsync"/> has opened last, or null if that failed.</summary>
    [State]
    public Package? asyncBundle;

    /// <summary>The asset that <see cref="GetAssetFromFileAsync"/> has read last, or null if that failed.</summary>
    [State]
    public object? asyncAsset;

    /// <summary>Opens a package and those that it depends on. The result is in <see cref="asyncBundle"/>.</summary>
    public IEnumerator<Wait> LoadBundleAsync(string name)
    {
        if (loadedBundle.TryGetValue(name, out Package? known))
        {
            asyncBundle = known;
            yield break;
        }

        Task<Package?> opening = Stage.Outside.ScriptsWaitFor(Stage.Packages.OpenLater(name, BaseFolder));
        yield return Wait.For(opening);
        if (opening.Result is { } package)
        {
            // Somebody else may have opened the same package meanwhile. Then that one stays.
            loadedBundle.TryAdd(name, package);
            manifestBundle ??= Stage.Packages.Open(platform, BaseFolder);
            foreach (string dependency in Dependencies(name).Where(dependency => !loadedBundle.ContainsKey(dependency)))
            {
                Task<Package?> another = Stage.Outside.ScriptsWaitFor(Stage.Packages.OpenLater(dependency, BaseFolder));
                yield return Wait.For(another);
                loadedBundle.TryAdd(dependency, another.Result);
            }
        }
        else
        {
            Log.Error($"Failed to load package {name}");
        }

        asyncBundle = loadedBundle.GetValueOrDefault(name);
    }

    /// <summary>Reads an asset. The result is in <see cref="asyncAsset"/>.</summary>
    public IEnumerator<Wait> GetAssetFromFileAsync<T>(string bundle, string asset)
        where T : class
    {
        asyncAsset = null;
        yield return Wait.For(StartRoutine(LoadBundleAsync(bundle)));
        if (loadedBundle.GetValueOrDefault(bundle) is not { } package)
        {
            Log.Error($"{bundle}/{asset} bundle is null");
            yield break;
        }

        AssetLoad<T> load = package.GetLater<T>(asset);
        yield return Wait.For(Stage.Outside.ScriptsWaitFor(load.Ready));
        asyncAsset = load.Asset;
    }
}
