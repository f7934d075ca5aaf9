namespace Hollin.TovRPG;

/// <summary>The player's friends.</summary>
public sealed class Tov_FriendManager
{
    /// <summary>The server's result code for somebody who is a friend already. It doesn't send <see cref="Tov_NetErrorCode.ALREADY_FRIEND"/>.</summary>
    public const int AlreadyFriend = -30;

    /// <summary>The limits by which the server goes: the hearts that a player can hold, and the friends that a player can have.</summary>
    public const int MostHearts = 600, MostFriends = 30;

    public List<Tov_FriendInfo> friendList = [];

    /// <summary>The same two limits. The client's screens read them here, and the server reads the constants.</summary>
    public int maxGetHeart = MostHearts, maxFriendNum = MostFriends;

    /// <summary>Hearts that the player can send a day, as the server says. Reserved: no screen reads it.</summary>
    public int maxSendHeart = 30;

    public int FriendCount => friendList.Count;

    /// <summary>Whether some friend can still get today's heart.</summary>
    public bool AwaitsHeart => friendList.Exists(static friend => !friend.isSendPoint);

    /// <summary>Takes the server's list. The newest friend comes first.</summary>
    public void Load(Tov_NetFriendList.ResultInfo answer)
    {
        Reset();
        foreach (Tov_NetFriendList.UserFriendData row in Enumerable.Reverse(answer.UserFriend))
        {
            bool canGetHeart = row.is_reward > 0;
            AddFriend(new Tov_FriendInfo
            {
                userInfo = User(row.friend_key, row.friend_nickname, row.profile_lv, row.profile_num, Wire.ReadTime(row.recent_time)),
                isSendPoint = !canGetHeart,
            });
        }
    }

    /// <summary>Puts a new friend at the top of the list. Only the server's list tells whether a heart can be sent, so until then none can.</summary>
    public void AddNew(Tov_NetFriendAdd.ResultInfo row, DateTime seen) => friendList.Insert(0, new Tov_FriendInfo
    {
        userInfo = User(row.friend_key, row.friend_nickname, row.profile_lv, row.profile_num, seen),
        isSendPoint = true,
    });

    public void AddFriend(Tov_FriendInfo friend) => friendList.Add(friend);

    public void Reset() => friendList.Clear();

    public Tov_FriendInfo? GetFriendInfo(int userKey) => friendList.Find(friend => friend.userInfo.user_key == userKey);

    public void Remove(int userKey)
    {
        if (GetFriendInfo(userKey) is { } friend)
        {
            friendList.Remove(friend);
        }
    }

    /// <summary>Makes a friend's record. It counts levels from 0, and the server's answers count them from 1.</summary>
    private static Tov_User User(int key, string name, int level, int profile, DateTime seen) =>
        new() { user_key = key, nickname = name, lv = level - 1, profile_num = profile, lastConnectTime = seen };
}

/// <summary>One friend.</summary>
public sealed class Tov_FriendInfo
{
    public Tov_User userInfo = new();

    /// <summary>Whether this friend can't get a heart now, since today's was sent or the friend is so new that the server hasn't listed it yet.</summary>
    public bool isSendPoint;

    /// <summary>The friend's heroes and troops; null until the player first looks at the friend.</summary>
    public Tov_InvenHeroData[]? heroData;
    public Tov_UserSoldiers? soldiers;

    public string guildName = "";
}

/// <summary>Another player: a friend, or somebody whom a search has found. The answer to <see cref="Tov_NetSearchUser"/> has such records too.</summary>
public sealed class Tov_User
{
    public int user_key;
    public string nickname;

    /// <summary>The level. A search finds levels that count from 1, and the records of friends count them from 0.</summary>
    public int lv;

    /// <summary>The portrait that <see cref="HeroPortrait.Small"/> shows.</summary>
    public int profile_num;

    /// <summary>The key of the player's guild; below 0 for a player without one.</summary>
    public int guild_key;

    public DateTime lastConnectTime;
}
