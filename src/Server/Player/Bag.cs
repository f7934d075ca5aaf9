namespace Hollin.TovRPG.Server;

/// <summary>A player's currencies and items. Tickets that come back with time have records of their own.</summary>
[Stored("items")]
internal sealed class Bag : IPlayerState, IInitializable
{
    /// <summary>The currencies, which have members of their own in the answer.</summary>
    private static readonly Tov_Property[] Currencies =
        [Tov_Property.GoldCoin, Tov_Property.Gem, Tov_Property.Heart, Tov_Property.Mileage, Tov_Property.GuildPoint];

    /// <summary>The number of each item, by its id.</summary>
    public Dictionary<int, int> counts = [];

    public int this[Tov_Property item] => counts.GetValueOrDefault((int)item);

    /// <summary>
    /// Puts items into the bag, whatever they are. Use <see cref="Rewards.Give"/> unless they surely belong there: it knows where tickets, boxes and experience
    /// go, opens pouches, and gives the guild its points for guild coins.
    /// </summary>
    public void Add(Tov_Property item, long count) => counts[(int)item] = (int)Math.Min(this[item] + count, int.MaxValue);

    /// <summary>Takes items away. The request is refused if there are too few.</summary>
    public void Take(Tov_Property item, int count)
    {
        // To take a negative number would be to add something.
        if (count < 0 || this[item] < count)
        {
            throw new Refusal(Shortage(item), $"{this[item]} of {item}, {count} wanted");
        }

        counts[(int)item] = this[item] - count;
    }

    public void Initialize(Call call, int owner)
    {
        foreach (StartGift.Param gift in call.Table<StartGift>().Rows().Where(static gift => gift.itemId > 0))
        {
            Add((Tov_Property)gift.itemId, gift.count);
        }
    }

    public void WriteTo(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call)
    {
        user.money_count = this[Tov_Property.GoldCoin];
        user.cash_count = this[Tov_Property.Gem];
        user.friendship_point = this[Tov_Property.Heart];
        user.mileage = this[Tov_Property.Mileage];
        user.guild_money = this[Tov_Property.GuildPoint];
        answer.UserItem =
        [
            .. from stack in counts
               where stack.Value > 0 && !Currencies.Contains((Tov_Property)stack.Key)
               orderby stack.Key
               select new UserItemData { item_key = stack.Key, item_count = stack.Value },
        ];
    }

    private static int Shortage(Tov_Property item) => item switch
    {
        Tov_Property.GoldCoin => Tov_NetErrorCode.NOT_ENOUGH_GOLD,
        Tov_Property.Gem => Tov_NetErrorCode.NOT_ENOUGH_CASH,
        Tov_Property.Heart => Tov_NetErrorCode.NOT_ENOUGH_FRIENDSHIP_POINT,
        _ => Tov_NetErrorCode.NOT_ENOUGH_MATERIALS,
    };
}
