using Stagecraft;

namespace Hollin.TovRPG;

// Changes of the scene. Each shows the loading screen; the new scene hides it when it is ready.
public sealed partial class Tov_GameManager
{
    public Scene CurScene() => (Scene)kSceneManager.Instance.CurrentSceneId;

    public void SetIntroScene()
    {
        Tov_SoundManager.Instance.PlayMusic(null);
        Change(Scene.Intro);
    }

    /// <summary>Forgets the version of the content, and goes to the title, which asks for it anew.</summary>
    public void SetTitleScene()
    {
        PatchManager.Reset();
        SetToTitle();
    }

    /// <summary>
    /// Goes to the title, in the language that was chosen last. The choice has changed no text until now, so that two languages never mix on a screen.
    /// </summary>
    public void SetToTitle()
    {
        if (Tov_Language.Instance is { } texts && texts.languageName != User.LanguageName)
        {
            texts.ChangeLanguage(User.LanguageName);

            // The town says its latest lines again in the new language.
            Tov_ChatSystem.InstanceOrNone?.messagesList.Clear();
        }

        Change(Scene.Title);
    }

    /// <param name="deep">The menu to open; 0 is the lobby.</param>
    public void SetMainScene(int deep) => Change(Scene.Main, deep);

    /// <param name="deep">The menu to open from the world menu.</param>
    public void SetWorldScene(int deep) => Change(Scene.Main, (int)Tov_MenuType.World, deep);

    /// <summary>Enters the lobby after a login and loads the player's data anew.</summary>
    public void SetMainSceneInit()
    {
        // A new player had not yet answered the terms when the game started, so the answer is taken over here.
        TakeConsent();
        DataInit();
        Change(Scene.Main);
    }

    /// <summary>
    /// Empties the lists of heroes before the player's data is loaded. The load only adds heroes, and would leave some that the server has since
    /// removed.
    /// </summary>
    public void DataInit()
    {
        User.heroInven.Clear();
        User.Init();
    }

    public void SetGameScene() => Change(Scene.Stage);

    /// <param name="matchUser">The search that has found the opponent.</param>
    public void SetPvpScene(Tov_NetPvpMatchUser matchUser)
    {
        Change(Scene.Pvp);
        if (kSceneManager.Instance.CurrentScene is Tov_ScenePvp scene)
        {
            scene.matchUser = matchUser;
        }
    }

    public void SetWeekScene() => Change(Scene.Week);

    public void SetRaidScene() => Change(Scene.Raid);

    public void SetTowerScene() => Change(Scene.Tower);

    public void SetGuildWarMapScene() => Change(Scene.GuildWarMap);

    public void SetGuildWarBattleScene() => Change(Scene.WarBattle);

    public void SetLoadingUI()
    {
        loadingUI?.Node.SetActive(true);
        loadingUI?.SetTip();
    }

    /// <param name="progress">From 0 to 1.</param>
    public void LoadingProgress(float progress)
    {
        loadingUI?.gauge.Fill = progress;
    }

    public void EndLoadingUI()
    {
        loadingUI?.Leave();
        RepeatNotice();
    }

    /// <param name="scene">The scene to open.</param>
    /// <param name="deep">The menu to open, if it is the main scene; 0 is the lobby.</param>
    /// <param name="deep2">The menu to open within that one.</param>
    private void Change(Scene scene, int deep = 0, int deep2 = 0)
    {
        KeepNotice();
        SetLoadingUI();
        (kSceneManager.Instance.CurrentScene as Tov_SceneMain)?.Leave();
        kSceneManager.Instance.ChangeScene((int)scene, deep, deep2);
    }

    private void RegisterScenes()
    {
        AddScene(Scene.Intro, new Tov_SceneIntro());
        AddScene(Scene.Title, new Tov_SceneTitle());
        AddScene(Scene.Main, new Tov_SceneMain());
        AddScene(Scene.Stage, new Tov_SceneStage());
        AddScene(Scene.Pvp, new Tov_ScenePvp());
        AddScene(Scene.Week, new Tov_SceneWeek());
        AddScene(Scene.Raid, new Tov_SceneRaid());
        AddScene(Scene.Tower, new Tov_SceneTower());
        AddScene(Scene.GuildWarMap, new Tov_SceneGuildWarMap());
        AddScene(Scene.WarBattle, new Tov_SceneWarBattle());
    }

    /// <summary>
    /// Begins to read the large pictures that a scene needs soon after it has opened. What it shows at once is read behind the loading screen.
    /// </summary>
    private static void PreparePictures(Scene id)
    {
        string[] packages = id switch
        {
            Scene.Title or Scene.Intro or Scene.GuildWarMap => [],
            Scene.Main => ["menuui", "backdrop"],
            _ => ["effect"],
        };
        foreach (string package in packages)
        {
            Tov_AssetLoader.Instance.LoadBundle(package)?.PreparePictures();
        }
    }

    /// <summary>Registers a scene. When it opens, the template of its name in package "scenes" is put on the stage.</summary>
    private void AddScene(Scene id, kScene scene)
    {
        scene.Init((int)id);
        kSceneManager.Instance.AddScene(scene);
        Stage.Scenes.Add(scene.sceneId, scene.sceneName, stage =>
        {
            // The title stands before anything is downloaded.
            Package? package = id == Scene.Title ? stage.Packages.Open("scenes") : Tov_AssetLoader.Instance.LoadBundle("scenes");
            if (package?.Get<Node>(scene.sceneName) is { } template)
            {
                stage.Copy(template);
                PreparePictures(id);
            }
            else
            {
                Log.Error($"scenes/{scene.sceneName} is missing");
            }
        });
    }
}
