namespace Hollin.TovRPG;

/// <summary>Asks for the player's standing. The answer has a notice as long as the player hasn't seen how a season ended.</summary>
public class Tov_NetPvpInfo(string page = "user/pvp/info") : Tov_NetRequest<Tov_NetPvpInfo.ResultInfo>(page)
{
    /// <summary>
    /// <c>play_cnt</c> counts the day's fights, <c>reward</c> is the state of the day's reward, and <c>re_find_cnt</c> counts the searches that were
    /// paid for.
    /// </summary>
    public class ResultInfo
    {
        public int season_no, score, rank, battle_point, tier, play_cnt, ticket, reward, re_find_cnt;
        public string ticket_dt, end_dt;
        public SeasonNotice? season_notice;

        /// <summary>Levels of the twelve upgrades of the formation; the limit battle has none.</summary>
        public int[] upgrade_lv;

        /// <summary>The points that pay for them.</summary>
        public int pvp_point;
    }

    public class SeasonNotice
    {
        public int season_no, reward_type, reward_cnt;
        public string rank1_name;
        public int rank1_tier, rank1_score;
        public string rank2_name;
        public int rank2_tier, rank2_score;
        public string rank3_name;
        public int rank3_tier, rank3_score, tier, rank, score;
    }
}

/// <summary>Searches an opponent. An answer without a target means that nobody fits.</summary>
public class Tov_NetPvpMatchUser(string page = "user/pvp/matching")
    : Tov_NetRequest<Tov_NetPvpMatchUser.userData, Tov_NetPvpMatchUser.ResultInfo>(page)
{
    public class userData { public int season_no, pay_find; }
    public class ResultInfo { public UserEnemyData? target_info; public int re_find_cnt, now_money; }

    public class UserEnemyData
    {
        public int user_key, rank;
        public string guild;
        public int score, battle_point, star, tier;
        public string name;
        public UserGeneralData[] general_list;
        public UserEquipData[] equip_list;
        public int guild_buff_tid, fire_point, light_point, water_point, dark_point;
    }
}

/// <summary>Starts a fight, and pays with a ticket, or with gems when cash is 1.</summary>
public class Tov_NetPvpGameStart(string page = "user/pvp/start") : Tov_NetRequest<Tov_NetPvpGameStart.userData, Tov_NetPvpGameStart.ResultInfo>(page)
{
    public class userData { public int cash; }
    public class ResultInfo { public int battle_count, cash_count, time; }
}

/// <summary>Reports the end of a fight. The code is the check value of a won battle and 0 for a lost one.</summary>
public class Tov_NetPvpGameEnd(string page = "user/pvp/end")
    : Tov_NetRequest<Tov_NetPvpGameEnd.userData, Tov_NetPvpGameEnd.ResultInfo>(page, OnFailure.Log | OnFailure.Report)
{
    public class userData { public int code, star, target; public Mission[] mission; }

    public class ResultInfo
    {
        public int total, char_lv, score, point, tier, reward_guild_pt, now_money, add_money, char_exp;
        public Mission[] mission;
        public string ticket_dt;
        public int pvp_ticket;

        /// <summary>The points for upgrades that the fight has earned.</summary>
        public int add_pvp_point;
    }
}

/// <summary>Asks for the ranking of one tier.</summary>
public class Tov_NetPvpRankingList(string page = "user/pvp/ranking")
    : Tov_NetRequest<Tov_NetPvpRankingList.userData, Tov_NetPvpRankingList.ResultInfo>(page)
{
    public class userData { public int tier; }
    public class ResultInfo { public UserBattleRankingData[] rank_list; }

    public class UserBattleRankingData
    {
        public int user_key;
        public string nickname;
        public int play_cnt, score, rank, star, tier_tid;
        public string guild;
    }
}

/// <summary>Asks for the player's neighbours in the ranking, ten to each side.</summary>
public class Tov_NetPvpMyRankingList(string page = "user/pvp/my_ranking") : Tov_NetRequest<Tov_NetPvpMyRankingList.ResultInfo>(page)
{
    public class ResultInfo { public Tov_NetPvpRankingList.UserBattleRankingData[] rank_list; }
}

