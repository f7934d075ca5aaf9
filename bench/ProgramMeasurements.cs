using System.Diagnostics;
using Microsoft.Xna.Framework;

namespace Bench;

/// <summary>The whole program, played by tours in a process of its own.</summary>
internal static class ProgramMeasurements
{
    /// <summary>The argument with which this program only opens an empty window and ends.</summary>
    public const string EmptyWindow = "empty-window";

    public static readonly Measurement[] All =
    [
        new("start to the first frame, beyond an empty window", 1, "s", true, Start),
    ];

    private static string Root { get; } = Path.GetFullPath("../..", (string)AppContext.GetData("ContentFolder")!);

    public static void OpenEmptyWindow()
    {
        Environment.SetEnvironmentVariable("SDL_VIDEODRIVER", "offscreen");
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
