using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A card of the war, which floats on the sea or is held by a player.</summary>
public sealed class Tov_GuildWarEvent
{
    /// <summary>The card's id in its table, counted from 1.</summary>
    public int id;

    public string name = "";

    /// <summary>The id of what the card does. <see cref="WarBonus"/> knows those that count in a battle.</summary>
    public int effectId;

    public string effectName = "";

    /// <summary>The strength of the effect, such as 0.1 for a tenth more attack.</summary>
    public float value;

    public string explain = "";

    /// <summary>The column and the row of the card's cell.</summary>
    public Vector2 axis;

    /// <summary>The index of the card's cell in the grid of the sea.</summary>
    public int cellIndex;

    /// <summary>The key of the player who holds the card; 0 or less while it lies on the map.</summary>
    public int userKey;

    public bool IsFloating => userKey <= 0;

    /// <summary>Makes a card from its row of the tables. For an unknown one the result is null and the log gets a line.</summary>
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

    // Reserved: nothing reads these two.

    /// <summary>Whether the card helps the whole guild.</summary>
    public bool targetAll;

    public bool enable;
}
