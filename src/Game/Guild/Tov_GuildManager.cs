using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The player's guild and place in it. The record of the last guild may still be here when the player has none, so ask <see cref="isGuild"/> first.
/// </summary>
public sealed class Tov_GuildManager
{
    public const int MaxMemberCount = 30;

    /// <summary>The price in gold of founding a guild.</summary>
    public const int GuildMakeCost = 30000;

    /// <summary>The most letters that a guild's name may have.</summary>
    public const int LongestName = 7;

    /// <summary>The number of buffs that the guild shop sells.</summary>
    public const int Buffs = 4;

    public Tov_GuildInfo guildInfo = new();
    public Tov_GuildMember[] members = [];
    public Tov_GuildMember myInfo = new();

    /// <summary>The player's guild coins.</summary>
    public int guildCoin;

    /// <summary>Whether the player is a member of a guild.</summary>
    public bool isGuild;

    /// <summary>Whether each buff runs, by <see cref="Tov_GuildBuff.GUILDBUFF"/>. At most one does.</summary>
    public bool[] guildBuff = new bool[Buffs];

    /// <summary>Whether the player hasn't yet seen how the last raid season ended.</summary>
    public bool isSeasonReward;

    /// <summary>The guilds that the player has asked to join. They aren't stored, and are forgotten once the player is a member.</summary>
    public HashSet<int> askedGuilds = [];

    /// <summary>Whether somebody wants to join.</summary>
    public bool isJoinList;

    /// <summary>The time at which the running buff ends. While none runs, it is the time at which the last one ended.</summary>
    public DateTime guildBuffEndTime;

    /// <summary>The daily and the weekly mission. Reserved: nothing fills or reads them.</summary>
    public Tov_GuildMission[] missionInfo = [new(), new()];
    public Tov_GuildBattleManager battleManager = new();

    /// <summary>The end of the raid season.</summary>
    public DateTime weekEndTime;

    public int SubMasterCount => members.Count(static member => member.IsSubMaster);

    /// <summary>Whether the player's guild has a buff that still runs. It may have ended since the player's state was loaded.</summary>
    public bool HasBuff(Tov_GuildBuff.GUILDBUFF buff) => isGuild && guildBuff[(int)buff] && guildBuffEndTime > Stage.Current.Clock.Now;

    /// <summary>Forgets the player who was signed in before. The coins are replaced when the next player's state is loaded.</summary>
    public void Init()
    {
        Forget();
        askedGuilds.Clear();
    }

    /// <summary>Forgets the guild after the player has left it or was removed from it. Its number is then -1, which is no guild's.</summary>
    public void Leave()
    {
        Forget();
        guildInfo.guildId = -1;
    }

    /// <summary>
    /// Takes over what the server tells of the player's guild. Null means that the player has none. Then only <see cref="isGuild"/> changes, and the rest stays until
    /// the next guild replaces it.
    /// </summary>
    public void SetGuild(UserGuildData? guild)
    {
        isGuild = guild != null;
        if (guild == null)
        {
            return;
        }

        askedGuilds.Clear();
        guildInfo.guildId = guild.guild_key;
        guildInfo.level = guild.lv;
        guildInfo.guildName = guild.name;
        guildInfo.flag = guild.flag;
        guildInfo.emblem = guild.mark;
        guildInfo.guildPoint = guild.exp;
        guildInfo.joinType = guild.open;
        guildInfo.explain = guild.msg;
    }

    /// <param name="number">The buff that runs, counted from 1. Any other number stands for none.</param>
    /// <param name="end">The time at which it ends.</param>
    public void SetBuff(int number, string end)
    {
        guildBuff = new bool[Buffs];
        if (number >= 1 && number <= guildBuff.Length)
        {
            guildBuff[number - 1] = true;
            guildBuffEndTime = Wire.ReadTime(end);
        }
    }

    public void SetShop(Tov_NetGuildShopInfo.ResultInfo answer)
    {
        guildCoin = answer.guild_money;
        guildInfo.level = answer.guild_lv;
        SetBuff(answer.buff_tid, answer.buff_end_dt);
    }

    /// <summary>Takes over what the server tells of the guild and its members. How the war stands is in the same answer, but not kept here.</summary>
    public void SetInfo(Tov_NetGuildInfo.ResultInfo answer)
    {
        SetGuild(answer.guild);
        if (answer.guild is not { } guild)
        {
            return;
        }

        guildInfo.battlePoint = guild.battle_point;
        guildInfo.guildScore = guild.total_score;
        guildInfo.ranking = guild.rank;
        guildInfo.masterUser = guild.master_user_key;
        guildInfo.memberCount = answer.member_list.Length;
        guildInfo.isGuildWar = answer.guild_war > 0;
        weekEndTime = Wire.ReadTime(answer.end_date);
        isSeasonReward = answer.reward == 1;
        SetMembers(answer.member_list);
    }

    /// <summary>Replaces the records of all members. The new ones have no squads yet: a member's squad is loaded when the player looks at it.</summary>
    public void SetMembers(IEnumerable<UserGuildMemberData> rows)
    {
        members = [.. rows.Select(Tov_GuildMember.From)];
        myInfo = Array.Find(members, static member => member.userKey == Tov_UserInfo.Instance.userKey) ?? myInfo;
    }

    /// <summary>
    /// Forgets the guild. The coins and the requests to join other guilds are the player's own, and stay. The contest stays too, until the page of the next guild
    /// loads its own.
    /// </summary>
    private void Forget()
    {
        isGuild = isJoinList = isSeasonReward = false;
        guildInfo = new Tov_GuildInfo();
        members = [];
        myInfo = new Tov_GuildMember();
        Array.Clear(guildBuff);
    }
}
