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
            // The player may already press what the opening curtain shows.
            TakePresses(false);
            Resume();
        });
    }

    public void Resume() => SetSpeed(1);

    /// <summary>Stops the clip when it has covered the screen, until the time is up.</summary>
    public void LoadWait()
    {
        SetSpeed(0);
        menuLoading.LoadNext();
    }

    /// <summary>Runs at the end of the clip, when the curtain is open again.</summary>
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
