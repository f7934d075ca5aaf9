namespace Hollin.TovRPG;

/// <summary>A match of the contest. In other guilds' matches "our" guild is simply the first one.</summary>
public class Tov_GuildBattleVersus
{
    public Tov_BattleGuild ourGuild = new();
    public Tov_BattleGuild enemyGuild = new();

    /// <summary>The field on which the match takes place, counted from 1. Each field has a few matches.</summary>
    public int battleField;

    /// <summary>
    /// By how many points the first guild is ahead. Below 0 the second one is. Both begin with the same health and the same shield, and the shield goes first, so
    /// only both together tell.
    /// </summary>
    public int Lead => ourGuild.hp + ourGuild.shield - enemyGuild.hp - enemyGuild.shield;

    /// <summary>Says by how much the first guild is ahead or behind.</summary>
    public string LeadText => Lead switch
    {
        > 0 => Tov_Language.STR("value_Guild_battle_winning", Format.Number(Lead)),
        < 0 => Tov_Language.STR("value_Guild_battle_loosing", Format.Number(-Lead)),
        _ => Tov_Language.STR("value_Guild_battle_draw"),
    };

    /// <summary>Makes the match of a row, or an empty one without a row.</summary>
    public static Tov_GuildBattleVersus From(Tov_NetGuildBattleInfo.GuildMatchData? row) => Read<Tov_GuildBattleVersus>(row);

    /// <summary>
    /// Makes a match of the given class from a row, or an empty one without a row. The row's fields for the first guild end in "a", and those for the second in
    /// "b".
    /// </summary>
    protected static T Read<T>(Tov_NetGuildBattleInfo.GuildMatchData? row)
        where T : Tov_GuildBattleVersus, new()
    {
        if (row == null)
        {
            return new();
        }

        bool isDecided = row.win_type >= Tov_NetGuildBattleInfo.GuildMatchData.Decided && row.winner_guild_key >= 0;
        bool firstHasWon = row.winner_guild_key == row.guild_key_a;
        return new()
        {
            battleField = row.match_group_no,
            ourGuild = new()
            {
                guildKey = row.guild_key_a,
                guildName = row.guild_name_a,
                level = row.guild_lv_a,
                hp = row.guild_now_hp_a,
                totalHp = row.guild_max_hp_a,
                shield = row.guild_now_shield_a,
                totalShield = row.guild_max_shield_a,
                flag = row.guild_flag_num_a,
                emblem = row.guild_mark_num_a,
                winner = isDecided && firstHasWon,
            },
            enemyGuild = new()
            {
                guildKey = row.guild_key_b,
                guildName = row.guild_name_b,
                level = row.guild_lv_b,
                hp = row.guild_now_hp_b,
                totalHp = row.guild_max_hp_b,
                shield = row.guild_now_shield_b,
                totalShield = row.guild_max_shield_b,
                flag = row.guild_flag_num_b,
                emblem = row.guild_mark_num_b,
                winner = isDecided && !firstHasWon,
            },
        };
    }
}

/// <summary>A match that has ended, with the best member of each side and the player's reward.</summary>
public sealed class Tov_GuildBattleRewardInfo : Tov_GuildBattleVersus
{
    public string ourMvpName = "", enemyMvpName = "";
    public int ourMvpPoint, enemyMvpPoint, rewardGold, rewardCash;

    public static Tov_GuildBattleRewardInfo From(Tov_NetGuildBattleReward.ResultInfo answer)
    {
        Tov_GuildBattleRewardInfo result = Read<Tov_GuildBattleRewardInfo>(answer.my_guild_match);
        result.ourMvpName = answer.mvp_name_a;
        result.ourMvpPoint = answer.mvp_point_a;
        result.enemyMvpName = answer.mvp_name_b;
        result.enemyMvpPoint = answer.mvp_point_b;
        result.rewardGold = answer.reward_gold;
        result.rewardCash = answer.reward_cash;
        return result;
    }
}

/// <summary>One guild of a match, with what is left of its health and its shield.</summary>
public sealed class Tov_BattleGuild
{
    /// <summary>The guild's id.</summary>
    public int guildKey;

    public string guildName = "";
    public int level;

    /// <summary>What is left of the health and the shield, and what the guild had of them at the start.</summary>
    public int hp;
    public int totalHp;
    public int shield;
    public int totalShield;

    public int emblem;
    public int flag;

    /// <summary>Whether this guild has won. Until the match is decided, neither has.</summary>
    public bool winner;

    /// <summary>The part of the health that is left, from 0 to 1.</summary>
    public float HealthLeft => Part(hp, totalHp);

    /// <summary>The part of the shield that is left, from 0 to 1.</summary>
    public float ShieldLeft => Part(shield, totalShield);

    /// <summary>A value as a part of its total, from 0 to 1. It is 0 without a total.</summary>
    public static float Part(int value, int total) => total > 0 ? Math.Clamp((float)value / total, 0, 1) : 0;
}
