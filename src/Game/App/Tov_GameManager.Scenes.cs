using Stagecraft;

namespace Hollin.TovRPG;

// Registers the scenes, and loads what each needs when it opens.
public sealed partial class Tov_GameManager
{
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
