namespace Hollin.TovRPG;

// The arena and the limit battle ask the same at different pages. The limit battle is an arena of its own, to which no screen leads. Its requests are the
// subclasses at the end.
// The rules for all requests and the names of their fields stand at Tov_NetRequest.

/// <summary>Asks for the player's standing. The answer has a notice as long as the player hasn't seen how a season ended.</summary>
public class Tov_NetPvpInfo(string page = "user/pvp/info") : Tov_NetRequest<Tov_NetPvpInfo.ResultInfo>(page)
{
    public class ResultInfo
    {
        public int season_no, score;

        /// <summary>The place among all players, from 1.</summary>
        public int rank;

        /// <summary>The strength of the player's squad.</summary>
        public int battle_point;

        /// <summary>The tier, from 1, which is the lowest.</summary>
        public int tier;

        /// <summary>Fights of today, and the tickets for more of them.</summary>
        public int play_cnt, ticket;

        /// <summary>The reward for the day's fights: 0 while there are too few, else one of the constants in <see cref="Tov_PvpManager"/>.</summary>
        public int reward;

        /// <summary>Searches that the player has paid for today.</summary>
        public int re_find_cnt;

        /// <summary>When the next ticket comes, and when the season ends.</summary>
        public string ticket_dt, end_dt;

        public SeasonNotice? season_notice;

        /// <summary>Levels of the twelve upgrades of the formation; the limit battle has none.</summary>
        public int[] upgrade_lv;

        /// <summary>The player's fame, which pays for them.</summary>
        public int pvp_point;
    }

