namespace Hollin.TovRPG;

// The rules for all requests and the names of their fields stand at Tov_NetRequest.

/// <summary>Asks for the letters, of which the answer has at most <see cref="Tov_PostMail.MostListed"/>.</summary>
public class Tov_NetMailboxList() : Tov_NetRequest<Tov_NetMailboxList.ResultInfo>("user/mailbox/list")
{
    public class ResultInfo { public UserMailBoxData[] UserMailBox; }

    public class UserMailBoxData
    {
        /// <summary>The letter's key.</summary>
        public int idx;

        public int user_key;

        /// <summary>The key of the player who has sent the letter. The server leaves it out, and so the name and the portrait too.</summary>
        public int sender_key;
        public string sender_nickname;
        public int profile_num;

        public string title, message;

        /// <summary>The tab of the mailbox in which it lies: 0 notices, 1 goods, 2 friends, 3 others.</summary>
        public int mail_type;

        /// <summary>Nothing fills or reads it.</summary>
        public int item_type;

        /// <summary>How many of the five gifts below there are.</summary>
        public int total_item_count;

        public int item_key_01, item_count_01, item_key_02, item_count_02, item_key_03,
            item_count_03, item_key_04, item_count_04, item_key_05, item_count_05;
        public string end_time, received_time;

        /// <summary>Whether the gifts were taken.</summary>
        public int mail_reward;

        /// <summary>Whether the gift is opened on its own, by <see cref="Tov_NetMailReceiveGotcha"/>.</summary>
        public int mail_unity;
    }
}

/// <summary>
/// Takes a letter whose first gift is an ordinary item. The answer has the player's new total of each item, and of experience only the gain. If its
/// <c>total_item_count</c> is 0, the letter has stayed: it holds tickets, and the player has as many as there can be.
/// </summary>
public class Tov_NetMailReceive() : Tov_NetRequest<Tov_NetMailReceive.userData, Tov_NetMailReceive.ResultInfo>("user/mailbox/acquire")
{
    /// <summary><c>item_key</c> is the letter's first gift. The server doesn't read it, since it knows the letter.</summary>
    public class userData { public int mail_type, item_key, idx; }

    public class ResultInfo { public ItemData? item; }

    public class ItemData
    {
        public int total_item_count, item_key_01, item_count_01, item_key_02, item_count_02, item_key_03, item_count_03, item_key_04,
            item_count_04, item_key_05, item_count_05;

        /// <summary>The five items with their counts. Item 0 is none.</summary>
        public (int Item, int Count)[] All() =>
        [
            (item_key_01, item_count_01), (item_key_02, item_count_02), (item_key_03, item_count_03), (item_key_04, item_count_04),
            (item_key_05, item_count_05),
        ];
    }
}

/// <summary>
/// Takes every letter of a tab, except those whose gifts are opened on their own, and refills of tickets while the player still has half of them.
/// </summary>
public class Tov_NetMailReceiveAll() : Tov_NetRequest<Tov_NetMailReceiveAll.userData, Tov_NetMailReceiveAll.ResultInfo>("user/mailbox/acquire/all")
{
    public class userData { public int mail_type; }
    public class ResultInfo { public Tov_NetMailReceive.ItemData[] item; }
}

/// <summary>Takes a letter whose gift opens into heroes, equipment or items. The answer has what came out, not the player's totals.</summary>
public class Tov_NetMailReceiveGotcha()
    : Tov_NetRequest<Tov_NetMailReceiveGotcha.userData, Tov_NetMailReceiveGotcha.ResultInfo>("user/mailbox/acquire/only")
{
    public class userData { public int mail_type, idx; }

    public class ResultInfo
    {
        public UserGeneralData[] UserGeneral;

        /// <summary>Nothing fills or reads it, nor <see cref="UserTreasure"/>.</summary>
        public UserMaterialData[] UserTreasurePiece;

        public UserItemData[] UserItem;
        public UserTreasureData[] UserTreasure;
        public UserEquipData[] UserEquip;
    }
}

/// <summary>Asks how the player stands with all missions.</summary>
public class Tov_NetMissionList() : Tov_NetRequest<Tov_NetMissionList.ResultInfo>("user/mission/list")
{
    public class ResultInfo
    {
        public UserMissionData[] UserMissionByDaily, UserMissionByWeekly, USerMissionByContinue;
        public string UserMissionEndtimeByDaily, UserMissionEndtimeByWeekly;
    }

    public class UserMissionData
    {
        /// <summary>The mission's id in its list, counted from 1.</summary>
        public int idx;

        /// <summary>The mission's level, counted from 0. Only continuing missions have more than one.</summary>
        public int level;

        public int count;

        /// <summary>Whether the reward was taken. In events, -1 means that the mission isn't done.</summary>
        public int reward;
    }
}

/// <summary>
/// Says that the player has done something for a mission. The server has counted it already, and answers its own count. Fields are as in
/// <see cref="Mission"/>, where <c>count</c> is called <c>cnt</c>.
/// </summary>
public class Tov_NetMissionClear() : Tov_NetRequest<Tov_NetMissionClear.userData, Tov_NetMissionClear.ResultInfo>("user/mission/achievement")
{
    public class userData { public int idx, type, count, lap; }
    public class ResultInfo { public int idx, type, count; }
}

/// <summary>Takes a mission's reward. <c>lv</c> is the level from <see cref="Tov_NetMissionList.UserMissionData"/>.</summary>
public class Tov_NetMissionReward() : Tov_NetRequest<Tov_NetMissionReward.userData, Tov_NetMissionReward.ResultInfo>("user/mission/reward")
{
    public class userData { public int idx, type, lv; }
    public class ResultInfo { public int type, idx; }
}

/// <summary>
/// Says that the player has done something for the guide mission. The server believes the count only for skills cast by hand, which it can't see. It
/// answers how the mission stands.
/// </summary>
public class Tov_NetGuideMissionClear()
    : Tov_NetRequest<Tov_NetGuideMissionClear.userData, Tov_NetGuideMissionClear.ResultInfo>("user/guide/continue/mission/achievement")
{
    public class userData { public int idx, count; }
    public class ResultInfo { public int idx, count; }

    /// <summary>Each report counts, so an equal one right after it isn't dropped as a second press.</summary>
    public override bool MayRepeat => true;
}

/// <summary>Takes the reward of the guide mission. The answer names the next one, or is -1 after the last.</summary>
public class Tov_NetGuideMissionReward()
    : Tov_NetRequest<Tov_NetGuideMissionReward.userData, Tov_NetGuideMissionReward.ResultInfo>("user/guide/continue/mission/reward")
{
    public class userData { public int idx; }
    public class ResultInfo { public int idx; }
}
