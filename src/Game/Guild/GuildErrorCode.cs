namespace Hollin.TovRPG;

/// <summary>Result codes that only guild requests get; the others are in <see cref="Tov_NetErrorCode"/>.</summary>
public static class GuildErrorCode
{
    public const int NotFound = -501;
    public const int Full = -502;

    /// <summary>A new guild can't have this name. In answer to other requests the number means <see cref="Tov_NetErrorCode.NOT_EXIST_GUILD"/>.</summary>
    public const int NameTaken = -508;

    /// <summary>The player left a guild less than a day ago.</summary>
    public const int MustWait = -513;

    /// <summary>The guild's level is too low for these goods.</summary>
    public const int LevelTooLow = -514;
}
