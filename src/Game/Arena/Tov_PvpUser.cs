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
}
