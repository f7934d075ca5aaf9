namespace Hollin.TovRPG;

/// <summary>The player's friends, by their user keys.</summary>
public sealed class Tov_FriendManager
{
    /// <summary>The server's result code for somebody who is a friend already.</summary>
    public const int AlreadyFriend = -30;

    public List<Tov_FriendInfo> friendList = [];

    /// <summary>Hearts that the player can hold.</summary>
    public int maxGetHeart = 600;

    /// <summary>Hearts that the player can send a day.</summary>
    public int maxSendHeart = 30;

    public int maxFriendNum = 30;

    public int FriendCount => friendList.Count;

    /// <summary>Some friend hasn't had today's heart.</summary>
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

    /// <summary>A friend who was just added stands first, and can get a heart from tomorrow on.</summary>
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

    /// <summary>The player has sent this friend today's heart.</summary>
    public bool isSendPoint;

    /// <summary>Heroes and troops come when somebody looks at the friend.</summary>
    public Tov_InvenHeroData[]? heroData;

    public Tov_UserSoldiers? soldiers;
    public string guildName = "";
}

/// <summary>Another player: a friend, or somebody whom a search has found. The answer to <see cref="Tov_NetSearchUser"/> has such records too.</summary>
public sealed class Tov_User
{
    public int user_key;
    public string nickname;

    /// <summary>From 0 in the friends' list, and from 1 in an answer.</summary>
    public int lv;

    /// <summary>The portrait: a hero's id, or one of the first numbers.</summary>
    public int profile_num;

    /// <summary>The key of the player's guild; below 0 for a player without one.</summary>
    public int guild_key;

    public DateTime lastConnectTime;
}
