using Hollin.TovRPG.Server;
using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>
/// A page of the real game, with a server of its own. It begins in a grown account's lobby and gets to its screen by <see cref="Menu"/>,
/// <see cref="Steps"/> and <see cref="Open"/>, in that order. A feature lists its pages in a <see cref="PageFamily"/>.
/// </summary>
/// <param name="name">File name of its pictures.</param>
internal sealed class GamePage(string name) : GalleryPage(name)
{
    /// <summary>Game seconds that a change of the menu, or a request, may take.</summary>
    private const float OpensWithin = 10;

    /// <summary>The number of days that the account has played.</summary>
    public int Days { get; init; } = 7;

    /// <summary>Changes the account before the game loads it; see <see cref="AccountGifts"/>.</summary>
    public Action<Call>? Prepare { get; init; }

    /// <summary>The menu to change to.</summary>
    public Tov_MenuType Menu { get; init; } = Tov_MenuType.Lobby;

    /// <summary>
    /// Lines of a tour, whose words <see cref="TourStep"/> explains. They are played in both languages, so they name objects by the ids of their templates, and
    /// not by their texts.
    /// </summary>
    public string Steps { get; init; } = "";

    /// <summary>Opens by a call what no press reaches.</summary>
    public Action? Open { get; init; }

    /// <summary>Whether the busy sign belongs to the picture, as while the store's window is open.</summary>
    public bool StaysBusy { get; init; }

    /// <summary>The account with which the page's game begins.</summary>
    public GrownAccount Account => new(Days, Prepare);

    /// <summary>Prepares a player who has finished the main guide, but whom no other mode has welcomed yet.</summary>
    public static void BeNewToModes(Call call) => call.Get<PlayerProgress>().SetTutorial((int)TutorialType.End);

    /// <summary>Goes from the start of the game to the page, one item for each frame. The items themselves mean nothing.</summary>
    public IEnumerable<object?> Reach(ITourHost host, Action<string> failed)
    {
        foreach (string? failure in Play(GameStart.LobbySteps, host).Concat(ChangeMenu()).Concat(Play(Steps, host)))
        {
            if (failure != null)
            {
                failed(failure);
                yield break;
            }

            yield return null;
        }

        Open?.Invoke();

        // A screen that waits for the server is not yet what the picture should show.
        for (int frame = 0; BusySign.IsShown && !StaysBusy; frame++)
        {
            if (frame > OpensWithin / Clock.FrameTime)
            {
                failed("the busy sign doesn't go.");
                yield break;
            }

            yield return null;
        }
    }

    /// <summary>Plays the lines of a tour. Gives null for each frame, or what went wrong.</summary>
    private static IEnumerable<string?> Play(string script, ITourHost host)
    {
        var tour = new Tour(TourStep.Read(script), host);
        while (!tour.IsOver)
        {
            tour.Advance();
            yield return tour.Failure;
        }
    }

    /// <summary>Changes to the page's menu. Gives null for each frame, or what went wrong.</summary>
    private IEnumerable<string?> ChangeMenu()
    {
        Tov_MainUI main = Tov_MainUI.Instance;
        if (main.curMenuType != Menu)
        {
            main.ChangeMenu(Menu);
        }

        for (int frame = 0; main.curMenuType != Menu; frame++)
        {
            yield return frame < OpensWithin / Clock.FrameTime ? null : $"the menu {Menu} doesn't open.";
        }
    }
}
