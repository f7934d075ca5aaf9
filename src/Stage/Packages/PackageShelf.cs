using System.Text.Json;

namespace Stagecraft;

/// <summary>The packages of a content folder, opened by name.</summary>
public sealed class PackageShelf(string? folder) : IDisposable
{
    /// <summary>The open packages by their paths. Whoever uses it locks it, since <see cref="OpenLater"/> goes on in any thread.</summary>
    private readonly Dictionary<string, Package> open = [];

    public string? Folder => folder;

    /// <summary>Raised on any thread when a package turns out to be missing, or something in it to be damaged.</summary>
    public event Action? Damaged;

    /// <summary>Raised when an image will be drawn soon, so that it can be read in time.</summary>
    internal event Action<SpriteImage>? ImageWanted;

    /// <summary>Opens a package from the content folder or another one. A missing or damaged one is logged with its name and gives null.</summary>
    public Package? Open(string name, string? from = null)
    {
        if ((from ?? folder) is not { } ownFolder)
        {
            return null;
        }

        string path = Path.Combine(ownFolder, name);
        return Find(path) ?? Keep(Read(path), path, ownFolder);
    }

    /// <summary>Opens a package like <see cref="Open"/>, but reads it on another thread.</summary>
    public async Task<Package?> OpenLater(string name, string? from)
    {
        if ((from ?? folder) is not { } ownFolder)
        {
            return null;
        }

        string path = Path.Combine(ownFolder, name);
        return Find(path) ?? Keep(await Task.Run(() => Read(path)).ConfigureAwait(false), path, ownFolder);
    }

    /// <summary>Closes the packages of a folder, because its files have been replaced. What was taken from them stays usable.</summary>
    public void Forget(string from)
    {
        lock (open)
        {
            foreach (string path in open.Keys.Where(path => Path.GetDirectoryName(path) == from).ToArray())
            {
                open.Remove(path);
            }
        }

        PackageFile.Forget(from);
    }

    public void Dispose()
    {
        lock (open)
        {
            open.Clear();
        }
    }

    /// <summary>Whether a fault comes from a file that is missing or can't be read, and not from the code.</summary>
    internal static bool IsDamage(Exception fault) =>
        fault is InvalidDataException or IOException or UnauthorizedAccessException or JsonException or System.Xml.XmlException;

    internal void Want(SpriteImage image) => ImageWanted?.Invoke(image);

    internal void ReportDamage(string finding)
    {
        Log.Error(finding);
        Damaged?.Invoke();
    }

    private Package? Find(string path)
    {
        lock (open)
        {
            return open.GetValueOrDefault(path);
        }
    }

    /// <summary>The package of a file that was read, or null if it couldn't be. If somebody has opened it meanwhile, it is that one.</summary>
    private Package? Keep(PackageFile? file, string path, string ownFolder)
    {
        if (file == null)
        {
            return null;
        }

        lock (open)
        {
            if (!open.TryGetValue(path, out Package? package))
            {
                open[path] = package = new Package(file, this, ownFolder);
            }

            return package;
        }
    }

    private PackageFile? Read(string path)
    {
        try
        {
            return PackageFile.Load(path);
        }
        catch (Exception fault) when (IsDamage(fault))
        {
            ReportDamage($"Package {path} can't be opened: {fault.Message}");
            return null;
        }
    }
}
