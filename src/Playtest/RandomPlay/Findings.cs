using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using Hollin.TovRPG;
using Stagecraft;

namespace Playtest;

/// <summary>What a random player has done and the faults that it has met: lines in the log, negative numbers, and differences from the server.</summary>
internal sealed partial class Findings(GameRun game)
{
    /// <summary>How many of the player's last acts a fault is reported with.</summary>
    private const int ActsInReport = 8;

    /// <summary>What the client logs behind the name of a request that got no answer.</summary>
    private static readonly string Unanswered = $"Error {Tov_NetErrorCode.CONNECTION_ERROR}";

    /// <summary>The lines that the client logs when a request gets no answer. They are faults unless the server is away.</summary>
    private static readonly string[] NoAnswer = [Unanswered, "resultInfo null", "Error while Downloading Data"];

    /// <summary>Errors that players bring about by themselves. A refusal that its screen lists under "known" is no error and needs no line here.</summary>
    private static readonly string[] Fair =
    [
        $"{nameof(Tov_NetEventCoupon)} Error {Tov_NetErrorCode.NOT_EXIST_COUPON}",

        // The login belongs to another account.
        $"{nameof(Tov_NetAccountConnection)} Error {Tov_NetErrorCode.ALREADY_DELEGATE}",

        // This is logged when a player lets the game repair its downloaded content. Most of these players play without the download, so there is no such list.
        "The list of the content",
    ];

    private readonly LogWatch log = LogWatch.Current ?? throw new InvalidOperationException("A random player needs a watch on the log.");
    private readonly ConcurrentQueue<string> warnings = [];
    private readonly HashSet<string> reported = [];

    /// <summary>
    /// Whether the client may have another squad than the server. One that couldn't be saved stays as the player has set it until the next load.
    /// </summary>
    private bool hasUnsavedSquad;

    public List<string> Faults { get; } = [];

    /// <summary>Everything that the player did and suffered, with its time.</summary>
    public List<string> Acts { get; } = [];

    public void Note(float seconds, string act) => Acts.Add($"{TimeSpan.FromSeconds(seconds):mm\\:ss\\.f} {act}");

    /// <summary>Notes a fault with what the player did before it. The same fault is noted once.</summary>
    public void Report(string fault)
    {
        if (reported.Add(fault))
        {
            Faults.Add($"{fault}\n  It came on {game.Now:ddd yyyy-MM-dd HH:mm}, after:\n    {string.Join("\n    ", Acts.TakeLast(ActsInReport))}");
        }
    }

    /// <summary>Remembers a warning until <see cref="ReadLog"/>. It may come from the server's thread.</summary>
    public void NoteWarning(LogKind kind, string text, string trace)
    {
        // After an outage the client reports the requests that got no answer, and the server warns of them.
        if (kind == LogKind.Warning && !ClientReport().IsMatch(text))
        {
            warnings.Enqueue($"Warning: {text}");
        }
    }

    /// <summary>Takes the errors and warnings of client and server.</summary>
    public void ReadLog(bool isServerAway)
    {
        Array.ForEach(log.TakeFaults(), ReportUnlessFair);
        while (warnings.TryDequeue(out string? warning))
        {
            ReportUnlessFair(warning);
        }

        void ReportUnlessFair(string line)
        {
            if (line.Contains($"{nameof(Tov_NetSlotSetup)} {Unanswered}"))
            {
                hasUnsavedSquad = true;
            }

            if (!Array.Exists(Fair, line.Contains) && !(isServerAway && Array.Exists(NoAnswer, line.Contains)))
            {
                Report(line);
            }
        }
    }

    /// <summary>Reports texts with a negative whole number. Only prices, losses, changes of a score and bonuses such as "-0.04" may have a minus.</summary>
    public void ReadNumbers()
    {
        foreach (Text text in game.Stage.Roots.SelectMany(static root => root.GetAllBelow<Text>()))
        {
            // A popup that is closing has no component any more, so its name tells what it is.
            bool mayHaveMinus = text.Node.Name is "price" or "change" || text.Node.Path.Contains("Popup_Loss");
            if (text.IsEnabled && !mayHaveMinus && NegativeNumber().IsMatch(text.Value))
            {
                Report($"{text.Node.Path} shows \"{text.Value}\".");
            }
        }
    }

    /// <summary>Reports values that differ between client and server.</summary>
    public void CompareWithServer()
    {
        string[] differences = game.Differences();

        // Once the squads agree again, the next difference between them is a fault.
        hasUnsavedSquad = hasUnsavedSquad && Array.Exists(differences, IsSquad);
        foreach (string difference in differences)
        {
            bool isExcused = hasUnsavedSquad && IsSquad(difference);
            if (!isExcused)
            {
                Report(difference);
            }
        }
    }

    private static bool IsSquad(string difference) => difference.StartsWith("squad ", StringComparison.Ordinal);

    /// <summary>What the server writes when the client reports a request that got no answer. It reports both the exchange and the request.</summary>
    // -5000 is Tov_NetErrorCode.CONNECTION_ERROR.
    [GeneratedRegex(@"^Client \d+ reports: (result:0\n|\w+ Error -5000$)")]
    private static partial Regex ClientReport();

    /// <summary>A minus and a whole number. A dash behind a word or a number, as in "1-3", is no minus.</summary>
    [GeneratedRegex(@"(?<![\p{L}\d.,)~-])-\d+(?![\d.%])")]
    private static partial Regex NegativeNumber();
}
