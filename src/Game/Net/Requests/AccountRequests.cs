namespace Hollin.TovRPG;

// Requests about the account, and those that belong to no single mode, such as notices, coupons, guides and squads.
// The rules for all requests and the names of their fields stand at Tov_NetRequest.

/// <summary>The first request of a run. Its answer says where the game server and the content server are.</summary>
public class Tov_NetVersionCheck() : Tov_NetRequest<Tov_NetVersionCheck.userData, Tov_NetVersionCheck.ResultInfo>("version", OnFailure.Nothing)
{
    /// <summary>The server doesn't read <c>server_type</c>.</summary>
    public class userData { public int server_type, client_version; }

    public class ResultInfo
    {
        /// <summary>The addresses of the content server and of the game server.</summary>
        public string cdn_url, server_url;

        /// <summary>Nothing fills or reads it.</summary>
        public int server_status;

        /// <summary>Whether the client must be replaced: 0 no, 1 a newer one is offered, 2 it is too old to play.</summary>
        public int version_result;

        public int server_version;

        /// <summary>A number that changes with the content.</summary>
        public int cdn_version;
    }

    /// <summary>The one body that travels without an envelope.</summary>
    protected override object Envelope(int userKey) => data;
}

/// <summary>Asks for the account of a publisher member. An answer with account key 0 is a new player.</summary>
/// <param name="setinfo">Whether the player state takes over the account that is found.</param>
public class Tov_NetUserCheck(bool setinfo) : Tov_NetRequest<Tov_NetUserCheck.userData, Tov_NetUserCheck.ResultInfo>("user/check", OnFailure.Nothing)
{
    public class userData
    {
        /// <summary>The publisher's id of the member.</summary>
        public string zp_key;

        /// <summary>The login provider, a <see cref="Tov_SNS"/>.</summary>
        public int sns_type;

        /// <summary>The kind of device, which the answer repeats as <c>device_type</c>. The client sends 0.</summary>
        public int os;

        /// <summary>The device's language; see <see cref="Tov_UserInfo.Korean"/>.</summary>
        public int nation;
    }

    public class ResultInfo
    {
        /// <summary>The key that names the account in every later request; 0 when there is none yet.</summary>
        public int user_key;

        public string zp_key, nickname, email;
        public int sns_type;
        public string sns_key;
        public int device_type;

        /// <summary>Why the account is closed to the player, from 1 to 4; 0 for an open one.</summary>
        public int user_status;

        public string recent_time;

        /// <summary>Proves that this login is the newest of its account.</summary>
        public string unique_key;

        /// <summary>Below 0 while the server is being worked on.</summary>
        public long server_status;
    }

    /// <summary>Sends the request without an account's key, since the player has no account yet or hasn't logged in to it.</summary>
    public override void Request(int userKey) => base.Request(userKey: 0);

    protected override bool TakeAnswer()
    {
        if (setinfo && resultInfo.user_key > 0)
        {
            Tov_UserInfo.Instance.SetAccount(resultInfo.user_key, resultInfo.nickname, (Tov_SNS)resultInfo.sns_type, resultInfo.unique_key);
        }

        return true;
    }
}

/// <summary>Makes the account, once the player has a name. The records are like those of <see cref="Tov_NetUserCheck"/>.</summary>
public class Tov_UserConnect() : Tov_NetRequest<Tov_UserConnect.userData, Tov_UserConnect.ResultInfo>("user/connect", OnFailure.Nothing)
{
    public class userData
    {
        public string zp_key, nickname;
        public int sns_type;
        public string sns_key;
        public int device_type;
        public string email;
        public int nation;
    }

    public class ResultInfo
    {
        public int user_key;
        public string zp_key, nickname, email;
        public int sns_type, device_type, user_status;
        public string recent_time, unique_key;
    }

    /// <summary>Sends the request without an account's key, since the player has no account yet or hasn't logged in to it.</summary>
    public override void Request(int userKey) => base.Request(userKey: 0);

    protected override bool TakeAnswer()
    {
        Tov_UserInfo.Instance.SetAccount(resultInfo.user_key, resultInfo.nickname, (Tov_SNS)resultInfo.sns_type, resultInfo.unique_key);
        return true;
    }
}

/// <summary>Asks whether this login is still the newest of its account.</summary>
public class Tov_NetSectionCheck() : Tov_NetRequest<Tov_NetSectionCheck.userData, Tov_NetSectionCheck.ResultInfo>("user/auth", OnFailure.Report)
{
    /// <summary><c>auth_key</c> is the login's <see cref="Tov_NetUserCheck.ResultInfo.unique_key"/>.</summary>
    public class userData { public string auth_key; }

    /// <summary><c>type</c> says why a login is over. The server always answers 0, another login.</summary>
    public class ResultInfo { public bool auth_result; public int type; }
}

