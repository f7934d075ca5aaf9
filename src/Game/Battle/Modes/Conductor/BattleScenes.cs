using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A scene in which a battle takes place. It loads its template, and then the conductor goes on.</summary>
public abstract class BattleScene(string name, Tov_SceneGameType mode) : kScene
{
    public override void Init(int id)
    {
        base.Init(id);
        sceneName = name;
    }

    public override IEnumerator<Wait> LoadScene()
    {
        SceneLoad load = Stage.Current.Scenes.Load(sceneId);
        while (!load.IsDone)
        {
            Tov_GameManager.Instance.LoadingProgress(load.Progress);
            yield return Wait.Frame;
        }

        Tov_GameManager.Instance.EndLoadingUI();
        Open();
    }

    /// <summary>Sets up the battle, once the scene is there.</summary>
    protected virtual void Open() => Tov_SceneController.Instance.Init(mode);
}

public sealed class Tov_SceneWeek() : BattleScene("Dungeon", Tov_SceneGameType.Week);

public sealed class Tov_SceneRaid() : BattleScene("Raid", Tov_SceneGameType.Raid);

public sealed class Tov_SceneTower() : BattleScene("Tower", Tov_SceneGameType.Top);

public sealed class Tov_SceneWarBattle() : BattleScene("WarBattleScene", Tov_SceneGameType.War);
