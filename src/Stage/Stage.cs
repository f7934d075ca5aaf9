using System.Diagnostics.CodeAnalysis;

namespace Stagecraft;

/// <summary>One running world: objects, time, input and everything around them. Each thread has at most one.</summary>
public sealed partial class Stage : IDisposable
{
    [ThreadStatic]
    private static Stage? current;

    /// <summary>The components that <see cref="Service"/> has found or made, by their types.</summary>
    private readonly Dictionary<Type, Component> services = [];

    /// <summary>Held by the thread that visits the stage.</summary>
    private readonly Lock visit = new();

    /// <summary>Makes a stage, which is that of the calling thread from now on.</summary>
    public Stage(StageSetup? setup = null)
        : this(setup ?? new StageSetup(), hasPlayer: true)
    {
    }

    private Stage(StageSetup setup, bool hasPlayer)
    {
        Setup = setup;
        current = this;
        Random = Setup.Seed is { } seed ? new Random(seed) : new Random();
        Routines = new Routines(this);
        Scenes = new Scenes(this);
        Physics = new PhysicsWorld(this);
        Input = new Input(this);
        Device = new Device(this);
        Packages = new PackageShelf(Setup.ContentFolder);
        Preferences = new Preferences(hasPlayer && Setup.DataFolder is { } folder ? Path.Combine(folder, "preferences.json") : null);
        Sound = new SoundDesk();
    }

    /// <summary>The stage of this thread.</summary>
    public static Stage Current => current ?? throw new InvalidOperationException("This thread has no stage.");

    public static Stage? CurrentOrNone => current;

    public StageSetup Setup { get; }

    public Clock Clock { get; } = new();

    public Random Random { get; }

    public Scenes Scenes { get; }

    public Screen Screen { get; } = new();

    public PhysicsWorld Physics { get; }

    public Input Input { get; }

    public Device Device { get; }

    public PackageShelf Packages { get; }

    public Preferences Preferences { get; }

    public SoundDesk Sound { get; }

    public IReadOnlyList<Node> Roots => RootList;

    internal List<Node> RootList { get; } = [];

    /// <summary>The number of times that nodes have changed their layers. When it grows, the physics looks at the layers anew.</summary>
    internal int LayerChanges { get; set; }

    internal Routines Routines { get; }

    /// <summary>What collects the errors of the test, tour or gallery that has made the stage. A player's game has none.</summary>
    internal LogWatch? Watch { get; } = LogWatch.Finder();

    /// <summary>Raised for every line that is logged on this stage's thread.</summary>
    public event Action<LogKind, string, string>? Logged;

    /// <summary>Makes a stage that is no thread's own. Threads use it through <see cref="Visit{T}"/>. It leaves the player's preferences alone.</summary>
    public static Stage Apart(StageSetup setup)
    {
        Stage? before = current;
        try
        {
            return new Stage(setup, hasPlayer: false);
        }
        finally
        {
            current = before;
        }
    }

    /// <summary>Does something on the calling thread as if that were the stage's own. One thread at a time has the stage; the others wait.</summary>
    public T Visit<T>(Func<T> step)
    {
        lock (visit)
        {
            Stage? before = current;
            current = this;
            try
            {
                return step();
            }
            finally
            {
                current = before;
            }
        }
    }

    /// <inheritdoc cref="Visit{T}"/>
    public void Visit(Action step) => Visit(() =>
    {
        step();
        return true;
    });

    // Objects

    /// <summary>Makes an empty object under a parent or, without one, as a root of the stage.</summary>
    public Node Create(string name, Node? parent = null)
    {
        var node = new Node(name);
        if (parent != null)
        {
            node.SetParent(parent, keepWorld: false);
        }
        else
        {
            node.BecomeRoot(this);
        }

        return node;
    }

    /// <summary>Copies a template or a living object with all below it. The copy's components wake before this returns.</summary>
    /// <param name="before">Runs on the finished copy before anything in it wakes.</param>
    public Node Copy(Node source, Node? parent = null, Action<Node>? before = null)
    {
        Node copy = Copier.Copy(source);
        before?.Invoke(copy);
        if (parent != null)
        {
            copy.SetParent(parent, keepWorld: false);
        }
        else
        {
            copy.BecomeRoot(this);
        }

        return copy;
    }

    /// <summary>The first active component of a type, in the order of the tree.</summary>
    public T? Find<T>()
        where T : class
    {
        foreach (Node root in RootList)
        {
            if (root.GetBelow<T>() is { } found)
            {
                return found;
            }
        }

        return null;
    }

    /// <summary>The first active object of that name, in the order of the tree.</summary>
    public Node? FindNode(string name) => FindActive(RootList, node => node.Name == name);

    /// <summary>The first active object with that tag, in the order of the tree.</summary>
    public Node? FindTag(string tag) => FindActive(RootList, node => node.Tag == tag);

    /// <summary>
    /// The one component of a type. If none is known yet and no active object has one, it is added to the object with the type's name, which is made if it
    /// isn't there.
    /// </summary>
    public T Service<T>()
        where T : Component, new()
    {
        if (services.TryGetValue(typeof(T), out Component? known) && !known.IsDestroyed)
        {
            return (T)known;
        }

        T? service = Find<T>();
        if (service == null)
        {
            string name = typeof(T).FullName!;
            Node owner = FindNode(name) ?? Create(name);
            service = owner.Add<T>();
        }

        services[typeof(T)] = service;
        return service;
    }

    /// <summary>The service if there is one, without making it.</summary>
    public bool TryService<T>([NotNullWhen(true)] out T? service)
        where T : Component
    {
        service = services.TryGetValue(typeof(T), out Component? known) && !known.IsDestroyed ? (T)known : Find<T>();
        return service != null;
    }

    private static Node? FindActive(IReadOnlyList<Node> nodes, Func<Node, bool> fits)
    {
        foreach (Node node in nodes)
        {
            if (node.ActiveSelf && (fits(node) ? node : FindActive(node.Children, fits)) is { } found)
            {
                return found;
            }
        }

        return null;
    }
}
