namespace Hollin.TovRPG;

/// <summary>The player's friends, by their user keys.</summary>
public sealed class Tov_FriendManager
{
    public List<Tov_FriendInfo> friendList = [];

    /// <summary>The most hearts that the player can have.</summary>
    public int maxGetHeart = 600;

    /// <summary>The most hearts that the player can send in a day.</summary>
    public int maxSendHeart = 30;

    public int maxFriendNum = 30;

    public int FriendCount => friendList.Count;

    /// <summary>Whether some friend hasn't got today's heart yet.</summary>
    public bool AwaitsHeart => friendList.Exists(static friend => !friend.isSendPoint);

    /// <summary>Takes the server's list. The newest friend comes first.</summary>
    public void Load(Tov_NetFriendList.ResultInfo answer)
    {
        Reset();
        foreach (Tov_NetFriendList.UserFriendData row in Enumerable.Reverse(answer.UserFriend))
        {
            AddFriend(new Tov_FriendInfo
            {
                userInfo = User(row.friend_key, row.friend_nickname, row.profile_lv, row.profile_num, Wire.ReadTime(row.recent_time)),
                isSendPoint = row.is_reward < 1,
            });
        }
    }

    /// <summary>Puts a new friend on top of the list. The player can send them a heart from tomorrow on.</summary>
    public void AddNew(Tov_NetFriendAdd.ResultInfo row, DateTime seen) =>
        friendList.Insert(0, new Tov_FriendInfo { userInfo = User(row.friend_key, row.friend_nickname, row.profile_lv, row.profile_num, seen), isSendPoint = true });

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

    private static Tov_User User(int key, string name, int level, int profile, DateTime seen) =>
        new() { user_key = key, nickname = name, lv = level - 1, profile_num = profile, lastConnectTime = seen };
}

public sealed class Tov_FriendInfo
{
    public Tov_User userInfo = new();

    /// <summary>Whether the player has sent this friend today's heart.</summary>
    public bool isSendPoint;

    /// <summary>The friend's heroes, which are loaded together with the troops when the player looks at the friend.</summary>
    public Tov_InvenHeroData[]? heroData;

    public Tov_UserSoldiers? soldiers;
    public string guildName = "";
}

/// <summary>Another player: a friend, or somebody whom a search has found.</summary>
public sealed class Tov_User
{
    public int user_key;
    public string nickname;
    public int lv, profile_num;

    /// <summary>The key of the player's guild; below 0 for a player without one.</summary>
    public int guild_key;

    public DateTime lastConnectTime;
}