/// <summary>Asks where the chat server is.</summary>
public class Tov_NetGetChatServer() : Tov_NetRequest<NoData, Tov_NetGetChatServer.ResultInfo>("chat_server_info")
{
    public class ResultInfo { public int port; public string ip; }
}

/// <summary>Asks for the notices that the lobby shows.</summary>
public class Tov_NetNotice() : Tov_NetRequest<NoData, Tov_NetNotice.ResultInfo>("user/notice")
{
    public class ResultInfo { public NoticeData[] notice; }
}

/// <summary>Tells the server what went wrong here.</summary>
public class Tov_NetErrorLog() : Tov_NetRequest<Tov_NetErrorLog.userData, NoData>("user/error", OnFailure.Nothing)
{
    public class userData { public string description; }

    public static void Send(string description)
    {
        var request = new Tov_NetErrorLog();
        request.data.description = Wire.Mask(description);
        request.Request(Tov_UserInfo.Instance.userKey);
    }
}

/// <summary>
/// Tells the server that its answer to a battle's start never came. It may have begun the battle all the same, which would then count as given up.
/// </summary>
public class Tov_NetBattleMissed() : Tov_NetRequest<NoData, NoData>("user/battle/missed", OnFailure.Nothing)
{
    /// <summary>To be called when a start has failed.</summary>
    /// <param name="code">The start's result code.</param>
    public static void TellAfter(int code)
    {
        if (code == Tov_NetErrorCode.CONNECTION_ERROR)
        {
            Tov_UserInfo.Instance.Ask(new Tov_NetBattleMissed(), busy: false, quiet: true);
        }
    }
}

/// <summary>Links the account to another login provider.</summary>
public class Tov_NetAccountConnection() : Tov_NetRequest<Tov_NetAccountConnection.userData, NoData>("user/account/interlock")
{
    /// <summary>The provider, and the player's ids there and at the publisher.</summary>
    public class userData { public int sns_type; public string sns_key, zp_key; }
}

/// <summary>Deletes the account.</summary>
public class Tov_NetUserUnscribe() : Tov_NetRequest<Tov_NetUserUnscribe.userData, NoData>("user/withdraw", OnFailure.Nothing)
{
    public class userData { public string zp_key, nickname; }
}

/// <summary>Redeems a coupon. Its goods come by mail.</summary>
public class Tov_NetEventCoupon() : Tov_NetRequest<Tov_NetEventCoupon.userData, NoData>("user/register/coupon")
{
    public class userData { public string coupon_name; }
}

/// <summary>Chooses the player's portrait: 1 to 3 for those that everybody may choose, or the id of a hero whom the player has met.</summary>
public class Tov_NetProfileSetting()
    : Tov_NetRequest<Tov_NetProfileSetting.userData, Tov_NetProfileSetting.ResultInfo>("user/profile/setup", OnFailure.Nothing)
{
    public class userData { public int profile_num; }
    public class ResultInfo { public int profile_num; }
}

/// <summary>Asks for the trophies in the player's cabinet.</summary>
public class Tov_NetUserTrophy() : Tov_NetRequest<NoData, Tov_NetUserTrophy.ResultInfo>("user/trophy")
{
    public class ResultInfo { public UserTrophyData[] UserTrophyList; }
}

/// <summary>Stores how far the player is with the guides. The number is the tutorial word of <see cref="TutorialType"/>.</summary>
public class Tov_NetTutorialSetting() : Tov_NetRequest<Tov_NetTutorialSetting.userData, Tov_NetTutorialSetting.ResultInfo>("user/tutorial/setup")
{
    public class userData { public int tutorial; }
    public class ResultInfo { public int tutorial; }
}

/// <summary>Asks for the gifts at the end of the tutorial.</summary>
public class Tov_NetTutorialReward() : Tov_NetRequest<NoData, NoData>("user/tutorial/reward");

/// <summary>
/// Saves one squad: its <see cref="SquadNumber"/>, and the keys of its heroes, with 0 for an empty slot. The answer adds the squad's strength.
/// </summary>
public class Tov_NetSlotSetup() : Tov_NetRequest<Tov_NetSlotSetup.userData, Tov_NetSlotSetup.ResultInfo>("user/slot/setup")
{
    public class userData { public int slot_1, slot_2, slot_3, slot_4, slot_5, group_no; }
    public class ResultInfo { public int group_no, slot_1, slot_2, slot_3, slot_4, slot_5, battle_point; }
}

/// <summary>
/// Saves several squads at once. Only its subclass <see cref="Tov_NetPvp2SlotSetting"/> is sent, which has a page of its own. Under this one the server
/// expects a <see cref="Tov_NetSlotSetup"/>.
/// </summary>
public class Tov_NetPvpSlotSetting(string page = "user/slot/setup") : Tov_NetRequest<Tov_NetPvpSlotSetting.userData, NoData>(page)
{
    public class userData { public SlotGroupData[] group_list; }
}
