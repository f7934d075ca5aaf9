namespace Hollin.TovRPG;

/// <summary>Asks for the letters.</summary>
public class Tov_NetMailboxList() : Tov_NetRequest<Tov_NetMailboxList.ResultInfo>("user/mailbox/list")
{
    public class ResultInfo { public UserMailBoxData[] UserMailBox; }

    public class UserMailBoxData
    {
        public int idx, user_key, sender_key;
        public string sender_nickname;
        public int profile_num;
        public string title, message;
        public int mail_type, item_type, total_item_count, item_key_01, item_count_01, item_key_02, item_count_02, item_key_03,
            item_count_03, item_key_04, item_count_04, item_key_05, item_count_05;
        public string end_time, received_time;
        public int mail_reward, mail_unity;
    }
}

/// <summary>Takes a letter whose first gift is an ordinary item.</summary>
public class Tov_NetMailReceive() : Tov_NetRequest<Tov_NetMailReceive.userData, Tov_NetMailReceive.ResultInfo>("user/mailbox/acquire")
{
    public class userData { public int mail_type, item_key, idx; }
    public class ResultInfo { public ItemData? item; }

    /// <summary>The player's new total of each item. A total of 0 means that the gift has stayed in its letter.</summary>
    public class ItemData
    {
        public int total_item_count, item_key_01, item_count_01, item_key_02, item_count_02, item_key_03, item_count_03, item_key_04,
            item_count_04, item_key_05, item_count_05;
    }
}

/// <summary>Takes every letter of one of the mailbox's tabs.</summary>
public class Tov_NetMailReceiveAll() : Tov_NetRequest<Tov_NetMailReceiveAll.userData, Tov_NetMailReceiveAll.ResultInfo>("user/mailbox/acquire/all")
{
    public class userData { public int mail_type; }
    public class ResultInfo { public Tov_NetMailReceive.ItemData[] item; }
}

/// <summary>Takes a letter whose gift opens into heroes, equipment or items.</summary>
public class Tov_NetMailReceiveGotcha()
    : Tov_NetRequest<Tov_NetMailReceiveGotcha.userData, Tov_NetMailReceiveGotcha.ResultInfo>("user/mailbox/acquire/only")
{
    public class userData { public int mail_type, idx; }

    public class ResultInfo
    {
        public UserGeneralData[] UserGeneral;
        public UserMaterialData[] UserTreasurePiece;
        public UserItemData[] UserItem;
        public UserTreasureData[] UserTreasure;
        public UserEquipData[] UserEquip;
    }
}

/// <summary>Asks for all missions with what was counted.</summary>
public class Tov_NetMissionList() : Tov_NetRequest<Tov_NetMissionList.ResultInfo>("user/mission/list")
{
    public class ResultInfo
    {
        public UserMissionData[] UserMissionByDaily, UserMissionByWeekly, USerMissionByContinue;
        public string UserMissionEndtimeByDaily, UserMissionEndtimeByWeekly;
    }

    public class UserMissionData { public int idx, level, count, reward; }
}

/// <summary>Adds progress to a mission. Lists: 1 daily, 2 weekly, 3 continuing.</summary>
public class Tov_NetMissionClear() : Tov_NetRequest<Tov_NetMissionClear.userData, Tov_NetMissionClear.ResultInfo>("user/mission/achievement")
{
    public class userData { public int idx, type, count, lap; }
    public class ResultInfo { public int idx, type, count; }
}

/// <summary>Takes the reward of a mission.</summary>
public class Tov_NetMissionReward() : Tov_NetRequest<Tov_NetMissionReward.userData, Tov_NetMissionReward.ResultInfo>("user/mission/reward")
{
    public class userData { public int idx, type, lv; }
    public class ResultInfo { public int type, idx; }
}

/// <summary>Asks how far the guide's mission is. The count is believed only where the server can't count itself.</summary>
public class Tov_NetGuideMissionClear()
    : Tov_NetRequest<Tov_NetGuideMissionClear.userData, Tov_NetGuideMissionClear.ResultInfo>("user/guide/continue/mission/achievement")
{
    public class userData { public int idx, count; }
    public class ResultInfo { public int idx, count; }

    public override bool MayRepeat => true;
}

/// <summary>Answers the guide mission that comes next.</summary>
public class Tov_NetGuideMissionReward()
    : Tov_NetRequest<Tov_NetGuideMissionReward.userData, Tov_NetGuideMissionReward.ResultInfo>("user/guide/continue/mission/reward")
{
    public class userData { public int idx; }
    public class ResultInfo { public int idx; }
}
