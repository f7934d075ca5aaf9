namespace Hollin.TovRPG;

/// <summary>Result codes of guild requests, beside those that <see cref="Tov_NetErrorCode"/> has for them.</summary>
public static class GuildErrorCode
{
    /// <summary>No guild's name fits the player's search. For a guild that is gone there is <see cref="Tov_NetErrorCode.NOT_EXIST_GUILD"/>.</summary>
    public const int NotFound = -501;

    public const int Full = -502;

    /// <summary>A new guild can't have this name. In answer to other requests the number means <see cref="Tov_NetErrorCode.NOT_EXIST_GUILD"/>.</summary>
    public const int NameTaken = -508;

    /// <summary>The player left a guild less than a day ago.</summary>
    public const int MustWait = -513;

    /// <summary>The guild's level is too low for these goods.</summary>
    public const int LevelTooLow = -514;
}
