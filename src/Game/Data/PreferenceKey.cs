namespace Hollin.TovRPG;

/// <summary>The keys of what this device remembers. A feature adds its own in a part of this class, in its own folder.</summary>
public static partial class PreferenceKey
{
    // From 0 to 1.
    public const string MusicVolume = "setup_bgm_volum";
    public const string EffectVolume = "setup_effect_volum";

    // Switches: 1 for on, 0 for off.
    public const string Vibration = "setup_vibrate";
    public const string Push = "setup_push";
    public const string NightPush = "setup_night_push";
    public const string PowerSaver = "black_screen";
    public const string AutoSkill = "auto_skill";
    public const string AutoRepeat = "auto_loop";
    public const string AutoSpeed = "auto_speed";

    /// <summary>1 if the game is also heard while its window is minimised.</summary>
    public const string BackgroundSound = "setup_background_sound";

    /// <summary>The number of the language: 10 for English, 23 for Korean. Other languages have numbers too, and with them the game speaks English.</summary>
    public const string Language = "setup_language";

    /// <summary>The key of the account that was played last, to which most of the other preferences belong.</summary>
    public const string Account = "user_account";

    /// <summary>How the player has signed in: a <see cref="Tov_SNS"/>.</summary>
    public const string Provider = "user_sns";

    /// <summary>The provider with which the player had signed in before signing out.</summary>
    public const string LastProvider = "user_sns_last";

    /// <summary>1 once the sign-in at the games service was offered, which happens only once on a device.</summary>
    public const string SignInOffered = "google_play";

    // News that the campaign's map and the world menu tell at the next visit: 1 while they wait.
    public const string ChapterCleared = "chapter_clear";
    public const string GuideEnded = "guide_end";
    public const string LevelGained = "user_levelup";

    /// <summary>The day of the month on which the player last looked at the shop.</summary>
    public const string ShopSeenDay = "shop_redmark";

    /// <summary>The text of the latest notice, once the player has seen it in a window or as a letter. After that it doesn't open by itself.</summary>
    public const string ShownNotice = "event_notice";
}
