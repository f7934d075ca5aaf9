using System.Diagnostics;
using System.Runtime;

namespace Bench;

/// <summary>Something that is measured, and the most that it may be.</summary>
/// <param name="Name">What is measured.</param>
/// <param name="Bound">The highest allowed value, on the machine for which the bounds were written.</param>
/// <param name="Unit">The unit of the value and the bound.</param>
/// <param name="Measure">Measures the value.</param>
internal sealed record Measurement(string Name, double Bound, string Unit, Func<double> Measure)
{
    /// <summary>Whether the value is a time. Times grow on a slower machine, so their bounds grow with the time of the reference loop.</summary>
    public bool IsTime => Unit is "ms" or "s";
}

/// <summary>Runs all measurements, or those whose names contain a given word, and compares them with their bounds.</summary>
internal static class Measurements
{
    /// <summary>The milliseconds that the reference loop takes on the machine for which the bounds were written.</summary>
    private const double Reference = 27;

    private static readonly Measurement[] All =
    [
        .. StageMeasurements.All,
        .. BattleMeasurements.All,
        .. DrawingMeasurements.All,
        .. ServerMeasurements.All,
        .. ProgramMeasurements.All,
    ];

    /// <summary>Returns false if a bound was broken, or if no measurement has such a name.</summary>
    public static bool Run(string[] names)
    {
        bool IsWanted(Measurement measurement) => names.Any(name => measurement.Name.Contains(name, StringComparison.OrdinalIgnoreCase));
        Measurement[] wanted = names.Length == 0 ? All : Array.FindAll(All, IsWanted);
        if (wanted.Length == 0)
        {
            Console.WriteLine($"Nothing to measure is called {string.Join(" or ", names)}.");
            return false;
        }

        // The game runs in this mode too.
        GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency;

        // On a faster machine the bounds stay as they are.
        double machine = Math.Max(1, ReferenceLoop() / Reference);
        Console.WriteLine($"This machine takes {machine:0.00} times as long as the one for which the bounds were set.\n");
        bool holds = true;
        foreach (Measurement measurement in wanted)
        {
            double value = measurement.Measure();
            double bound = measurement.IsTime ? measurement.Bound * machine : measurement.Bound;
            bool good = value <= bound;
            holds &= good;
            Console.WriteLine($"{(good ? "ok  " : "OVER")} {measurement.Name,-58} {value,9:0.000} {measurement.Unit,-8} (at most {bound:0.000})");
        }

        return holds;
    }

    /// <summary>The milliseconds for one round of an action, as the median of several runs.</summary>
    /// <param name="repeats">The number of runs.</param>
    /// <param name="rounds">The number of rounds in each run.</param>
    /// <param name="action">One round.</param>
    public static double Median(int repeats, int rounds, Action action) => Median(Enumerable.Range(0, repeats).Select(_ =>
    {
        long start = Stopwatch.GetTimestamp();
        for (int round = 0; round < rounds; round++)
        {
            action();
        }

        return Stopwatch.GetElapsedTime(start).TotalMilliseconds / rounds;
    }));

    public static double Median(IEnumerable<double> values)
    {
        double[] sorted = [.. values.Order()];
        return (sorted[(sorted.Length - 1) / 2] + sorted[sorted.Length / 2]) / 2;
    }

    /// <summary>The milliseconds of a loop that only calculates, which tell how fast the machine is.</summary>
    private static double ReferenceLoop()
    {
        // Each number needs the one before it, so the processor can't do several at once.
        const int Passes = 1500;
        var numbers = new float[4096];
        return Median(repeats: 20, rounds: 1, () =>
        {
            for (int pass = 0; pass < Passes; pass++)
            {
                for (int i = 1; i < numbers.Length; i++)
                {
                    numbers[i] = (numbers[i - 1] * 0.5f) + i;
                }
            }
        });
    }
}
