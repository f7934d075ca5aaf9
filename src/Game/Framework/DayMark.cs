using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Marks of the preferences that hold for one day only, such as "not again today".</summary>
public static class DayMark
{
    private const int MonthsInYear = 12;

    private static DateTime Now => Stage.Current.Clock.Now;

    /// <summary>The present month, counted over all years.</summary>
    private static int Month => (Now.Year * MonthsInYear) + Now.Month;

    /// <summary>Whether a mark was set today.</summary>
    public static bool IsSet(string key)
    {
        // A mark that was stored without its month counts in any.
        Preferences marks = Stage.Current.Preferences;
        return marks.GetInt(key) == Now.Day && marks.GetInt(MonthKey(key), otherwise: Month) == Month;
    }

    public static void Set(string key)
    {
        Stage.Current.Preferences.Set(key, Now.Day);
        Stage.Current.Preferences.Set(MonthKey(key), Month);
    }

    public static void Clear(string key) => Stage.Current.Preferences.Set(key, 0);

    /// <summary>The key of the mark's month. Under the mark's own key stands the day of the month.</summary>
    private static string MonthKey(string key) => key + "_month";
}
