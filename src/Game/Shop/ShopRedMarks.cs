namespace Hollin.TovRPG;

/// <summary>What lights the red mark of the shop.</summary>
public static class ShopRedMarks
{
    /// <summary>Whether the player hasn't opened the shop today.</summary>
    public static bool IsUnseenToday => !DayMark.IsSet(PreferenceKey.ShopSeenDay);
}
