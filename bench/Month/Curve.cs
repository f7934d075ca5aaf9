namespace Bench.Month;

/// <summary>How far a player with an hour a day is meant to be on each evening. Days are counted from 1.</summary>
internal static class Curve
{
    /// <summary>The part by which the number of won stages may differ from the curve.</summary>
    public const double Tolerance = 0.2;

    private static readonly (double Day, double Value)[] StagesWon =
    [
        (0, 0), (1, 19), (3, 35), (7, 58), (14, 75), (21, 90), (30, 100), (45, 114), (60, 120),
    ];

    /// <summary>
    /// From the first day on, each point belongs to the last stage of a chapter, beginning with the second: the day on which the squad should be strong
    /// enough for it, and the power for that, which is the stage's strength times <see cref="Campaign.Progress.PowerPerStrength"/>.
    /// Only on the first day players have a tenth more than that.
    /// The table ProgressCurve, by which the residents progress, has the same days and powers.
    /// </summary>
    private static readonly (double Day, double Value)[] SquadPower =
    [
        (0, 1_000), (1, 3_400), (2, 4_800), (3.2, 6_700), (4.5, 8_700), (5.6, 10_300), (7.2, 13_300), (9.5, 16_700),
        (13.5, 21_400), (17.5, 26_700), (21.8, 31_700), (28.7, 40_700), (36.9, 50_200), (44.6, 62_700), (50.8, 76_100),
    ];

    public static double Stages(int day) => At(StagesWon, day);

    public static double Power(int day) => At(SquadPower, day);

    public static bool IsMet(int day, double stages) => Math.Abs(stages - Stages(day)) <= Tolerance * Stages(day);

    /// <summary>The value on a day, on a straight line between the two points around it. After the last point it stays the same.</summary>
    private static double At((double Day, double Value)[] points, int day)
    {
        int next = Array.FindIndex(points, point => point.Day >= day);
        if (next < 0)
        {
            return points[^1].Value;
        }

        (double Day, double Value) before = points[next - 1], after = points[next];
        return double.Lerp(before.Value, after.Value, (day - before.Day) / (after.Day - before.Day));
    }
}
