using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A lost stage: a word of comfort, and the way back.</summary>
public sealed class Tov_GameOverUI : Component
{
    [State]
    public Tov_ResultInfo? resultInfo;

    public void SetResult(Tov_ResultInfo info)
    {
        Tov_SoundManager.Play(SoundId.PanelLost);
        resultInfo = info;
        Tov_UserInfo.Instance.scenarioGameOver = true;
    }

    public void OnBtnExit() => Tov_SceneController.Instance.GameEnd();

    /// <summary>To the heroes, who may have become able to gain a level.</summary>
    public void OnBtnHeroes()
    {
        (Tov_SceneController.Instance.gameScene as Tov_ScenarioScene)?.leavesToHeroes = true;
        OnBtnExit();
    }

    /// <summary>The count-down is over.</summary>
    public void EndGame() => Tov_SceneController.Instance.GameEnd();

    public void Reset() => Node.SetActive(false);
}

/// <summary>Tells the end of the defeat's count-down.</summary>
public sealed class Tov_ContinueCount : Component
{
    public Tov_GameOverUI gameOverUI;

    public void CountEnd() => gameOverUI.EndGame();
}
