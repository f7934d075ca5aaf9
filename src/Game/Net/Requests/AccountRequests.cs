namespace Hollin.TovRPG;

/// <summary>The first request of a run. Its answer says where the game server and the content server are.</summary>
public class Tov_NetVersionCheck() : Tov_NetRequest<Tov_NetVersionCheck.userData, Tov_NetVersionCheck.ResultInfo>("version", OnFailure.Nothing)
{
    public class userData { public int server_type, client_version; }
    public class ResultInfo { public string cdn_url, server_url; public int server_status, version_result, server_version, cdn_version; }

    /// <summary>The one body that travels without an envelope.</summary>
    protected override object Envelope(int userKey) => data;
}

/// <summary>Asks for the account of a publisher member. An answer with account key 0 is a new player.</summary>
/// <param name="setinfo">Whether the player state takes over the account that is found.</param>
public class Tov_NetUserCheck(bool setinfo) : Tov_NetRequest<Tov_NetUserCheck.userData, Tov_NetUserCheck.ResultInfo>("user/check", OnFailure.Nothing)
{
    public class userData { public string zp_key; public int sns_type, os, nation; }

    public class ResultInfo
    {
        public int user_key;
        public string zp_key, nickname, email;
        public int sns_type;
        public string sns_key;
        public int device_type, user_status;
        public string recent_time, unique_key;
        public long server_status;
    }

    public override void Request(int userKey) => base.Request(0);

    protected override bool TakeAnswer()
    {
        if (setinfo && resultInfo.user_key > 0)
        {
            Tov_UserInfo.Instance.SetAccount(resultInfo.user_key, resultInfo.nickname, (Tov_SNS)resultInfo.sns_type, resultInfo.unique_key);
        }

        return true;
    }
}

/// <summary>Makes the account, once the player has a name.</summary>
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

    public override void Request(int userKey) => base.Request(0);

    protected override bool TakeAnswer()
    {
        Tov_UserInfo.Instance.SetAccount(resultInfo.user_key, resultInfo.nickname, (Tov_SNS)resultInfo.sns_type, resultInfo.unique_key);
        return true;
    }
}

/// <summary>Asks whether this login is still the newest of its account.</summary>
public class Tov_NetSectionCheck() : Tov_NetRequest<Tov_NetSectionCheck.userData, Tov_NetSectionCheck.ResultInfo>("user/auth", OnFailure.Report)
{
    public class userData { public string auth_key; }
    public class ResultInfo { public bool auth_result; public int type; }
}

/// <summary>Asks where the chat server is.</summary>
public class Tov_NetGetChatServer() : Tov_NetRequest<NoData, Tov_NetGetChatServer.ResultInfo>("chat_server_info")
{
    public class ResultInfo { public int port; public string ip; }
}

/// <summary>Asks for the news that the lobby shows.</summary>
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

/// <summary>Links the account to another login provider.</summary>
public class Tov_NetAccountConnection() : Tov_NetRequest<Tov_NetAccountConnection.userData, NoData>("user/account/interlock")
{
    public class userData { public int sns_type; public string sns_key, zp_key; }
}

/// <summary>Deletes the account.</summary>
public class Tov_NetUserUnscribe() : Tov_NetRequest<Tov_NetUserUnscribe.userData, NoData>("user/withdraw", OnFailure.Nothing)
{
    public class userData { public string zp_key, nickname; }
}

/// <summary>Redeems a coupon. What it brings arrives in the mailbox.</summary>
public class Tov_NetEventCoupon() : Tov_NetRequest<Tov_NetEventCoupon.userData, NoData>("user/register/coupon")
{
    public class userData { public string coupon_name; }
}

/// <summary>Chooses the hero whose portrait is the player's.</summary>
public class Tov_NetProfileSetting()
    : Tov_NetRequest<Tov_NetProfileSetting.userData, Tov_NetProfileSetting.ResultInfo>("user/profile/setup", OnFailure.Nothing)
{
    public class userData { public int profile_num; }
    public class ResultInfo { public int profile_num; }
}

/// <summary>Asks for the player's trophies.</summary>
public class Tov_NetUserTrophy() : Tov_NetRequest<NoData, Tov_NetUserTrophy.ResultInfo>("user/trophy")
{
    public class ResultInfo { public UserTrophyData[] UserTrophyList; }
}

/// <summary>Remembers which guides the player has finished, as <see cref="TutorialType"/>.</summary>
public class Tov_NetTutorialSetting() : Tov_NetRequest<Tov_NetTutorialSetting.userData, Tov_NetTutorialSetting.ResultInfo>("user/tutorial/setup")
{
    public class userData { public int tutorial; }
    public class ResultInfo { public int tutorial; }
}

/// <summary>Asks for the gifts at the end of the tutorial.</summary>
public class Tov_NetTutorialReward() : Tov_NetRequest<NoData, NoData>("user/tutorial/reward");

/// <summary>Saves one squad: hero inventory keys by slot. The answer adds its battle power.</summary>
public class Tov_NetSlotSetup() : Tov_NetRequest<Tov_NetSlotSetup.userData, Tov_NetSlotSetup.ResultInfo>("user/slot/setup")
{
    public class userData { public int slot_1, slot_2, slot_3, slot_4, slot_5, group_no; }
    public class ResultInfo { public int group_no, slot_1, slot_2, slot_3, slot_4, slot_5, battle_point; }
}

/// <summary>Never sent under this page; the limit battle's squads are saved by the class below it.</summary>
public class Tov_NetPvpSlotSetting(string page = "user/slot/setup") : Tov_NetRequest<Tov_NetPvpSlotSetting.userData, NoData>(page)
{
    public class userData { public SlotGroupData[] group_list; }
}
