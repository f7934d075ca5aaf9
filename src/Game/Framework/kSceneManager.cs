using Stagecraft;

/// <summary>The scenes of the game by id. Every change of scene goes through here.</summary>
public sealed class kSceneManager : kISingleton<kSceneManager>
{
    [State]
    public int curScene;

    [State]
    public string curSceneName = "";

    [State]
    public Dictionary<int, kScene> sceneList = [];

    private Routine? loader;

    public int CurrentSceneId => curScene;

    public kScene? CurrentScene => sceneList.GetValueOrDefault(curScene);

    /// <summary>Adds a scene, unless its id is taken already.</summary>
    public void AddScene(kScene scene) => sceneList.TryAdd(scene.sceneId, scene);

    /// <summary>Goes from the present scene to another one.</summary>
    /// <param name="sceneId">The other scene.</param>
    /// <param name="deep">What that scene gets as <see cref="kScene.deep"/>.</param>
    /// <param name="deep2">What it gets as <see cref="kScene.deep2"/>.</param>
    public void ChangeScene(int sceneId, int deep, int deep2)
    {
        if (!sceneList.TryGetValue(sceneId, out kScene? scene))
        {
            Log.Error($"Scene not Found {sceneId}");
            return;
        }

        scene.deep = deep;
        scene.deep2 = deep2;

        // The loader's first step runs in here, while the old scene still counts as current. So that step mustn't ask which scene is current.
        StartLoader(scene);
        prevScene = curScene;
        preSceneName = curSceneName;
        SetCurrent(scene);
    }

    /// <summary>Opens the first scene of the program.</summary>
    public void LoadScene(int sceneId)
    {
        if (!sceneList.TryGetValue(sceneId, out kScene? scene))
        {
            // The line stays as it is, spelling included, for those who search logs for it.
            Log.Error($"Scene Not Fount {sceneId}");
            return;
        }

        StartLoader(scene);
        SetCurrent(scene);
    }

    protected override void OnStarted() => Node.Root.SurvivesScenes = true;

    /// <summary>Begins to load a scene. If another one is still being loaded, that ends.</summary>
    private void StartLoader(kScene scene)
    {
        loader?.Stop();
        loader = StartRoutine(scene.LoadScene());
    }

    private void SetCurrent(kScene scene)
    {
        curScene = scene.sceneId;
        curSceneName = scene.sceneName;
    }

    // The scene before the present one. Reserved: nothing reads these two.

    [State]
    public int prevScene;

    [State]
    public string preSceneName = "";
}
