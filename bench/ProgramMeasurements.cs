using System.Diagnostics;
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Bench.Sound;
using Microsoft.Xna.Framework;

namespace Bench;

/// <summary>Measures the whole program, which tours play in a process of its own.</summary>
internal static class ProgramMeasurements
{
    /// <summary>The argument with which this program only opens an empty window and ends.</summary>
    public const string EmptyWindow = "empty-window";

    /// <summary>The game, built like this program.</summary>
    public static string Program
    {
        get
        {
            // This program lies in a folder such as "bin/Release/net10.0".
            string configuration = new DirectoryInfo(AppContext.BaseDirectory).Parent!.Name;
            return Path.Combine(Root, "src/Desktop/bin", configuration, "net10.0/Tov.dll");
        }
    }

    /// <summary>The folder of the project.</summary>
    public static string Root { get; } = Path.GetFullPath("../..", BenchStage.ContentFolder);

    public static readonly Measurement[] All =
    [
        new("start to the first frame, beyond an empty window", Bound: 1, "s", Start),
        new("start to the line that asks to press, on the title", Bound: 1.5, "s", Title),
        new("the world's first opening, longest frame", Bound: 50, "ms", static () => FirstBattleOf("world").Longest),
        new("the map's first opening from the world, longest frame", Bound: 50, "ms", static () => FirstBattleOf("map").Longest),
        new("the squad's first opening, longest frame", Bound: 50, "ms", static () => FirstBattleOf("squad").Longest),
        new("from the tap to a running battle", Bound: 1, "s", static () => FirstBattleOf("battle").Waited),
        new("from a battle back to a usable map", Bound: 2, "s", static () => FirstBattleOf("return").Waited),
        new("back in the lobby, longest frame", Bound: 50, "ms", static () => FirstBattleOf("lobby").Longest),
        new("the menu of 190 heroes opens, longest frame", Bound: 50, "ms", static () => Collection("heroes")),
        new("scrolling through 190 heroes, longest frame", Bound: 1000 / 60.0, "ms", static () => Collection("heroes-scroll")),
        new("a hero's page opens, longest frame", Bound: 50, "ms", static () => Collection("hero-page")),
        new("panning over the war's 60 ships, longest frame", Bound: 1000 / 60.0, "ms", WarFrame),
        new("drawing the war's 60 ships, batches", Bound: 40, "batches", WarBatches),
        new("the menu of 240 pieces opens, longest frame", Bound: 50, "ms", static () => Collection("equipment")),
        new("scrolling through 240 pieces, longest frame", Bound: 1000 / 60.0, "ms", static () => Collection("equipment-scroll")),
        new("the slowest first opening among all menus, longest frame", Bound: 50, "ms", SlowestMenu),
        new("textures on the card after all menus", Bound: 400, "MB", MenuTextures),
        new("resident memory from the start through a first battle", Bound: 900, "MB", PeakMemory),
        new("resident memory after the battles of all lands, with sound", Bound: 700, "MB", SoundBench.MemoryAfterLands),
        new("a scene's first picture to its tune, all cores busy", Bound: 0.1, "s", SoundBench.WaitForTune),
    ];

    /// <summary>The number of times that each tour is played.</summary>
    private const int Runs = 3;

    /// <summary>The same for measurements of the start, which are short and vary more.</summary>
    private const int Starts = 5;

    /// <summary>
    /// What several runs of first-battle.tour have printed. They draw and upload as in a window, and only the painting of pixels is left out.
    /// </summary>
    private static readonly Lazy<string[]> FirstBattleRuns = new(static () => PlayOften(FirstBattle));

    /// <summary>The same for collection.tour, whose account has full inventories.</summary>
    private static readonly Lazy<string[]> CollectionRuns = new(static () => PlayOften(Path.Combine(Root, "bench/collection.tour")));

    /// <summary>The same for guild-war.tour, whose fleets are full.</summary>
    private static readonly Lazy<string[]> WarRuns = new(static () => PlayOften(Path.Combine(Root, "bench/guild-war.tour")));

    /// <summary>The same for menus.tour, which opens every menu.</summary>
    private static readonly Lazy<string[]> MenuRuns = new(static () => PlayOften(Path.Combine(Root, "bench/menus.tour")));

    private static string FirstBattle => Path.Combine(Root, "bench/first-battle.tour");

    public static void OpenEmptyWindow()
    {
        Stagecraft.StageWindow.UseOffscreenDriver();
        using var game = new Game();
        using var graphics = new GraphicsDeviceManager(game);
        game.RunOneFrame();
    }

    /// <summary>
    /// The seconds until the first frame, beyond those of an empty window. The tour saves a picture, since that waits until the frame has all its
    /// textures. The time for writing the picture and for ending the program is counted too.
    /// </summary>
    private static double Start()
    {
        string tour = Path.GetTempFileName();
        File.WriteAllText(tour, $"shot {tour}.png");
        string bench = typeof(ProgramMeasurements).Assembly.Location;
        double ours = Measurements.Median(Enumerable.Range(0, Starts).Select(_ => Play(tour).Seconds));
        double empty = Measurements.Median(Enumerable.Range(0, Starts).Select(_ => Run([bench, EmptyWindow]).Seconds));
        File.Delete(tour);
        File.Delete($"{tour}.png");
        return ours - empty;
    }

