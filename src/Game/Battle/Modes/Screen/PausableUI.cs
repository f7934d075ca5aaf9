using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A battle's screen on which the player can pause, go on and give up.</summary>
public abstract class PausableUI : Tov_GameUI
{
    /// <summary>The panel that shows during a pause.</summary>
    public Node? pauseUI;

    /// <summary>The cover that darkens the screen to save power.</summary>
    public Tov_BlackScreen? saver;

    /// <summary>Whether this screen has paused the battle.</summary>
    [State]
    public bool bPaused;

    /// <summary>The question that is asked when the player closes the window during a battle.</summary>
    private Tov_Popup? closing;

    /// <summary>The frame in which that question came up.</summary>
    private long askedAt;

    /// <summary>Whether the window closes by itself once the battle is reported.</summary>
    private bool closesSoon;

    protected static Tov_SceneController Conductor => Tov_SceneController.Instance;

    /// <summary>Whether the player may pause now.</summary>
    protected virtual bool MayPause => !Conductor.SceneEnd;

    public override void PauseGame()
    {
        if (MayPause && !bPaused)
        {
            SetPaused(true);
        }
    }

    /// <summary>Lets the battle go on.</summary>
    public virtual void ResumeGame() => SetPaused(false);

    /// <summary>Leaves the battle. If that costs something, the player is asked first.</summary>
    public void ExitGame()
    {
        if (Conductor.LeavingCosts() is { } loss)
        {
            Popups.Lose("Text_leave_battle", "Text_leave", "Text_keep_fighting", loss, GiveUp)?.actionCancel = KeepFighting;
        }
        else
        {
            GiveUp();
        }
    }

    /// <summary>
    /// Returns whether the window may close now. If that costs something, it may not, and the player is asked. But if the battle is already decided, the
    /// window closes by itself once the battle is reported, so that no victory is lost. The player is then asked only at a second attempt.
    /// </summary>
    public bool TryClose()
    {
        if (Conductor.LeavingCosts() is not { } loss)
        {
            return true;
        }

        if (Conductor.SceneEnd && !closesSoon)
        {
            closesSoon = true;
            Popups.Toast(Tov_Language.STR("value_close_soon"));

            // The end of a battle stops the routines of its own objects.
            Tov_GameManager.Instance.StartRoutine(CloseOnceReported());
            return false;
        }

        if (closing.Exists())
        {
            // Whoever has read the question and closes the window again means it.
            const int ReadingFrames = Clock.FramesPerSecond;
            return Stage.Clock.Frame - askedAt > ReadingFrames;
        }

        AskWhetherToClose(loss);
        return false;
    }

    private void AskWhetherToClose(Loss loss)
    {
        // A fight that hasn't begun can't pause yet. The conductor pauses it when it begins, since the question still lies over it.
        PauseGame();
        askedAt = Stage.Clock.Frame;

        // Some battles give back what they cost if the player soon opens the game again. Then the question says so.
        if (Conductor.gameScene is { IsOwed: true } rules)
        {
            loss = loss with { Text = rules.OwedText };
        }

        closing = Popups.Lose("Text_close_battle", "Text_close", "Text_keep_fighting", loss, Stage.Device.Quit);
        closing?.actionCancel = KeepFighting;
    }

    /// <summary>Leaves at once, which counts as a defeat.</summary>
    public virtual void GiveUp()
    {
        if (bPaused)
        {
            // The end of the battle needs a running clock.
            ResumeGame();
        }

        Conductor.ForceEnd();
    }

    /// <summary>
    /// Does what the back key is for: it pauses the battle or lets it go on. But first it closes a window over the pause panel, and makes a dark
    /// screen light again.
    /// </summary>
    protected void TogglePause()
    {
        if (Tov_MessageManager.Instance.BackKey())
        {
            return;
        }

        if (bPaused)
        {
            ResumeGame();
        }
        else if (saver is { Dark: true })
        {
            saver.BlackScreenOff();
        }
        else
        {
            PauseGame();
        }
    }

    /// <summary>
    /// Lets the battle go on when the player has chosen to keep fighting and no other window waits for an answer. The back key doesn't call it: it only
    /// closes the question, and leads back to the pause panel.
    /// </summary>
    private void KeepFighting()
    {
        if (bPaused && !Tov_MessageManager.Instance.IsPopupOpen)
        {
            ResumeGame();
        }
    }

    private IEnumerator<Wait> CloseOnceReported()
    {
        while (Conductor.LeavingCosts() != null)
        {
            Conductor.gameScene!.HurryReport();
            yield return Wait.Frame;
        }

        Stage.Device.Quit();
    }

    private void SetPaused(bool paused)
    {
        bPaused = paused;
        pauseUI?.SetActive(paused);
        Conductor.Pause(paused);
    }
}
