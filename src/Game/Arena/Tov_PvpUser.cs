namespace Hollin.TovRPG;

/// <summary>An opponent, or a row of a ranking.</summary>
public sealed class Tov_PvpUser
{
    public int userKey;
    public int rank;
    public int seasonRank;
    public int tier;

    /// <summary>The score.</summary>
    public int battlePoint;

    public int star;
    public string nickName = "";
    public string guildName = "";

    /// <summary>How strong the squad is.</summary>
    public int powerScore;

    /// <summary>By slot; a place may be empty.</summary>
    public Tov_InvenHeroData?[] heroDatas = [];

    /// <summary>What those heroes wear.</summary>
    public Tov_InvenEquipData[] equipDatas = [];

    public int leaderSlotCount;

    /// <summary>Of the guild, from 1: 1 is health, 3 attack.</summary>
    public int guildBuff;

    /// <summary>Fire, light, water, dark.</summary>
    public int[] skillPoint = new int[4];

    /// <summary>The element that at least three of the heroes share, or -1.</summary>
    public int element = -1;

    /// <summary>The opponent that a search has found.</summary>
    public static Tov_PvpUser From(Tov_NetPvpMatchUser.UserEnemyData target)
    {
        var user = new Tov_PvpUser
        {
            userKey = target.user_key,
            nickName = target.name,
            guildName = target.guild,
            tier = target.tier,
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

    /// <summary>A row of a ranking, which has no squad yet.</summary>
    public static Tov_PvpUser From(Tov_NetPvpRankingList.UserBattleRankingData row) =>
        new() { userKey = row.user_key, rank = row.rank, tier = row.tier_tid, star = row.star, battlePoint = row.score, nickName = row.nickname, guildName = row.guild };

    public void SetSquad(OtherSquad squad) => (heroDatas, equipDatas, element) = (squad.Heroes, squad.Equipment, squad.Element);
}
