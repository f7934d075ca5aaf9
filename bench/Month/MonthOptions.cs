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
        return new MonthOptions(
            After("--from") is { } day ? int.Parse(day, CultureInfo.InvariantCulture) : 1,
            words.Contains("--keen"),
            words.Contains("--trace"),
            After("--keep"));

        // The word after an option's name, or null if the option isn't given. A month that was to be kept shall not be played in vain.
        string? After(string option) => words.IndexOf(option) is >= 0 and var place
            ? words.ElementAtOrDefault(place + 1) ?? throw new ArgumentException($"{option} needs a word after it.")
            : null;
    }
}
