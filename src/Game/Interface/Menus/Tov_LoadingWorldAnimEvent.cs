using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Paces the curtain between two menus: its clip stops when all is covered and goes on when the time is up.</summary>
public sealed class Tov_LoadingWorldAnimEvent : Component
{
    public Tov_MenuLoading menuLoading;

    /// <param name="playTime">Seconds from now until the curtain may open again. The clip must have covered the screen by then.</param>
    public void SetPlay(float playTime)
    {
        TakePresses(true);
        After(playTime, () =>
        {
            // A quick player presses what the opening curtain already shows.
            TakePresses(false);
            Resume();
        });
    }

    public void Resume() => SetSpeed(1);

    /// <summary>The clip has covered the screen.</summary>
    public void LoadWait()
    {
        SetSpeed(0);
        menuLoading.LoadNext();
    }

    /// <summary>The clip is over.</summary>
    public void LoadEnd() => menuLoading.LoadEnd();

    private void TakePresses(bool take) => Get<ClearArea>()?.TakesPointer = take;

    private void SetSpeed(float speed)
    {
        if (Get<Animator>() is { } animator)
        {
            animator.Speed = speed;
        }
    }
}
