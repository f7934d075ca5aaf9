namespace Hollin.TovRPG;

/// <summary>A player as the arena shows them: an opponent, a row of a ranking, or the player's own card before a fight.</summary>
public sealed class Tov_PvpUser
{
    public int userKey;
    public int rank;

    /// <summary>The tier, counted from 1.</summary>
    public int tier;

    /// <summary>The best tier that the player has reached so far. Only an opponent has it.</summary>
    public int bestTier;

    /// <summary>The player's score in the arena.</summary>
    public int battlePoint;

    /// <summary>The stars that tell how strong the squad is beside the player's.</summary>
    public int star;

    public string nickName = "";
    public string guildName = "";

    /// <summary>The squad's power.</summary>
    public int powerScore;

    /// <summary>The heroes of the squad by slot. A place may be empty.</summary>
    public Tov_InvenHeroData?[] heroDatas = [];

    /// <summary>What those heroes wear.</summary>
    public Tov_InvenEquipData[] equipDatas = [];

    /// <summary>The guild's buff: 1 is health, 3 attack, and the others don't count in the arena.</summary>
    public int guildBuff;

    /// <summary>The levels of the airship's four elements: fire, light, water, dark. Only an opponent has them.</summary>
    public int[] skillPoint = new int[4];

    /// <summary>The element that at least three of the heroes share, or -1. The player's own card always has -1.</summary>
    public int element = -1;

    /// <summary>Makes an opponent from the answer to a search.</summary>
    public static Tov_PvpUser From(Tov_NetPvpMatchUser.UserEnemyData target)
    {
        // The server calls the score "score" and the squad's power "battle_point".
        var user = new Tov_PvpUser
        {
            userKey = target.user_key,
            nickName = target.name,
            guildName = target.guild,
            tier = target.tier,
            bestTier = target.best_tier,
            battlePoint = target.score,
            powerScore = target.battle_point,
            rank = target.rank,
            star = target.star,
            guildBuff = target.guild_buff_tid,
            skillPoint = [target.fire_point, target.light_point, target.water_point, target.dark_point],
        };
        user.SetSquad(new OtherSquad(target.general_list, target.equip_list));
        return user;
    }

    /// <summary>Makes a player from a row of the ranking, which doesn't name the heroes.</summary>
    public static Tov_PvpUser From(Tov_NetPvpRankingList.UserBattleRankingData row) => new()
    {
        userKey = row.user_key,
        rank = row.rank,
        tier = row.tier_tid,
        star = row.star,
        battlePoint = row.score,
        nickName = row.nickname,
        guildName = row.guild,
    };

    public void SetSquad(OtherSquad squad)
    {
        heroDatas = squad.Heroes;
        equipDatas = squad.Equipment;
        element = squad.Element;
    }

    // Reserved: nothing reads these two.

    public int seasonRank;

    /// <summary>The number of heroes whose leader skills count. Only the player's own card has it.</summary>
    public int leaderSlotCount;
}
