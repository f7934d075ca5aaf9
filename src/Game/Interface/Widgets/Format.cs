using System.Globalization;

namespace Hollin.TovRPG;

/// <summary>How every screen writes numbers, levels, dates and times. A negative time counts as zero.</summary>
public static class Format
{
    /// <summary>"15,584"</summary>
    public static string Number(long value) => value.ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>"×1,500"</summary>
    public static string Count(long value) => Tov_Language.STR("value_menu_count", Number(value));

    /// <summary>"+1,500"</summary>
    public static string Gain(long value) => $"+{Number(value)}";

    /// <summary>"31/47"</summary>
    public static string Fraction(long value, long most) => $"{Number(value)}/{Number(most)}";

    /// <summary>"12.5%" for 0.125.</summary>
    public static string Percent(float part) => part.ToString("0.##%", CultureInfo.InvariantCulture);

    /// <summary>"Lv.1". Takes the level as the player reads it.</summary>
    public static string Level(int level) => $"Lv.{Number(level)}";

    /// <summary>"Lv.1" for 0. Takes a level that is stored from 0, as those of players and heroes are.</summary>
    public static string LevelFrom0(int level) => Level(level + 1);

    /// <summary>"24.03.09" for the 9th of March 2024.</summary>
    public static string Date(DateTime day) => day.ToString("yy.MM.dd", CultureInfo.InvariantCulture);

    /// <summary>"2d 5h 42m", "42m" or "10s": without the parts that are zero, and with seconds only in the last minute.</summary>
    /// <param name="time">What is left.</param>
    /// <param name="exact">Whether there are seconds in the whole last hour, as in "42m 10s".</param>
    public static string TimeLeft(TimeSpan time, bool exact = false)
    {
        TimeSpan left = WholeSeconds(time);
        bool hasSeconds = exact ? left.TotalHours < 1 : left.TotalMinutes < 1;
        return Duration(hasSeconds ? left : left - TimeSpan.FromSeconds(left.Seconds));
    }

    /// <summary>"02:14", or "1:02:14" from an hour on.</summary>
    public static string Timer(TimeSpan time)
    {
        TimeSpan left = WholeSeconds(time);
        string minutes = left.ToString(@"mm\:ss", CultureInfo.InvariantCulture);
        return left.TotalHours >= 1 ? $"{(int)left.TotalHours}:{minutes}" : minutes;
    }

    /// <summary>How long something takes, without the parts that are zero: "8h", "1h 30m".</summary>
    public static string Duration(TimeSpan time)
    {
        TimeSpan length = WholeSeconds(time);
        (int Value, string Text)[] parts =
        [
            (length.Days, Days(length)),
            (length.Hours, Hours(length)),
            (length.Minutes, Minutes(length)),
            (length.Seconds, Seconds(length)),
        ];
        string[] written = [.. parts.Where(static part => part.Value > 0).Select(static part => part.Text)];
        return written.Length > 0 ? string.Join(' ', written) : Seconds(length);
    }

    /// <summary>"3d ago", "5h ago", "42m ago" or "Just now".</summary>
    public static string Ago(TimeSpan time) => time switch
    {
        { Days: > 0 } => Tov_Language.STR("value_pre_time", Days(time)),
        { Hours: > 0 } => Tov_Language.STR("value_pre_time", Hours(time)),
        { Minutes: > 0 } => Tov_Language.STR("value_pre_time", Minutes(time)),
        _ => Tov_Language.STR("value_chat_time"),
    };

    /// <summary>Rounds up, so that zero shows only when the time is over.</summary>
    private static TimeSpan WholeSeconds(TimeSpan time) => TimeSpan.FromSeconds(Math.Max(0, Math.Ceiling(time.TotalSeconds)));

    private static string Days(TimeSpan time) => Tov_Language.STR("value_Day", Number(time.Days));

    private static string Hours(TimeSpan time) => Tov_Language.STR("value_Hour", Number(time.Hours));

    private static string Minutes(TimeSpan time) => Tov_Language.STR("value_Min", Number(time.Minutes));

    private static string Seconds(TimeSpan time) => Tov_Language.STR("value_Sec", Number(time.Seconds));
}
