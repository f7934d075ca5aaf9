using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Remembers with which providers the player has signed in to an account on this device. One is in use at a time, but all of them still lead to the
/// account, and the server doesn't tell the client of the others.
/// </summary>
public static class KnownLogins
{
    private const string Prefix = "known_logins_";

    public static void Remember(Preferences stored, int userKey, Tov_SNS provider) =>
        stored.Set(Key(userKey), stored.GetInt(Key(userKey)) | Bit(provider));

    public static bool Has(Preferences stored, int userKey, Tov_SNS provider) => (stored.GetInt(Key(userKey)) & Bit(provider)) != 0;

    /// <summary>Forgets the providers of an account that has been deleted.</summary>
    public static void Forget(Preferences stored, int userKey) => stored.Delete(Key(userKey));

    /// <summary>Whether a preference is one of these.</summary>
    public static bool IsKey(string key) => key.StartsWith(Prefix, StringComparison.Ordinal);

    private static string Key(int userKey) => $"{Prefix}{userKey}";

    private static int Bit(Tov_SNS provider) => 1 << (int)provider;
}
