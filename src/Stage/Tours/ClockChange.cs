using System.Globalization;

namespace Stagecraft;

/// <summary>Reads the time to which a tour or the command line sets the game's clock.</summary>
public static class ClockChange
{
    private static readonly string[] DateFormats = ["yyyy-MM-dd HH:mm:ss", "yyyy-MM-dd HH:mm", "yyyy-MM-dd"];

    /// <summary>The time that a text means: a date such as "2027-01-04 09:00", or "+2d", "+3h", "+10m" or "+30s" from now. Null for any other text.</summary>
    public static DateTime? Read(string text, DateTime now)
    {
        if (text is ['+', .. var digits, var unit] && ushort.TryParse(digits, NumberStyles.None, CultureInfo.InvariantCulture, out ushort count))
        {
            return unit switch
            {
                'd' => now.AddDays(count),
                'h' => now.AddHours(count),
                'm' => now.AddMinutes(count),
                's' => now.AddSeconds(count),
                _ => null,
            };
        }

        return DateTime.TryParseExact(text, DateFormats, CultureInfo.InvariantCulture, DateTimeStyles.None, out DateTime date) ? date : null;
    }
}
