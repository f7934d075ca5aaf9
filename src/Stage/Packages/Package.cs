using System.Text.Json;

namespace Stagecraft;

/// <summary>An open package. It doesn't lock its file.</summary>
public sealed class Package
{
    private readonly PackageFile file;
    private readonly PackageShelf shelf;
    private readonly string folder;
    private readonly Dictionary<string, Node?> templates = [];
    private Dictionary<string, string[]>? dependencies;

    internal Package(PackageFile file, PackageShelf shelf, string folder)
    {
        this.file = file;
        this.shelf = shelf;
        this.folder = folder;
    }

    public string Name => file.Name;

    public IEnumerable<string> TemplateNames =>
        file.EntryNames.Where(static entry => entry.StartsWith("template/", StringComparison.Ordinal)).Select(static entry => entry["template/".Length..]);

    /// <summary>For the manifest package: what each package depends on, over all levels.</summary>
    public IReadOnlyDictionary<string, string[]> Dependencies =>
        dependencies ??= file.Bytes("dependencies.json") is { } json ? JsonSerializer.Deserialize<Dictionary<string, string[]>>(json)! : [];

    /// <summary>
    /// An asset by name and type: a template (<see cref="Node"/>), a <see cref="Sprite"/>, a <see cref="SoundClip"/>, an
    /// <see cref="AnimationGraph"/>, a text (<see cref="string"/>), or a table's class. A missing one gives null. All callers share what they get.
    /// </summary>
    public T? Get<T>(string name)
        where T : class
    {
        try
        {
            if (typeof(T) == typeof(Node))
            {
                return (T?)(object?)Template(name);
            }

            return typeof(T) == typeof(Sprite) ? (T?)(object?)file.Sprite(name) : file.Shared<T>(name);
        }
        catch (Exception fault) when (PackageShelf.IsDamage(fault))
        {
            string finding = $"{Name}/{name} is damaged: {fault.Message}";
            if (typeof(T) == typeof(SoundClip))
            {
                // The game can go on without a sound.
                Log.Error(finding);
            }
            else
            {
                shelf.ReportDamage(finding);
            }

            return null;
        }
    }

    /// <summary>Loads an asset like <see cref="Get"/>, but on another thread.</summary>
    public AssetLoad<T> GetLater<T>(string name)
        where T : class
    {
        if (typeof(T) == typeof(Node))
        {
            // A template belongs to the stage, whose own thread builds it when somebody takes the asset.
            return new AssetLoad<T>(Task.CompletedTask, () => Get<T>(name));
        }

        Task<T?> reading = Task.Run(() => Get<T>(name));
        return new AssetLoad<T>(reading, () => reading.GetAwaiter().GetResult());
    }

    /// <summary>
    /// Announces the package's pictures before their first use. The window then begins to send the large ones to the graphics card, as they would otherwise
    /// be missing for some frames. It ignores the small ones.
    /// </summary>
    public void PreparePictures()
    {
        try
        {
            foreach (Sprite sprite in file.Sprites)
            {
                shelf.Want(sprite.Image!);
            }
        }
        catch (Exception fault) when (PackageShelf.IsDamage(fault))
        {
            shelf.ReportDamage($"The pictures of {Name} are damaged: {fault.Message}");
        }
    }

    private Node? Template(string name)
    {
        if (!templates.TryGetValue(name, out Node? template))
        {
            template = file.Text($"template/{name}") is { } source
                ? new TemplateReader(FindAsset, (line, problem) => Log.Error($"{Name}/{name}, line {line}: {problem}")).Read(source, name)
                : null;
            templates[name] = template;
        }

        return template;
    }

    private object? FindAsset(Type type, string package, string name)
    {
        Package? from = package == Name ? this : shelf.Open(package, folder);
        return type == typeof(Node) ? from?.Get<Node>(name)
            : type == typeof(Sprite) ? from?.Get<Sprite>(name)
            : type == typeof(SoundClip) ? from?.Get<SoundClip>(name)
            : type == typeof(AnimationGraph) ? from?.Get<AnimationGraph>(name)
            : null;
    }
}

/// <summary>An asset that is being loaded.</summary>
public sealed class AssetLoad<T>(Task ready, Func<T?> get) : Operation
    where T : class
{
    private readonly Lazy<T?> asset = new(get);

    /// <summary>The asset, or null when there is none of that name or it is damaged. Asking before <see cref="Ready"/> has ended waits for it.</summary>
    public T? Asset => asset.Value;

    /// <summary>The part of the work that is done on another thread.</summary>
    public Task Ready => ready;

    public override float Progress => IsDone ? 1 : 0;

    public override bool IsDone => ready.IsCompleted;
}
