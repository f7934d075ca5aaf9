using Stagecraft;

namespace Hollin.TovRPG;

// A rest in the middle of the fight, and the way out.
public sealed partial class Tov_ScenarioUI
{
    public Node? pauseButton;
    public Node? pauseUI;

    [State]
    public bool bPaused;

    public override void PauseGame()
    {
        if (Conductor.SceneEnd || bPaused || Conductor.gameScene is Tov_ScenarioScene { IsTellingStory: true })
        {
            return;
        }

        bPaused = true;
        pauseUI?.SetActive(true);
        Conductor.Pause(true);
    }

    public void ResumeGame()
    {
        bPaused = false;
        Conductor.Pause(false);
        pauseUI?.SetActive(false);
    }

    /// <summary>Leaves the battle, which counts as lost.</summary>
    public void ExitGame()
    {
        if (bPaused)
        {
            ResumeGame();
        }

        Conductor.ForceEnd();
    }

    private void TogglePause()
    {
        if (bPaused)
        {
            ResumeGame();
        }
        else
        {
            PauseGame();
        }
    }
}
