using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Something that lies on the map, or a card in somebody's hand.</summary>
public sealed class Tov_GuildWarEvent
{
    public int id;
    public string name = "";
    public int effectId;
    public string effectName = "";
    public float value;

    /// <summary>Whether the card helps the whole guild.</summary>
    public bool targetAll;

    public string explain = "";

    /// <summary>The column and the row of the event's cell.</summary>
    public Vector2 axis;

    public bool enable;
    public int cellIndex;

    /// <summary>The key of the player who holds the card; 0 or less while it lies on the map.</summary>
    public int userKey;

    /// <summary>Makes an event from its row of the tables. For an unknown one the result is null and the log gets a line.</summary>
    public static Tov_GuildWarEvent? From(int id)
    {
        if (Tov_Data.Instance.GetGuildWarEventData(id) is not { } row || Tov_Data.Instance.GetGuildWarEventEffect(row.effect) is not { } effect)
        {
            Log.Error($"War event {id} stands in no table");
            return null;
        }

        return new Tov_GuildWarEvent
        {
            id = row.id,
            name = row.name,
            effectId = row.effect,
            effectName = effect.name,
            value = row.value,
            targetAll = row.target == 0,
            explain = row.explain,
        };
    }

    public static Tov_GuildWarEvent? From(Tov_NetGuildWarFieldInfo.EventData row)
    {
        if (From(row.tid) is not { } found)
        {
            return null;
        }

        found.axis = new Vector2(row.x, row.y);
        found.userKey = row.user_key;
        return found;
    }
}

/// <summary>A line of the war's log.</summary>
public sealed class Tov_GuildWarLog
{
    public enum ActionType
    {
        battle_win = 1,
        battle_lose = 2,
        get_event_all = 3,
        get_event_private = 4,
        revive = 5,
        event_revive = 6,
    }

    public string userName = "";
    public string targetName = "";
    public ActionType actionType;
    public int param;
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