    /// <summary>The seconds until a player who has an account can enter the game. All that the program does before its window opens is counted too.</summary>
    private static double Title()
    {
        string data = Directory.CreateTempSubdirectory("bench").FullName;
        try
        {
            string[] game = [Program, "--headless", "--data", data, "--tour"];
            Run([.. game, Path.Combine(Root, "bench/registration.tour")]);
            string[] start = [.. game, Path.Combine(Root, "bench/title.tour"), "--draw", "all", "--real-time"];
            return Measurements.Median(Enumerable.Range(0, Starts).Select(_ => Run(start, until: "measured title").Seconds));
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    /// <summary>
    /// The most megabytes of memory that the program uses until the player is back in the lobby. Sounds are made and pixels are painted, but only
    /// those of every eighth frame.
    /// </summary>
    private static double PeakMemory()
    {
        IEnumerable<string> runs = Enumerable.Range(0, Runs).Select(static _ => Play(FirstBattle, "--draw", "all", "--speed", "8").Output);
        return Median(runs, @"lobby: .* (\d+) MB resident at most");
    }

    /// <summary>The megabytes of textures when the tour opens its last menu, which is the guild's.</summary>
    private static double MenuTextures() => Median(MenuRuns.Value, @"open-guild: .* (\d+) MB of textures");

    private static double SlowestMenu()
    {
        string[] runs = MenuRuns.Value;
        (string name, double longest) = Regex.Matches(runs[0], @"measured open-([\w-]+):")
            .Select(match => (Name: match.Groups[1].Value, Measured(runs, $"open-{match.Groups[1].Value}").Longest))
            .MaxBy(static menu => menu.Longest);
        Console.WriteLine($"     The slowest menu is '{name}'.");
        return longest;
    }

    private static double WarFrame() => Measured(WarRuns.Value, "panning").Longest;

    private static double WarBatches() =>
        Math.Max(Median(WarRuns.Value, @"range: .* (\d+) batches"), Median(WarRuns.Value, @"panning: .* (\d+) batches"));

    private static string[] PlayOften(string tour) => [.. Enumerable.Range(0, Runs).Select(_ => Play(tour, "--draw", "no-pixels").Output)];

    private static (double Longest, double Waited) FirstBattleOf(string measure) => Measured(FirstBattleRuns.Value, measure);

    private static double Collection(string measure) => Measured(CollectionRuns.Value, measure).Longest;

    /// <summary>The median of all runs between two of the tour's measures: milliseconds of the longest frame, and seconds in all.</summary>
    private static (double Longest, double Waited) Measured(string[] runs, string measure) =>
        (Median(runs, $@"{measure}: longest frame ([\d.]+) ms"), Median(runs, $@"{measure}: .* ([\d.]+) s in all"));

    /// <summary>The median of a number that each run has printed.</summary>
    /// <param name="runs">What the runs have printed.</param>
    /// <param name="pattern">The measure's name and what follows it, with the number as the first group.</param>
    private static double Median(IEnumerable<string> runs, string pattern)
    {
        return Measurements.Median(runs.Select(Number));

        double Number(string output) => Regex.Match(output, "measured " + pattern) is { Success: true } match
            ? double.Parse(match.Groups[1].Value, CultureInfo.InvariantCulture)
            : throw new InvalidOperationException($"A tour hasn't printed 'measured {pattern}'.");
    }

    /// <summary>Plays a tour on a new player's folder.</summary>
    private static (string Output, double Seconds) Play(string tour, params string[] options)
    {
        string data = Directory.CreateTempSubdirectory("bench").FullName;
        try
        {
            return Run([Program, "--headless", "--data", data, "--tour", tour, .. options]);
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    /// <param name="arguments">The program and its arguments.</param>
    /// <param name="until">Begins the line with which the measured time ends. Without it, the whole run is measured.</param>
    private static (string Output, double Seconds) Run(string[] arguments, string? until = null)
    {
        long begin = Stopwatch.GetTimestamp();
        var start = new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true, RedirectStandardError = true };
        using Process process = Process.Start(start)!;
        Task<string> faults = process.StandardError.ReadToEndAsync();
        var output = new StringBuilder();
        double? seconds = null;
        while (process.StandardOutput.ReadLine() is { } line)
        {
            output.AppendLine(line);
            if (until != null && line.StartsWith(until, StringComparison.Ordinal))
            {
                seconds = Stopwatch.GetElapsedTime(begin).TotalSeconds;
            }
        }

        process.WaitForExit();
        return process.ExitCode == 0 && (until == null || seconds != null)
            ? (output.ToString(), seconds ?? Stopwatch.GetElapsedTime(begin).TotalSeconds)
            : throw new InvalidOperationException($"{string.Join(' ', arguments)} failed: {faults.Result}");
    }
}
