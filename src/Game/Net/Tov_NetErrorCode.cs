namespace Hollin.TovRPG;

/// <summary>
/// Result codes of the game server. All but <see cref="SUCCESS"/> are failures, also those without a name. What a code means can depend on the request,
/// so two names can share a number, here or with <see cref="GuildErrorCode"/>.
/// </summary>
public static class Tov_NetErrorCode
{
    public const int SUCCESS = 1;

    public const int EXIST_NOT_USER = -1;
    public const int EXIST_NICKNAME = -87;
    public const int NOT_USE_NICKNAME = -3;

    /// <summary>The request can't be read.</summary>
    public const int NOT_COLLECT_CONNECT = -6;

    public const int NOT_ENOUGH_CASH = -10;
    public const int NOT_ENOUGH_GOLD = -11;
    public const int NOT_ENOUGH_TICKET = -12;
    public const int NOT_ENOUGH_LEVEL = -13;
    public const int NOT_ENOUGH_MATERIALS = -14;

    /// <summary>The reward of a daily or weekly mission was taken before. The client then marks the mission as paid.</summary>
    public const int MISSION_FINISHED = -21;

    /// <summary>The reward of this level of a continuing mission was taken before.</summary>
    public const int MISSION_ALREADY_REWARD = -22;

    public const int ALREADY_MAX_HEART_FRIEND = -24;
    public const int NOT_ENOUGH_FRIENDSHIP_POINT = -25;
    public const int ALREADY_MAX_FRIEND_COUNT = -27;

    /// <summary>
    /// There is nothing to collect in the mailbox. No other request may be refused with it: a client whose screen doesn't handle this code logs the player out.
    /// </summary>
    public const int EXIST_NOT_DATA = -50;

    public const int ALREADY_MAX_INVENTORY = -43;
    public const int ALREADY_MAX_LV = -44;
    public const int MISMATCH_RARE = -60;
    public const int MISMATCH_GRADE = -61;
    public const int OUT_OF_GUILD = -86;
    public const int DO_NOT_WITHDRAW_GUILD = -88;
    public const int ALREADY_REWARD = -100;
    public const int ALREADY_GUILD_MEMBER = -500;
    public const int NOT_GUILD_MEMBER = -504;
    public const int NOT_EXIST_GUILD = -508;
    public const int DO_NOT_REWARD = -1400;
    public const int PVP_SEASON_END = -1550;
    public const int ALREADY_USE_COUPON = -2300;
    public const int NOT_EXIST_COUPON = -2301;

    /// <summary>The login to which the player wants to link the account has another account already.</summary>
    public const int ALREADY_DELEGATE = -4015;

    /// <summary>Somebody has logged in to the account since, so this login counts no more.</summary>
    public const int SECTION_TIME_OVER = -6666;

    /// <summary>The server's ordinary refusal: what was asked can't be done as things stand. The player reads so and plays on.</summary>
    public const int NOT_POSSIBLE = -7700;

    /// <summary>
    /// The server's disk is full or takes no changes, or another program holds its file. Nothing has happened, and the same request may work later.
    /// </summary>
    public const int NOT_STORED = -7701;

    /// <summary>The element tower isn't open this week.</summary>
    public const int TOWER_CLOSED = -7710;

    /// <summary>No server sends this one. The client sets it when no answer has come, or none that can be read.</summary>
    public const int CONNECTION_ERROR = -5000;

    /// <summary>The server has failed in a way that it doesn't know. The client logs the player out, so no refusal uses it.</summary>
    public const int SERVER_ERROR = -9000;

    // Reserved: these belong to the protocol, but the game's own server never sends them.

    public const int NOT_USE_COUPON = -4;
    public const int SERVER_MAINTENANCE = -4;
    public const int BLOCK_USER = -5;
    public const int SQL_INJECTION_ERROR = -7;
    public const int DB_CONNECT_FAIL = -8;
    public const int DB_QUERY_FAIL = -9;
    public const int NOT_ENOUGH_REINFORCE = -28;
    public const int NOT_ENOUGH_PROMOTION_BOOK = -15;

    /// <summary>For somebody who is a friend already, the server sends <see cref="Tov_FriendManager.AlreadyFriend"/>.</summary>
    public const int ALREADY_FRIEND = -23;

    public const int MISMATCH_LEVEL = -62;
    public const int ALREADY_MAX_COUPON = -2302;
}
