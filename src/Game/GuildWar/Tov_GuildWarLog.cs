namespace Hollin.TovRPG;

/// <summary>A line of the war's log. It tells of any captain, and not only of the player.</summary>
public sealed class Tov_GuildWarLog
{
    public enum ActionType
    {
        battle_win = 1,
        battle_lose = 2,

        /// <summary>A captain has found a card for the whole guild.</summary>
        get_event_all = 3,

        /// <summary>A captain has found a card that helps nobody else.</summary>
        get_event_private = 4,

        /// <summary>A ship has been repaired.</summary>
        revive = 5,

        /// <summary>A ship has been repaired, and a card has made that quicker.</summary>
        event_revive = 6,
    }

    /// <summary>The name of the captain who has acted.</summary>
    public string userName = "";

    /// <summary>The name of the captain who was attacked, or nothing if there was no battle.</summary>
    public string targetName = "";

    public ActionType actionType;

    /// <summary>The points that a battle has brought, or the id of the card that was found.</summary>
    public int param;

    /// <summary>The key of the captain who has acted.</summary>
    public int userKey;

    public DateTime time;

    public static Tov_GuildWarLog From(Tov_NetGuildWarFieldInfo.LogData row) => new()
    {
        userName = row.act_user_name,
        targetName = row.target_user_name,
        actionType = (ActionType)row.action_type,
        param = row.action_param,
        userKey = row.act_user_key,
        time = Wire.ReadTime(row.create_date),
    };
}
