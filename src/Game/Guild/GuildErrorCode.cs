namespace Hollin.TovRPG;

/// <summary>Result codes that only guild requests get; the others are in <see cref="Tov_NetErrorCode"/>.</summary>
public static class GuildErrorCode
{
    public const int NotFound = -501;
    public const int Full = -502;
    public const int NameTaken = -508;

    /// <summary>The player left a guild less than a day ago.</summary>
    public const int MustWait = -513;

    /// <summary>The guild's level is too low for these goods.</summary>
    public const int LevelTooLow = -514;

    /// <summary>Makes a handler for a failed request. It runs an action, but only if the result code isn't among those in <paramref name="known"/>.</summary>
    public static Action<int> IfNotListed(this Dictionary<int, Action> known, Action act) => code =>
    {
        if (!known.ContainsKey(code))
        {
            act();
        }
    };
}