    /// <summary>How a season has ended: the player's reward, the three best players, and the player's own tier, rank and score.</summary>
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

/// <summary>Searches for an opponent. An answer without a target means that nobody fits.</summary>
public class Tov_NetPvpMatchUser(string page = "user/pvp/matching")
    : Tov_NetRequest<Tov_NetPvpMatchUser.userData, Tov_NetPvpMatchUser.ResultInfo>(page)
{
    /// <summary><c>pay_find</c> is 1 to pay for another opponent than the present one.</summary>
    public class userData { public int season_no, pay_find; }

    public class ResultInfo { public UserEnemyData? target_info; public int re_find_cnt, now_money; }

    public class UserEnemyData
    {
        public int user_key, rank;
        public string guild;
        public int score, battle_point;

        /// <summary>How strong the opponent's squad is compared with the player's: 1 weaker, 2 equal, 3 stronger.</summary>
        public int star;

        public int tier;

        /// <summary>The best tier that the opponent has reached so far, with which the upgrades go.</summary>
        public int best_tier;

        public string name;
        public UserGeneralData[] general_list;
        public UserEquipData[] equip_list;

        /// <summary>The buff of the opponent's guild; 0 for none.</summary>
        public int guild_buff_tid;

        /// <summary>The levels of the opponent's lanterns.</summary>
        public int fire_point, light_point, water_point, dark_point;
    }
}

/// <summary>
/// Starts a fight, which costs a ticket. Without one it costs gems if <c>cash</c> is 1. The answer has the tickets (<c>battle_count</c>) and the gems that are
/// left, and the time at which the fight has begun.
/// </summary>
public class Tov_NetPvpGameStart(string page = "user/pvp/start") : Tov_NetRequest<Tov_NetPvpGameStart.userData, Tov_NetPvpGameStart.ResultInfo>(page)
{
    public class userData { public int cash; }
    public class ResultInfo { public int battle_count, cash_count, time; }
}

/// <summary>
/// Reports the end of a fight against the player <c>target</c>. The code is the <see cref="VictoryProof"/> of a won battle and 0 for a lost one; stars
/// above 0 are a victory.
/// </summary>
public class Tov_NetPvpGameEnd(string page = "user/pvp/end")
    : Tov_NetRequest<Tov_NetPvpGameEnd.userData, Tov_NetPvpGameEnd.ResultInfo>(page, OnFailure.Log | OnFailure.Report)
{
    public class userData { public int code, star, target; public Mission[] mission; }

    public class ResultInfo
    {
        /// <summary>The player's new score, which <see cref="score"/> has too.</summary>
        public int total;

        /// <summary>The player's level, from 1, and the experience in <see cref="char_exp"/>.</summary>
        public int char_lv;

        /// <summary>The player's new score, and by how much the fight has changed it.</summary>
        public int score, point;

        public int tier;

        /// <summary>Guild coins that the fight has earned.</summary>
        public int reward_guild_pt;

        /// <summary>The player's gold, and how much of it the fight has earned.</summary>
        public int now_money, add_money;

        public int char_exp;

        /// <summary>The new counts of the missions that the request has named.</summary>
        public Mission[] mission;

        /// <summary>When the next ticket comes.</summary>
        public string ticket_dt;

        /// <summary>The tickets that are left.</summary>
        public int pvp_ticket;

        /// <summary>The fame that the fight has earned.</summary>
        public int add_pvp_point;
    }
}

/// <summary>Asks for the best players of a tier.</summary>
public class Tov_NetPvpRankingList(string page = "user/pvp/ranking")
    : Tov_NetRequest<Tov_NetPvpRankingList.userData, Tov_NetPvpRankingList.ResultInfo>(page)
{
    public class userData { public int tier; }
    public class ResultInfo { public UserBattleRankingData[] rank_list; }

    public class UserBattleRankingData
    {
        public int user_key;
        public string nickname;

        /// <summary>The server doesn't fill it.</summary>
        public int play_cnt;

        public int score, rank;

        /// <summary>How strong this squad is compared with the asking player's, as in <see cref="Tov_NetPvpMatchUser.UserEnemyData"/>.</summary>
        public int star;

        public int tier_tid;
        public string guild;
    }
}

/// <summary>Asks for the players around the asking one.</summary>
public class Tov_NetPvpMyRankingList(string page = "user/pvp/my_ranking") : Tov_NetRequest<Tov_NetPvpMyRankingList.ResultInfo>(page)
{
    public class ResultInfo { public Tov_NetPvpRankingList.UserBattleRankingData[] rank_list; }
}

/// <summary>Asks for a player and the squad that defends them.</summary>
public class Tov_NetPvpInfoSearch(string page = "user/pvp/ranking/search")
    : Tov_NetRequest<Tov_NetPvpInfoSearch.userData, Tov_NetPvpInfoSearch.ResultInfo>(page)
{
    public class userData { public int target; }
    public class ResultInfo { public PvPUserInfoData? target_info; }

    public class PvPUserInfoData
    {
        public string guild;

        /// <summary>The stars are those of <see cref="Tov_NetPvpMatchUser.UserEnemyData"/>.</summary>
        public int score, tier, star;

        public string name;
        public UserGeneralData[] general_list;
        public int user_key, rank;
        public UserEquipData[] equip_list;
    }
}

/// <summary>
/// Asks for past fights. The <c>result</c> is the number of the attacker's stars. <c>atk_point</c> and <c>def_point</c> say by how much the fight has changed
/// the scores of attacker and defender.
/// </summary>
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

/// <summary>Asks for the best players of a season that is over.</summary>
public class Tov_NetPvpSeasonRanking(string page = "user/pvp/eleven")
    : Tov_NetRequest<Tov_NetPvpSeasonRanking.userData, Tov_NetPvpSeasonRanking.ResultInfo>(page)
{
    public class userData { public int season_idx; }

    /// <summary>The season's first day, its last day and, in spite of the name <c>eleven</c>, its best five players.</summary>
    public class ResultInfo { public int season_idx; public string start_dt, end_dt; public RankerData[] eleven; }

    public class RankerData { public int user_key; public string nickname; public int score, rank; }
}

/// <summary>Says that the player has seen how the season ended.</summary>
public class Tov_NetPvpSeasonReward(string page = "user/pvp/season_confirm") : Tov_NetRequest<NoData>(page);

/// <summary>Takes the reward for the day's fights.</summary>
public class Tov_NetPvpTicketReward(string page = "user/pvp/daily/reward") : Tov_NetRequest<NoData>(page);

/// <summary>Raises an upgrade of the formation to a level, one above the present one. The answer has the price in fame.</summary>
public class Tov_NetPvpFormationUP() : Tov_NetRequest<Tov_NetPvpFormationUP.userData, Tov_NetPvpFormationUP.ResultInfo>("user/battle/formation/up")
{
    public class userData { public int pvp_formation_key, pvp_formation_lv; }
    public class ResultInfo { public int use_point, pvp_formation_key, pvp_formation_lv; }
}

/// <summary>Puts an upgrade of the formation back to level 0 for gems. The answer has the gems and the fame that the player has then.</summary>
public class Tov_NetPvpFormationReset()
    : Tov_NetRequest<Tov_NetPvpFormationReset.userData, Tov_NetPvpFormationReset.ResultInfo>("user/battle/formation/reset")
{
    public class userData { public int pvp_formation_key, pvp_formation_lv; }
    public class ResultInfo { public int cash_count, pvp_point, pvp_formation_key, pvp_formation_lv; }
}

// The requests of the limit battle. Reserved: no screen leads there.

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

/// <summary>Saves the squads of the limit battle. Its base is among the requests of the account, with that for all other squads.</summary>
public class Tov_NetPvp2SlotSetting() : Tov_NetPvpSlotSetting("user/limit/pvp/slot/setup");
