using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The curtain that falls while the main UI changes menus behind it. Its animation tells when it covers the screen (<see cref="LoadNext"/>) and when it is open
/// again (<see cref="LoadEnd"/>). Between the two the menu changes.
/// </summary>
public sealed class Tov_MenuLoading : Component
{
    /// <summary>The seconds from the start of a curtain until it may open again.</summary>
    private const float HoldToWorld = 1, HoldToLobby = 1.3f;

    /// <summary>The usual curtain. It falls on the way from the lobby to the world, from there to the modes, and before the books.</summary>
    public Tov_LoadingWorldAnimEvent loadingWL;

    /// <summary>A curtain for the way from the world to the lobby. Reserved: no curtain falls there, so it stays hidden.</summary>
    public Tov_LoadingWorldAnimEvent loadingLW;

    /// <summary>Whether the curtain that fell last has covered the screen. It may have opened since.</summary>
    [State]
    public bool loadNext;

    /// <summary>Whether that curtain is open again.</summary>
    [State]
    public bool playend;

    /// <summary>Hides the curtain when it is open again.</summary>
    private Routine? hiding;

    protected override void OnStarted() => Hide();

    /// <summary>Closes the usual curtain. The routine ends when the screen is covered, and the curtain opens again by itself.</summary>
    public IEnumerator<Wait> LoadWL() => Load(loadingWL, HoldToWorld);

    private IEnumerator<Wait> Load(Tov_LoadingWorldAnimEvent panel, float hold)
    {
        // A curtain that is still on its way starts over.
        hiding?.Stop();
        Hide();
        playend = loadNext = false;
        panel.Node.SetActive(true);

        // The clip may have been cut off while it stood still.
        panel.Resume();
        panel.SetPlay(hold);
        yield return Wait.Until(() => loadNext);

        // Two quick changes of the menu wait for the same curtain, and both come here. One routine is enough to hide it.
        hiding?.Stop();
        hiding = StartRoutine(HideAtEnd());
    }

    /// <summary>Runs when the curtain covers the screen.</summary>
    public void LoadNext() => loadNext = true;

    private IEnumerator<Wait> HideAtEnd()
    {
        yield return Wait.Until(() => playend);
        Hide();
    }

    /// <summary>Runs when the curtain is open again.</summary>
    public void LoadEnd() => playend = true;

    private void Hide()
    {
        loadingWL.Node.SetActive(false);
        loadingLW.Node.SetActive(false);
    }

    /// <summary>Closes the usual curtain for as long as the caller wants. Reserved: nothing calls it.</summary>
    /// <param name="pt">The seconds until the curtain may open again.</param>
    public IEnumerator<Wait> LoadWL(float pt) => Load(loadingWL, pt);

    /// <summary>Closes the curtain on the way from the world to the lobby. Reserved: nothing calls it.</summary>
    public IEnumerator<Wait> LoadLW() => Load(loadingLW, HoldToLobby);
}
