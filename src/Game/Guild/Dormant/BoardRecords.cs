using System.Text;

namespace Hollin.TovRPG;

/// <summary>An entry of the guild board. No screen has a board.</summary>
public sealed class Tov_GuildBoadMessage
{
    public const int Plain = 0, DrawCard = 1;

    public int id;

    /// <summary>The entry's card: <see cref="Plain"/> for none, <see cref="DrawCard"/> for that of a draw, any other number for one of the arena.</summary>
    public int type;

    public int userKey, profile, level, tier;
    public string username = "", message = "";
    public DateTime date;

    /// <summary>The card's record, as base64 of its JSON.</summary>
    public string data = "";

    /// <summary>Reads a card's record. The result is null for data that can't be read, since it comes from other players.</summary>
    public static T? ReadCard<T>(string data)
        where T : class
    {
        byte[] bytes = new byte[data.Length];
        if (!Convert.TryFromBase64String(data, bytes, out int length))
        {
            return null;
        }

        string json = Encoding.UTF8.GetString(bytes, 0, length);
        return Wire.TryRead(json, out T? card) ? card : null;
    }
}

/// <summary>The record of an arena card.</summary>
public sealed class Tov_BoardMessage_Pvp
{
    public const int Win = 0, TierUp = 1, PowerScore = 2;

    /// <summary>What the player shows: <see cref="Win"/>, <see cref="TierUp"/> or <see cref="PowerScore"/>.</summary>
    public int type;

    /// <summary>The opponent's name.</summary>
    public string nickName = "";

    /// <summary>The stars of a <see cref="Win"/>, or the score on the card of a <see cref="PowerScore"/>.</summary>
    public int star;

    /// <summary>The new tier, on the card of a <see cref="TierUp"/>.</summary>
    public int tier;
}

/// <summary>The record of a draw's card.</summary>
public sealed class Tov_BoardMessage_Gotcha
{
    public GotchaData[] items = [];

    public sealed class GotchaData
    {
        /// <summary>The id of a hero if it is above 1000, and otherwise that of an item.</summary>
        public int id;

        public string name = "";
        public int grade, level, overPower;
    }
}
