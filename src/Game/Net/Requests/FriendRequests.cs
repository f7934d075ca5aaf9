namespace Hollin.TovRPG;

// The rules for all requests and the names of their fields stand at Tov_NetRequest.

/// <summary>Asks for the player's friends.</summary>
public class Tov_NetFriendList() : Tov_NetRequest<Tov_NetFriendList.ResultInfo>("user/friend/list")
{
    public class ResultInfo { public UserFriendData[] UserFriend; }

    public class UserFriendData
    {
        public int friend_key;
        public string friend_nickname;

        /// <summary>Always 1, a friend.</summary>
        public int friend_status;

        /// <summary>Whether the friend can still get a heart today.</summary>
        public int is_reward;

        /// <summary>When the friend was last seen.</summary>
        public string recent_time;

        /// <summary>The portrait, as in <see cref="Tov_NetProfileSetting"/>, and the player's level.</summary>
        public int profile_num, profile_lv;
    }
}

/// <summary>Asks for players who could become friends. Pages count from 0, and <c>total_page</c> is the last one.</summary>
public class Tov_NetFriendRecommend()
    : Tov_NetRequest<Tov_NetFriendRecommend.userData, Tov_NetFriendRecommend.ResultInfo>("user/friend/recommend/list")
{
    public class userData { public int page; }
    public class ResultInfo { public int total_page, page; public Tov_NetFriendSearch.UserSearchData[] UserSearch; }
}

/// <summary>Looks for players by a part of their name.</summary>
public class Tov_NetFriendSearch() : Tov_NetRequest<Tov_NetFriendSearch.userData, Tov_NetFriendSearch.ResultInfo>("user/friend/search/list")
{
    public class userData { public string nickname; }
    public class ResultInfo { public UserSearchData[] UserSearch; }

    public class UserSearchData
    {
        public int user_key;
        public string nickname;

        /// <summary>As in <see cref="Tov_NetFriendList.UserFriendData"/>. Nothing fills or reads <c>profile_general</c>.</summary>
        public int profile_num, profile_general, profile_lv;

        public string recent_time;
    }
}

/// <summary>
/// Makes a friend of a player. Nobody is asked first. The answer doesn't say whether the friend can get a heart today, although it has <c>is_reward</c> for that.
/// </summary>
public class Tov_NetFriendAdd() : Tov_NetRequest<Tov_NetFriendAdd.userData, Tov_NetFriendAdd.ResultInfo>("user/friend/request")
{
    public class userData { public int friend_key; public string friend_nickname; }

    public class ResultInfo
    {
        public int friend_key;
        public string friend_nickname;
        public int friend_status, is_reward, profile_num, profile_general, profile_lv;
    }
}

/// <summary>Ends a friendship.</summary>
public class Tov_NetFriendDelete() : Tov_NetRequest<Tov_NetFriendDelete.userData, Tov_NetFriendDelete.ResultInfo>("user/friend/delete")
{
    public class userData { public int friend_key; }
    public class ResultInfo { public int friend_key; }
}

/// <summary>Asks for a friend's heroes and troops.</summary>
public class Tov_NetFriendDetail() : Tov_NetRequest<Tov_NetFriendDetail.userData, Tov_NetFriendDetail.ResultInfo>("user/friend/detail")
{
    public class userData { public int friend_key; }

    public class ResultInfo
    {
        public UserFriendDetailFormationData[] UserFriendDetailFormation;
        public UserFriendDetailData? UserFriendDetail;
        public UserFriendDetailGeneralData[] UserFriendDetailGeneral;
    }

    /// <summary>A troop: 102 swords, 103 spears, 104 archers. Despite its name, <c>formation_lv</c> is the number of its soldiers.</summary>
    public class UserFriendDetailFormationData { public int formation_key, formation_lv; }

    /// <summary>The levels of the troops; the last three aren't filled. The record is missing for a friend without a guild.</summary>
    public class UserFriendDetailData
    {
        public string guild_name;
        public int soldier_swordman_lv, soldier_spearman_lv, soldier_archer_lv, soldier_flag_lv, soldier_drum_lv, soldier_heal_lv;
    }

    public class UserFriendDetailGeneralData { public int general_key, user_general_lv, user_general_grade, user_general_overpower; }
}

/// <summary>Sends a heart to a friend. The answer has the player's own hearts, and how many can be sent a day. Nothing fills <c>is_reward</c>.</summary>
public class Tov_NetFriendSendHeart() : Tov_NetRequest<Tov_NetFriendSendHeart.userData, Tov_NetFriendSendHeart.ResultInfo>("user/friend/heart")
{
    public class userData { public int friend_key; }
    public class ResultInfo { public int friendship_point, friendship_max_count, is_reward; }
}

/// <summary>
/// Sends a heart to every friend who can still get one today. The answer lists those who got it, with <c>friend_result</c> 1. Nothing fills <c>is_reward</c>.
/// </summary>
public class Tov_NetFriendSendHeartAll() : Tov_NetRequest<Tov_NetFriendSendHeartAll.ResultInfo>("user/friend/heart/all")
{
    public class ResultInfo { public int friendship_point, friendship_max_count; public FriendHeartData[] UserFriendHeart; }
    public class FriendHeartData { public int friend_key, is_reward, friend_result; }
}

/// <summary>Looks for players by a part of their name. A guild's leader sees by it the portraits of those who want to join.</summary>
public class Tov_NetSearchUser() : Tov_NetRequest<Tov_NetSearchUser.userData, Tov_NetSearchUser.ResultInfo>("user/search", OnFailure.Nothing)
{
    public class userData { public string nickname; }
    public class ResultInfo { public Tov_User[] UserSearch; }
}
