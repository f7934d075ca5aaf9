using Stagecraft;

namespace Hollin.TovRPG;

// Plays the same stage once more.
public partial class Tov_SceneController
{
    /// <summary>Clears the field and asks the server for another battle.</summary>
    public virtual void ClearScene()
    {
        ClearField();
        Tov_ItemManager.Instance.ClearAll();
        StartRoutine(Restart());
        Tov_SoundManager.Instance.PlayMusic(battleClip, battleDrums);
    }

    /// <summary>Removes the result, the units and the map.</summary>
    protected void ClearField()
    {
        resultInfo.Clear();
        Units.focusEnable = false;
        Units.ClearUnit();

        // A test of units has no screen around the battle.
        if (!characterTest)
        {
            gameUI?.Reset();
        }

        if (sceneMap.Exists())
        {
            sceneMap.Clear();
            sceneMap.Node.Destroy();
            sceneMap = null;
        }

        activeSFsm.Clear();
    }

    /// <summary>Asks the server for the stage again, and loads it or leaves for the menu.</summary>
    protected IEnumerator<Wait> Restart()
    {
        if (kSceneManager.Instance.CurrentScene is not Tov_SceneStage scene)
        {
            // Only a stage of the campaign can be played again.
            yield break;
        }

        // The empty field is covered before the request goes out.
        Tov_GameManager.Instance.SetLoadingUI();
        yield return Wait.Frame;
        yield return scene.StartGame();

        // The server's permission turns this off.
        if (scene.startGame)
        {
            // The field is empty already, so there is no battle to return to.
            GameEnd();
        }
        else
        {
            Tov_GameManager.Instance.SetGameScene();
        }
    }
}