/// <summary>Asks for the squad of another player in the ranking.</summary>
public class Tov_NetPvpInfoSearch(string page = "user/pvp/ranking/search")
    : Tov_NetRequest<Tov_NetPvpInfoSearch.userData, Tov_NetPvpInfoSearch.ResultInfo>(page)
{
    public class userData { public int target; }
    public class ResultInfo { public PvPUserInfoData? target_info; }

    public class PvPUserInfoData
    {
        public string guild;
        public int score, tier, star;
        public string name;
        public UserGeneralData[] general_list;
        public int user_key, rank;
        public UserEquipData[] equip_list;
    }
}

/// <summary>Asks for past fights. The result of each is the attacker's stars.</summary>
public class Tov_NetPvpRecordList(string page = "user/pvp/point") : Tov_NetRequest<Tov_NetPvpRecordList.ResultInfo>(page)
{
    public class ResultInfo { public UserBattleRecordData[] battle_log; }

    public class UserBattleRecordData
    {
        public int atk_user_key, def_user_key;
        public string atk_nick_name, def_nick_name;
        public int atk_tier, def_tier, atk_point, def_point, result;
        public string reg_date;
    }
}

/// <summary>Asks for the best eleven players of a past season.</summary>
public class Tov_NetPvpSeasonRanking(string page = "user/pvp/eleven")
    : Tov_NetRequest<Tov_NetPvpSeasonRanking.userData, Tov_NetPvpSeasonRanking.ResultInfo>(page)
{
    public class userData { public int season_idx; }
    public class ResultInfo { public int season_idx; public string start_dt, end_dt; public RankerData[] eleven; }
    public class RankerData { public int user_key; public string nickname; public int score, rank; }
}

/// <summary>Says that the player has seen how the season ended, and takes the reward.</summary>
public class Tov_NetPvpSeasonReward(string page = "user/pvp/season_confirm") : Tov_NetRequest<NoData>(page);

/// <summary>Takes the day's reward for five fights.</summary>
public class Tov_NetPvpTicketReward(string page = "user/pvp/daily/reward") : Tov_NetRequest<NoData>(page);

/// <summary>Raises one of the upgrades by a level. The answer says how many points that took.</summary>
public class Tov_NetPvpFormationUP() : Tov_NetRequest<Tov_NetPvpFormationUP.userData, Tov_NetPvpFormationUP.ResultInfo>("user/battle/formation/up")
{
    public class userData { public int pvp_formation_key, pvp_formation_lv; }
    public class ResultInfo { public int use_point, pvp_formation_key, pvp_formation_lv; }
}

/// <summary>Puts all upgrades back to the first level for gems, and refunds their points.</summary>
public class Tov_NetPvpFormationReset()
    : Tov_NetRequest<Tov_NetPvpFormationReset.userData, Tov_NetPvpFormationReset.ResultInfo>("user/battle/formation/reset")
{
    public class userData { public int pvp_formation_key, pvp_formation_lv; }
    public class ResultInfo { public int cash_count, pvp_point, pvp_formation_key, pvp_formation_lv; }
}

public class Tov_NetPvp2Info() : Tov_NetPvpInfo("user/limit/battle");

public class Tov_NetPvp2MatchUser() : Tov_NetPvpMatchUser("user/limit/battle/matching");

public class Tov_NetPvp2GameStart() : Tov_NetPvpGameStart("user/limit/battle/start");

public class Tov_NetPvp2GameEnd() : Tov_NetPvpGameEnd("user/limit/battle/end");

public class Tov_NetPvp2RankingList() : Tov_NetPvpRankingList("user/limit/battle/ranking/list");

public class Tov_NetPvp2MyRankingList() : Tov_NetPvpMyRankingList("user/limit/battle/my/ranking/list");

public class Tov_NetPvp2InfoSearch() : Tov_NetPvpInfoSearch("user/limit/battle/search");

public class Tov_NetPvp2RecordList() : Tov_NetPvpRecordList("user/limit/battle/record/list");

public class Tov_NetPvp2SeasonRanking() : Tov_NetPvpSeasonRanking("user/limit/battle/season/history/eleven");

public class Tov_NetPvp2SeasonReward() : Tov_NetPvpSeasonReward("user/limit/battle/season/reward/history");

public class Tov_NetPvp2TicketReward() : Tov_NetPvpTicketReward("user/limit/battle/ticket/reward");

public class Tov_NetPvp2SlotSetting() : Tov_NetPvpSlotSetting("user/limit/pvp/slot/setup");
