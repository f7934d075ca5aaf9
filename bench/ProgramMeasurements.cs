using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;
using Microsoft.Xna.Framework;

namespace Bench;

/// <summary>The whole program, played by tours in a process of its own.</summary>
internal static class ProgramMeasurements
{
    /// <summary>The argument with which this program only opens an empty window and ends.</summary>
    public const string EmptyWindow = "empty-window";

    private static string Root { get; } = Path.GetFullPath("../..", (string)AppContext.GetData("ContentFolder")!);

    public static readonly Measurement[] All =
    [
        new("start to the first frame, beyond an empty window", 1, "s", true, Start),
        new("the world's first opening, longest frame", 50, "ms", true, static () => Evening("world").Longest),
        new("the map's first opening from the world, longest frame", 50, "ms", true, static () => Evening("map").Longest),
        new("the squad's first opening, longest frame", 50, "ms", true, static () => Evening("squad").Longest),
        new("from the tap to a running battle", 1, "s", true, static () => Evening("battle").Waited),
        new("from a battle back to a usable map", 2, "s", true, static () => Evening("return").Waited),
        new("back in the lobby, longest frame", 50, "ms", true, static () => Evening("lobby").Longest),
    ];

    private const int Evenings = 3;

    /// <summary>What first-battle.tour has measured, in several runs.</summary>
    private static readonly Lazy<string[]> Told = new(static () =>
        [.. Enumerable.Range(0, Evenings).Select(static _ => Play(Path.Combine(Root, "bench/first-battle.tour")).Output)]);

    public static void OpenEmptyWindow()
    {
        Stagecraft.StageWindow.UseOffscreenDriver();
        using var game = new Game();
        using var graphics = new GraphicsDeviceManager(game);
        game.RunOneFrame();
    }

    private static double Start()
    {
        string tour = Path.GetTempFileName();
        File.WriteAllText(tour, "sleep 0");
        double ours = Enumerable.Range(0, 3).Min(_ => Play(tour).Seconds);
        double empty = Enumerable.Range(0, 3).Min(_ => Run([typeof(ProgramMeasurements).Assembly.Location, EmptyWindow]).Seconds);
        File.Delete(tour);
        return ours - empty;
    }

    /// <summary>The best of all runs between two of the tour's measures: milliseconds of the longest frame, and seconds in all.</summary>
    private static (double Longest, double Waited) Evening(string measure)
    {
        Match[] matches = [.. Told.Value.Select(output => Regex.Match(output, $@"measured {measure}: longest frame ([\d.]+) ms, ([\d.]+) s"))];
        return (matches.Min(static match => Number(match, 1)), matches.Min(static match => Number(match, 2)));

        static double Number(Match match, int group) => double.Parse(match.Groups[group].Value, CultureInfo.InvariantCulture);
    }

    /// <summary>Plays a tour on a new player's folder.</summary>
    private static (string Output, double Seconds) Play(string tour)
    {
        string data = Directory.CreateTempSubdirectory("bench").FullName;
        try
        {
            string program = Path.Combine(Root, "src/Desktop/bin/Release/net10.0/Desktop.dll");
            return Run([program, "--headless", "--data", data, "--tour", tour]);
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    private static (string Output, double Seconds) Run(string[] arguments)
    {
        long start = Stopwatch.GetTimestamp();
        using Process process = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        Task<string> faults = process.StandardError.ReadToEndAsync();
        string output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return process.ExitCode == 0
            ? (output, Stopwatch.GetElapsedTime(start).TotalSeconds)
            : throw new InvalidOperationException($"{string.Join(' ', arguments)} failed: {faults.Result}");
    }
}
