namespace Hollin.TovRPG.Server;

/// <summary>One of the player's friends.</summary>
internal sealed class Friend
{
    public int key;

    /// <summary>The day on which the player sent the last heart.</summary>
    public DateTime hearted;
}

/// <summary>The player's friends. Every day most of those who are residents send the player a heart.</summary>
[Stored("friends")]
internal sealed class Friends : IPlayerState
{
    /// <summary>The status of everybody on the list, as clients know it.</summary>
    public const int IsFriend = 1;

    /// <summary>Hearts that a player can send a day.</summary>
    public const int HeartsADay = 30;

    /// <summary>The chance that a resident sends a heart on a day.</summary>
    private const float Kindness = 0.6f;

    public List<Friend> list = [];

    /// <summary>The hearts that the player has sent today.</summary>
    public Daily sent = new();

    /// <summary>The last day on which the player has removed a friend.</summary>
    public DateTime removed;

    /// <summary>The last day on which hearts from friends have come.</summary>
    public DateTime greeted;

    public Friend Require(int key) =>
        list.Find(friend => friend.key == key) ?? throw new Refusal(Tov_NetErrorCode.EXIST_NOT_USER, $"{key} is no friend");

    /// <summary>
    /// Makes somebody a friend. The player can send them a heart at once, but only tomorrow after removing a friend today. Otherwise a friend who is removed
    /// and added again could get two hearts on a day.
    /// </summary>
    public void Add(int key, Call call)
    {
        if (key == call.UserKey || list.Exists(friend => friend.key == key))
        {
            throw new Refusal(Tov_FriendManager.AlreadyFriend, $"{key} is a friend");
        }

        if (list.Count >= Tov_FriendManager.MostFriends)
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_MAX_FRIEND_COUNT, "there are enough friends");
        }

        list.Add(new Friend { key = key, hearted = removed == call.Today ? call.Today : default });

        // A resident who has friends doesn't leave the town.
        Town.UpToDate(call).Find(key)?.friends += 1;
    }

    public void Remove(int key, Call call)
    {
        list.Remove(Require(key));
        removed = call.Today;
        if (Town.UpToDate(call).Find(key) is { friends: > 0 } resident)
        {
            resident.friends--;
        }
    }

    /// <summary>Ends all friendships of an account that is deleted, so that its friends among the residents may leave the town again.</summary>
    public void RemoveAll(Call call) => Array.ForEach([.. list], friend => Remove(friend.key, call));

    /// <summary>
    /// Sends a heart to each of some friends who haven't got one today. The request is refused if there is nobody, or if the player has no more
    /// hearts to send today.
    /// </summary>
    /// <returns>The friends who got a heart.</returns>
    public Friend[] SendHearts(IEnumerable<Friend> friends, Call call)
    {
        Friend[] served = [.. friends.Where(friend => friend.hearted != call.Today).Take(HeartsADay - sent.Today(call))];
        if (served.Length == 0)
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_MAX_HEART_FRIEND, "no heart can be sent now");
        }

        foreach (Friend friend in served)
        {
            friend.hearted = call.Today;

            // Residents have no mailbox.
            if (!Town.IsResident(friend.key))
            {
                call.Of<Mailbox>(friend.key).Send("letter_heart", Tov_Property.Heart, 1, call, MailKind.Friend);
            }
        }

        sent.Add(served.Length, call);
        call.Count(MissionEvent.HeartSent, served.Length);
        return served;
    }

    /// <summary>Brings the hearts that friends send today, once a day. For days on which the player didn't come there are none.</summary>
    public void BringHearts(Call call)
    {
        if (greeted == call.Today)
        {
            return;
        }

        greeted = call.Today;
        int hearts = list.Count(friend => Town.IsResident(friend.key) && call.Random.NextSingle() < Kindness);

        // No more come than the player has room for. Hearts in letters that wait in the mailbox don't count.
        hearts = Math.Min(hearts, Tov_FriendManager.MostHearts - call.Get<Bag>()[Tov_Property.Heart]);
        if (hearts > 0)
        {
            call.Get<Mailbox>().Send("letter_heart", Tov_Property.Heart, hearts, call, MailKind.Friend);
        }
    }

    public void WriteTo(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call) =>
        user.friendship_max_count = HeartsADay;
}
