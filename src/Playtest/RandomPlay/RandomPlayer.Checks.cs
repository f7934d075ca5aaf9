using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using Hollin.TovRPG;
using Stagecraft;

namespace Playtest;

// What counts as a fault: a line in the log, a negative number, a difference from the server, and a screen without a way out.
internal sealed partial class RandomPlayer
{
    private const int MostFaults = 10, ActsInReport = 8;

    /// <summary>Seconds away from the town after which the player makes sure that there is a way back, and the time that this way may take.</summary>
    private const float LongestAway = 240, LongestWayHome = 300;

    /// <summary>Seconds between two comparisons with the server, and in which the client must have noticed a jump of the clock.</summary>
    private const float CatchingUp = 3;

    /// <summary>What the client logs when a request gets no answer. These are faults unless the server is away.</summary>
    private static readonly string[] NoAnswer = ["Error -5000", "resultInfo null", "Error while Downloading Data"];

    /// <summary>Errors that players bring about by themselves. A refusal that its screen lists under "known" is no error and needs no line here.</summary>
    private static readonly string[] Fair =
    [
        "Tov_NetEventCoupon Error -2301",
        "Tov_NetAccountConnection Error -4015",

        // These players have downloaded nothing that could be repaired.
        "The list of the content",
    ];

    private readonly LogWatch log = LogWatch.Current ?? throw new InvalidOperationException("A random player needs a watch on the log.");
    private readonly ConcurrentQueue<string> warnings = [];
    private readonly HashSet<string> reported = [];
    private string[] shown = [];

    /// <summary>A squad that couldn't be saved stays as the player has set it until the next load, and a toast says so.</summary>
    private bool hasUnsavedSquad;

    private float lastAtHome, nextComparison;

    public List<string> Faults { get; } = [];

    /// <summary>Everything that the player did and suffered, with its time.</summary>
    public List<string> Acts { get; } = [];

    /// <summary>How often the client was compared with the server.</summary>
    public int Comparisons { get; private set; }

    private string Place => string.Join(' ', shown);

    private bool IsInTown => Tov_MainUI.InstanceOrNone is { curMenuType: Tov_MenuType.Lobby } && game.Stage.Find<Tov_PopupFrame>() == null
        && game.Stage.Find<Tov_SidePanel>() == null;

    /// <summary>Presses the back key and whatever is there until the town takes presses again.</summary>
    private void GoHome()
    {
        BringServerBack();
        map.Interrupt();
        Note("heads for the town");
        for (float setOut = Time; lastAtHome < setOut;)
        {
            if (Time - setOut > LongestWayHome)
            {
                Report($"There is no way out of {Place}.");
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

    private void WatchClient()
    {
        game.Stage.Device.QuitAsked += () => hasQuit = true;
        game.Stage.Device.AddressOpened += FailToOpen;
        game.Stage.Logged += NoteWarning;
    }

    private void NoteWarning(LogKind kind, string text, string trace)
    {
        // The server hears afterwards of the requests that it has missed.
        if (kind == LogKind.Warning && !ClientReport().IsMatch(text))
        {
            warnings.Enqueue($"Warning: {text}");
        }
    }

    private void LookRound()
    {
        shown = Screens.ShownOn(game.Stage);
        Reached.UnionWith(shown);
        ReadLog();
        ReadNumbers();
        if (IsInTown && NodeFinder.Find(game.Stage, "world") is { } door && NodeFinder.WhyNot(game.Stage, door) == null)
        {
            lastAtHome = Time;
        }

        CompareWithServer();
    }

    /// <summary>Takes the errors and warnings of client and server.</summary>
    private void ReadLog()
    {
        Array.ForEach(log.TakeFaults(), ReportUnlessFair);
        while (warnings.TryDequeue(out string? warning))
        {
            ReportUnlessFair(warning);
        }
    }

    private void ReportUnlessFair(string line)
    {
        hasUnsavedSquad |= line.Contains($"{nameof(Tov_NetSlotSetup)} {NoAnswer[0]}");
        if (!Array.Exists(Fair, line.Contains) && !(serverReturns != null && Array.Exists(NoAnswer, line.Contains)))
        {
            Report(line);
        }
    }

    /// <summary>No whole number is negative. Only prices, changes of a score and bonuses such as "-0.04" have a minus.</summary>
    private void ReadNumbers()
    {
        foreach (Text text in game.Stage.Roots.SelectMany(static root => root.GetAllBelow<Text>()))
        {
            if (text.IsEnabled && text.Node.Name is not ("price" or "change") && NegativeNumber().IsMatch(text.Value))
            {
                Report($"{text.Node.Path} shows \"{text.Value}\".");
            }
        }
    }

    /// <summary>In the town or on the world's map, with no popup open and no answer outstanding, the client must hold what the server holds.</summary>
    private void CompareWithServer()
    {
        if (Time >= nextComparison && serverReturns == null
            && game.Scene == Tov_GameManager.Scene.Main && Tov_MainUI.InstanceOrNone is { curMenuType: Tov_MenuType.Lobby or Tov_MenuType.World }
            && game.IsNetworkIdle && NodeFinder.Find(game.Stage, "loading") == null && game.Stage.Find<Tov_PopupFrame>() == null && game.HasAccount)
        {
            nextComparison = Time + CatchingUp;
            Comparisons++;
            string[] differences = game.Differences();
            hasUnsavedSquad &= Array.Exists(differences, IsSquad);
            Array.ForEach(Array.FindAll(differences, difference => !(hasUnsavedSquad && IsSquad(difference))), Report);
        }
    }

    private static bool IsSquad(string difference) => difference.StartsWith("squad ", StringComparison.Ordinal);

    private void Report(string fault)
    {
        if (reported.Add(fault))
        {
            Faults.Add($"{fault}\n  It came on {game.Now:ddd yyyy-MM-dd HH:mm}, after:\n    {string.Join("\n    ", Acts.TakeLast(ActsInReport))}");
        }
    }

    private void Note(string act) => Acts.Add($"{TimeSpan.FromSeconds(Time):mm\\:ss\\.f} {act}");

    [GeneratedRegex(@"^Client \d+ reports: (result:0\n|\w+ Error -5000$)")]
    private static partial Regex ClientReport();

    [GeneratedRegex(@"(?<![\p{L}\d.,)~-])-\d+(?![\d.%])")]
    private static partial Regex NegativeNumber();
}
