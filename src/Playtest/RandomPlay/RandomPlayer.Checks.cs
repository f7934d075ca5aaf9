using Hollin.TovRPG;
using Stagecraft;

namespace Playtest;

// When the player looks for faults, and how it makes sure that every screen has a way out.
internal sealed partial class RandomPlayer
{
    /// <summary>Seconds away from the town after which the player makes sure that there is a way back, and the time that this way may take.</summary>
    private const float LongestAway = 240, LongestWayHome = 300;

    /// <summary>Seconds between two comparisons with the server.</summary>
    private const float BetweenComparisons = 3;

    /// <summary>The names of the screens that show now.</summary>
    private string[] shown = [];

    /// <summary>When the player was last in the town, and when the next comparison with the server is due, in seconds of play.</summary>
    private float lastAtHome, nextComparison;

    public Findings Findings { get; } = new(game);

    /// <summary>The number of times that the client was compared with the server.</summary>
    public int Comparisons { get; private set; }

    /// <summary>Where the player is, by which it remembers what can be pressed there.</summary>
    private string Place => string.Join(' ', shown);

    /// <summary>Whether the player is in the town itself, with no popup or side panel over it.</summary>
    private bool IsInTown => Tov_MainUI.InstanceOrNone is { curMenuType: Tov_MenuType.Lobby } && game.Stage.Find<Tov_PopupFrame>() == null
        && game.Stage.Find<Tov_SidePanel>() == null;

    /// <summary>Whether the town or the world's map shows, with no popup and no loading screen over it. A side panel may be open.</summary>
    private bool ShowsTownOrWorld => game.Scene == Tov_GameManager.Scene.Main
        && Tov_MainUI.InstanceOrNone is { curMenuType: Tov_MenuType.Lobby or Tov_MenuType.World }
        && NodeFinder.Find(game.Stage, "loading") == null && game.Stage.Find<Tov_PopupFrame>() == null;

    /// <summary>Presses the back key and whatever is there until the town takes presses again.</summary>
    private void GoHome()
    {
        BringServerBack();
        memory.ForgetLastPress();
        Note("heads for the town");
        float setOut = Time;

        // Each step ends with a look round, which notes when the player is home.
        while (lastAtHome < setOut)
        {
            if (Time - setOut > LongestWayHome)
            {
                Findings.Report($"There is no way out of {Place}.");
                StartAgain();
                lastAtHome = Time;
                return;
            }

            // In the town and on the title the key offers to quit, which doesn't count as a way out.
            if (OneIn(2) && !IsInTown && game.Scene != Tov_GameManager.Scene.Title)
            {
                Note("Escape");
                Input.PressBack();
            }
            else if (Choices() is { Length: > 0 } choices && !OneIn(5))
            {
                Use(Any(choices));
            }
            else
            {
                Note("the middle");
                Swipe(game.Stage.Screen.Size / 2, default);
            }

            Run(2 * Glance);
        }
    }

    /// <summary>Listens to the client's stage, which is another one after each start.</summary>
    private void WatchClient()
    {
        game.Stage.Device.QuitAsked += () => hasQuit = true;
        game.Stage.Device.AddressOpened += FailToOpen;
        game.Stage.Logged += Findings.NoteWarning;
        Wiretap.On(game.Stage).Loses = LoseAnswer;
    }

    /// <summary>Notes the screens that show, and looks for faults.</summary>
    private void LookRound()
    {
        shown = Screens.ShownOn(game.Stage);
        Reached.UnionWith(shown);
        Findings.ReadLog(isServerAway: serverReturns != null || losesAnswer);
        losesAnswer = losesAnswer && !game.IsNetworkIdle;
        Findings.ReadNumbers();
        if (IsFighting && Tov_MessageManager.Instance.IsPopupOpen)
        {
            Findings.Report($"A fight goes on behind a popup in {Place}.");
        }

        if (IsInTown && NodeFinder.Find(game.Stage, "world") is { } door && NodeFinder.ObstacleTo(game.Stage, door) == null)
        {
            lastAtHome = Time;
        }

        CompareWithServer();
    }

    /// <summary>
    /// Compares client and server if that is due. They must agree in the town and on the world's map, with no popup open and no answer outstanding.
    /// </summary>
    private void CompareWithServer()
    {
        bool isDue = Time >= nextComparison && serverReturns == null;
        if (!isDue || !ShowsTownOrWorld || !game.IsNetworkIdle || !game.HasAccount)
        {
            return;
        }

        nextComparison = Time + BetweenComparisons;
        Comparisons++;
        Findings.CompareWithServer();
    }

    private void Note(string act) => Findings.Note(Time, act);
}
