namespace Hollin.TovRPG;

/// <summary>What the history of a guild tells. The texts for it are called <c>value_chat_guild_</c> and the number.</summary>
public enum GuildNews
{
    Founded = 500,
    Joined = 502,
    Left = 503,
    Buff = 504,
    NewMaster = 505,
    Notice = 506,
    Flag = 507,
    JoinType = 508,

    /// <summary>The guild has an opponent for the next war.</summary>
    WarIsComing = 510,

    /// <summary>A member was sent away. The history says only that the member has <see cref="Left"/>. The text of this number is for the leader.</summary>
    Removed = 511,

    /// <summary>A member's grade has changed. The grade stands at the end of the text's key.</summary>
    Grade = 512,

    /// <summary>The guild's ships have set sail.</summary>
    WarHasBegun = 513,
}
