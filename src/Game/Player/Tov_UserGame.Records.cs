namespace Hollin.TovRPG;

// The answer: the player, with a record for each feature.
public sealed partial class Tov_UserGame
{
    public class userData
    {
        /// <summary>The player's name. The server doesn't read it, since every request names the account.</summary>
        public string nickname;
    }

    /// <remarks>The server leaves out the mail, <see cref="UserEquipItem"/>, both records of single slots and <see cref="UserBattle"/>.</remarks>
    public class ResultInfo
    {
        public UserData? User;
        public UserMailBoxData[] UserMailBox;
        public UserGeneralData[] UserGeneral;
        public UserItemData[] UserItem;
        public UserEquipItemData[] UserEquipItem;
        public UserCharacterData? UserCharacter;
        public Tov_NetMissionList.UserMissionData[] UserMissionWeekly, UserMissionDaily;
        public UserSlotData? UserSlot;

        /// <summary>The squads of all modes.</summary>
        public UserGeneralSlotData[] UserGeneralSlot;

        public UserEquipData[] UserEquip;
        public UserLimitBattleSlotData? UserLimitBattleSlot;
        public UserBattleData? UserBattle;

        /// <summary>Missing without a guild.</summary>
        public UserGuildData? guild;

        /// <summary>The guide mission on which the player is now.</summary>
        public Tov_NetMissionList.UserMissionData? UserMissionGuideContinue;

        /// <summary>The ranks in the two arenas, which the server leaves at 0 here: the arena's own answers have them.</summary>
        public int UserBattleRank, UserLimitBattleRank;

        /// <summary>The last stage cleared.</summary>
        public int LastStageTid;

        /// <summary>The highest floor cleared in the tower that is open to all elements.</summary>
        public int LastNomalTopFloor;
    }

    /// <remarks>The server leaves the levels of soldiers at 0, and everything from <see cref="chapter_no"/> to <see cref="top_play_cnt"/>.</remarks>
    public class UserData
    {
        public string nickname;

        /// <summary>Gems, gold and campaign tickets, and the number up to which tickets come back by themselves.</summary>
        public int cash_count, money_count, ticket_count, ticket_max_count;

        /// <summary>When the last ticket came back, and the server's time now.</summary>
        public string ticket_last_time, ticket_current_time;

        /// <summary>The guides and stories that the player has seen, packed into bits.</summary>
        public int tutorial;

        /// <summary>Hearts, the hearts that can be sent in a day, mileage, and the fame, which pays for the arena's upgrades.</summary>
        public int friendship_point, friendship_max_count, mileage, pvp_point;

        public int soldier_swordman_lv, soldier_spearman_lv, soldier_archer_lv, soldier_flag_lv, soldier_drum_lv, soldier_heal_lv;

        /// <summary>The room for heroes and for equipment.</summary>
        public int max_general_inven, max_treasure_inven;

        /// <summary>The server's time now. Nothing reads it.</summary>
        public string recent_time;

        public int chapter_no, stage_no, chapter_mode, foundation_point, top_floor, top_rice, top_stone, top_revival, top_play_cnt;

        /// <summary>The last day of the stars event for newcomers, which runs to the end of that day.</summary>
        public string scenario_star_event_time;

        /// <summary>The stars that the player has won for that event; the guild, or 0; and the player's guild coins.</summary>
        public int scenario_star_event_cnt, guild_key, guild_money;
    }

    public class UserCharacterData
    {
        /// <summary>The player's level, counted from 1.</summary>
        public int lv;

        /// <summary>All experience since the first level.</summary>
        public long lv_exp;

        /// <summary>The picture that the player has chosen.</summary>
        public int profile_num;

        /// <summary>How often heroes and equipment of each rarity were combined since the last sure success.</summary>
        public int general_compose_d_mileage, general_compose_c_mileage, general_compose_b_mileage, general_compose_a_mileage;
        public int equip_compose_d_mileage, equip_compose_c_mileage, equip_compose_b_mileage, equip_compose_a_mileage;

        /// <summary>The server leaves it at 0.</summary>
        public int blacksmith_exp;

        /// <summary>The guild's buff, from 1; 0 is none.</summary>
        public int guild_buff_tid;

        public string guild_buff_end_dt;

        /// <summary>The levels of the airship's lanterns. The client has the elements in another order.</summary>
        public int fire_point, water_point, light_point, dark_point;

        /// <summary>How often the lanterns were reset.</summary>
        public int element_init_cnt;
    }

    public class UserEquipItemData
    {
        public int user_key, item_key, idx, rare, lv, reinforce, option_key, special_stt, count;
        public string reg_dt;
        public int lock_stt;
    }

    public class UserMailBoxData
    {
        public int idx, user_key, sender_key;
        public string sender_nickname;
        public int profile_num;
        public string message;
        public int mail_type, item_key, item_count;
        public string end_time, received_time;
    }

    public class UserSlotData
    {
        public int slot_0, slot_1, slot_2, slot_3, slot_4;
        public int slot_pvp_0, slot_pvp_1, slot_pvp_2, slot_pvp_3, slot_pvp_4, slot_pvp_5;
        public int slot_top_0, slot_top_1, slot_top_2, slot_top_3, slot_top_4;
    }

    public class UserLimitBattleSlotData { public int slot_pvp_0, slot_pvp_1, slot_pvp_2, slot_pvp_3, slot_pvp_4, slot_pvp_5; }
}
