using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What lights the red mark of the shop.</summary>
public static class ShopRedMarks
{
    /// <summary>Whether the player hasn't opened the shop today. Only the day of the month is remembered, so after a whole month it may be wrong.</summary>
    public static bool IsUnseenToday => Stage.Current.Preferences.GetInt(PreferenceKey.ShopSeenDay) != Stage.Current.Clock.Now.Day;
}
