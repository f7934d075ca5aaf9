using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Keeps apart what this device remembers for each account, such as news that wait or letters that were seen. The preferences have their plain keys while the
/// account is played. When another one comes in, they are put aside until their player is back.
/// </summary>
public static class AccountPreferences
{
    private const string AsidePrefix = "account_";

    /// <summary>The preferences that belong to this device and not to the account.</summary>
    private static readonly string[] Settings =
    [
        PreferenceKey.MusicVolume,
        PreferenceKey.EffectVolume,
        PreferenceKey.BackgroundSound,
        PreferenceKey.Vibration,
        PreferenceKey.Push,
        PreferenceKey.NightPush,
        PreferenceKey.Language,
        PreferenceKey.LastProvider,
        PreferenceKey.SignInOffered,
    ];

    /// <summary>Brings the preferences of the account that comes in. What was remembered before there was any account becomes its own.</summary>
    /// <param name="stored">The device's preferences.</param>
    /// <param name="userKey">The account's key, or 0 for one that is still to be made.</param>
    /// <returns>Whether it is another account than the last one.</returns>
    public static bool TurnTo(Preferences stored, int userKey)
    {
        int last = stored.GetInt(PreferenceKey.Account);
        if (last == userKey)
        {
            return false;
        }

        if (last > 0)
        {
            stored.Rename(key => Settings.Contains(key) || IsOfAnother(key) ? key : Aside(last) + key);
        }

        string own = Aside(userKey);
        stored.Rename(key => key.StartsWith(own, StringComparison.Ordinal) ? key[own.Length..] : key);
        stored.Set(PreferenceKey.Account, userKey);
        return true;
    }

    /// <summary>Deletes what belongs to the account that was played last.</summary>
    /// <param name="stored">The device's preferences.</param>
    /// <param name="hasOthers">Whether other accounts can still be played, so that the device goes on knowing their preferences and how they sign in.</param>
    public static void Forget(Preferences stored, bool hasOthers) =>
        stored.DeleteAllBut(key => Settings.Contains(key) || (hasOthers && IsOfAnother(key)));

    private static string Aside(int userKey) => $"{AsidePrefix}{userKey}/";

    private static bool IsOfAnother(string key) => key.StartsWith(AsidePrefix, StringComparison.Ordinal) || KnownLogins.IsKey(key);
}
