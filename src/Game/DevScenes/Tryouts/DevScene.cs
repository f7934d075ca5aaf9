using Stagecraft;

namespace Hollin.TovRPG.DevScenes;

/// <summary>A scene in which a developer tries one thing out. It is the template "scene-NAME" of package "dev"; no screen of the game leads to it.</summary>
public sealed record DevScene(string Name, string Help)
{
    /// <summary>The scene's number, which is far above those of the game's scenes.</summary>
    private const int SceneNumber = 100;

    public static IReadOnlyList<DevScene> All { get; } =
    [
        new("units", "S sets both sides marching."),
        new("battle", "A test battle with buttons to start it, clear it, cast the hero's skill and leave at its end."),
        new("health", "Two units with health labels; the buttons hit them."),
        new("animation", "A attacks, S casts the skill, hold W to walk and R to run."),
        new("camera", "Drag the focus with the pointer; the camera follows it."),
        new("states", "Space lets the waiting units act."),
        new("path", "A path round rocks; drag its goal with the pointer."),
        new("prototype", "The prototype soldiers march, meet and attack."),
        new("chat", "Connects to the chat server; a click whispers to nobody."),
        new("inspector", "Sprite loading, the colour check, the skill editor, icons and two sample records."),
    ];

    public static string List => string.Join('\n', All.Select(static scene => $"  {scene.Name,-10} {scene.Help}"));

    /// <summary>Finds a scene by its name. An unknown name throws an ArgumentException that lists the scenes.</summary>
    public static DevScene Named(string name) =>
        All.FirstOrDefault(scene => scene.Name == name) ?? throw new ArgumentException($"There is no scene '{name}'. These are the scenes:\n{List}");

    /// <summary>Opens the scene as soon as the game stands in its lobby, so that the scene has a server and a player.</summary>
    public void Open() => Tov_GameManager.Instance.StartRoutine(OpenFromLobby());

    private static bool IsLobbyReady()
    {
        bool hasMenu = Tov_MainUI.InstanceOrNone?.curMenu != null;
        bool isLoading = Stage.Current.Find<Tov_LoadingUI>() != null;
        return hasMenu && !isLoading && Tov_Network.Instance.openRequests.Count == 0;
    }

    private IEnumerator<Wait> OpenFromLobby()
    {
        yield return Wait.Until(IsLobbyReady);
        (kSceneManager.Instance.CurrentScene as Tov_SceneMain)?.Leave();
        Tov_SoundManager.Instance.PlayMusic(null);
        Stage.Current.Scenes.Add(SceneNumber, Name, _ =>
        {
            Tov_AssetLoader.Instance.InstantiateFromFile("dev", $"scene-{Name}");
            Tov_AssetLoader.Instance.InstantiateFromFile("dev", "caption")!.GetBelow<Text>()!.Value = Help;
        });
        Stage.Current.Scenes.Load(SceneNumber);
    }
}
