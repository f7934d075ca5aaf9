using System.Globalization;

namespace Bench.Month;

/// <summary>The options of "bench -- month", which docs/balance.md describes.</summary>
/// <param name="FirstDay">
/// The day on which the players begin. On the first day they begin with nothing, and on others with an account that is made for the day.
/// </param>
/// <param name="IsKeen">Whether the players are keen, as <see cref="Visit.IsKeen"/> explains.</param>
/// <param name="IsTraced">Whether every touch is printed.</param>
/// <param name="SavesFolder">The folder that keeps each evening's state, or null.</param>
internal sealed record MonthOptions(int FirstDay, bool IsKeen, bool IsTraced, string? SavesFolder)
{
    public static MonthOptions Read(string[] words)
    {
        string? After(string option) => words.SkipWhile(word => word != option).ElementAtOrDefault(1);
        return new MonthOptions(
            After("--from") is { } day ? int.Parse(day, CultureInfo.InvariantCulture) : 1,
            words.Contains("--keen"),
            words.Contains("--trace"),
            After("--keep"));
    }
}
