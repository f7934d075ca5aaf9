namespace Stagecraft;

/// <summary>The scenes of the program by number. One is open at a time, and only nodes with <see cref="Node.SurvivesScenes"/> outlive it.</summary>
public sealed class Scenes(Stage stage)
{
    private readonly Dictionary<int, Scene> known = [];
    private SceneLoad? loading;

    /// <summary>Number of the open scene, -1 before the first.</summary>
    public int Current { get; private set; } = -1;

    /// <summary>Tells how a scene is furnished: <paramref name="open"/> puts its objects on the empty stage.</summary>
    public void Add(int number, string name, Action<Stage> open) => known[number] = new Scene(name, open);

    /// <summary>
    /// Starts to load a scene. It opens at the beginning of a later frame, once <see cref="SceneLoad.MayOpen"/> allows it. Another scene that still waits for
    /// that is given up, and its load is never done.
    /// </summary>
    public SceneLoad Load(int number)
    {
        if (!known.ContainsKey(number))
        {
            throw new ArgumentException($"There is no scene {number}.");
        }

        return loading = new SceneLoad(number);
    }

    /// <summary>Goes on with the scene that is being loaded, and opens it when it may. Called at the beginning of each frame.</summary>
    internal void Advance()
    {
        if (loading is not { } load || !load.Step())
        {
            return;
        }

        loading = null;
        Scene scene = known[load.Number];
        foreach (Node root in stage.Roots.ToArray())
        {
            if (!root.SurvivesScenes)
            {
                root.Destroy();
            }
        }

        // The last scene may have ended in a pause.
        stage.Clock.Scale = 1;
        Current = load.Number;
        try
        {
            scene.Open(stage);
        }
        catch (Exception fault)
        {
            Log.Exception($"Scene {load.Number} \"{scene.Name}\" could not be furnished: {fault.Message}", fault);
        }

        load.Finish();
    }

    private sealed record Scene(string Name, Action<Stage> Open);
}

/// <summary>A scene that is being loaded.</summary>
public sealed class SceneLoad(int number) : Operation
{
    /// <summary>The progress of a scene that only waits until it may open.</summary>
    public const float Loaded = 0.9f;

    /// <summary>What each frame adds to the progress: loading takes two frames.</summary>
    private const float EachFrame = Loaded / 2;

    private bool isDone;
    private float progress;

    public int Number => number;

    /// <summary>Whether the scene may open. Until then it waits at a progress of <see cref="Loaded"/>.</summary>
    public bool MayOpen { get; set; } = true;

    public override float Progress => progress;

    public override bool IsDone => isDone;

    /// <summary>Goes on with the loading. Returns whether the scene opens in this frame.</summary>
    internal bool Step()
    {
        progress = Math.Min(progress + EachFrame, Loaded);
        return progress >= Loaded && MayOpen;
    }

    internal void Finish()
    {
        progress = 1;
        isDone = true;
    }
}
