namespace Hollin.TovRPG;

public static partial class PreferenceKey
{
    /// <summary>The preference that is 1 once the guide of a mode has started on this device for the account.</summary>
    public static string GuideSeen(TutorialType guide) => guide switch
    {
        TutorialType.Pvp => "pvp_tuto",
        TutorialType.WeekDungeon => "week_tuto",

        // No other mode has a guide that the game starts.
        _ => $"tuto_{(int)guide}",
    };
}
