using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What lights the red mark of the shop.</summary>
public static class ShopRedMarks
{
    public static bool IsUnseenToday => Stage.Current.Preferences.GetInt(PreferenceKey.ShopSeenDay) != Stage.Current.Clock.Now.Day;
}
