namespace Hollin.TovRPG.DevScenes;

/// <summary>The conductor of the test battle. It begins when its screen says so.</summary>
public sealed class TestSceneController : SceneController<TestSceneController>
{
    protected override void OnStarted()
    {
        sceneGameType = Tov_SceneGameType.Test;
        gameScene = new TestBattle(this);
        SetGameScene();
        bInit = true;
    }

    public override void ClearScene()
    {
        // An empty field must not count as a defeat.
        bStart = false;
        base.ClearScene();
    }

    /// <summary>Does nothing, since the test battle has no work of its own in each step. Reserved: nothing calls it.</summary>
    public void Excute()
    {
    }
}
