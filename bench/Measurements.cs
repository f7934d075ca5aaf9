using System.Diagnostics;
using System.Runtime;

namespace Bench;

/// <summary>One promise about speed.</summary>
/// <param name="Name">What is measured.</param>
/// <param name="Bound">The promise, on the machine for which the bounds were written.</param>
/// <param name="Unit">Of value and bound.</param>
/// <param name="Measure">Gives the value.</param>
internal sealed record Measurement(string Name, double Bound, string Unit, Func<double> Measure)
{
    /// <summary>A time grows on a slower machine, so its bound is scaled by the reference loop.</summary>
    public bool IsTime => Unit is "ms" or "s";
}

internal static class Measurements
{
    /// <summary>Milliseconds that the reference loop takes on the machine of the bounds.</summary>
    private const double Reference = 27;

    private static readonly Measurement[] All =
    [
        .. StageMeasurements.All,
        .. BattleMeasurements.All,
        .. DrawingMeasurements.All,
        .. ServerMeasurements.All,
        .. ProgramMeasurements.All,
    ];

    public static bool Run(string[] names)
    {
        // As in the game.
        GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency;
        double machine = Math.Max(1, ReferenceLoop() / Reference);
        Console.WriteLine($"This machine takes {machine:0.00} times as long as the bounds count with.\n");
        bool holds = true;
        foreach (Measurement measurement in All)
        {
            if (names.Length > 0 && !names.Any(name => measurement.Name.Contains(name, StringComparison.OrdinalIgnoreCase)))
            {
                continue;
            }

            double value = measurement.Measure();
            double bound = measurement.IsTime ? measurement.Bound * machine : measurement.Bound;
            bool good = value <= bound;
            holds &= good;
            Console.WriteLine($"{(good ? "ok  " : "OVER")} {measurement.Name,-58} {value,9:0.000} {measurement.Unit,-8} (at most {bound:0.000})");
        }

        return holds;
    }

    /// <summary>The median of several runs, in milliseconds for one round.</summary>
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

    private static double ReferenceLoop()
    {
        var numbers = new float[4096];
        return Median(20, 1, () =>
        {
            for (int round = 0; round < 1500; round++)
            {
                for (int i = 1; i < numbers.Length; i++)
                {
                    numbers[i] = (numbers[i - 1] * 0.5f) + i;
                }
            }
        });
    }
}
