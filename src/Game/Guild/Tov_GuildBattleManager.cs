namespace Hollin.TovRPG;

/// <summary>The contest between guilds, which the server runs and the client only shows.</summary>
public sealed class Tov_GuildBattleManager
{
    /// <summary>The key of the present contest, which requests name.</summary>
    public int battlekey;

    /// <summary>How the contest stands, as a <see cref="ContestStatus"/>.</summary>
    public int battleStatus;

    /// <summary>The match of the player's guild.</summary>
    public Tov_GuildBattleVersus battleInfo = new();

    /// <summary>The matches of the field that is shown.</summary>
    public List<Tov_GuildBattleVersus> battleRank = [];

    public List<Tov_GuildBattleMember> members = [];
    public DateTime endTime;

    /// <summary>Whether there is a match to show. Until the contest has been loaded this is taken for granted.</summary>
    public bool HasMatch => battleStatus < ContestStatus.NoData;

    public void SetInfo(Tov_NetGuildBattleInfo.ResultInfo answer)
    {
        battleStatus = answer.competition_status;
        if (!HasMatch)
        {
            return;
        }

        battlekey = answer.competition_key;
        endTime = Wire.ReadTime(answer.competition_date);
        battleInfo = Tov_GuildBattleVersus.From(answer.my_guild_match);
        battleRank = [.. answer.match_list.Select(Tov_GuildBattleVersus.From)];
        members =
        [
            .. answer.member_list.Select(static (row, place) =>
                new Tov_GuildBattleMember { userKey = row.user_key, nickname = row.nickname, point = row.hit_point, rank = place }),
        ];
    }
}

/// <summary>A match of the contest. In other guilds' matches "our" guild is simply the first one.</summary>
public class Tov_GuildBattleVersus
{
    /// <summary>The least <c>win_type</c> of a match that has a winner.</summary>
    private const int Decided = 2;

    public Tov_BattleGuild ourGuild = new();
    public Tov_BattleGuild enemyGuild = new();

    /// <summary>The field on which the match takes place, counted from 1. Each field has a few matches.</summary>
    public int battleField;

    /// <summary>Above 0 while the first guild has the larger part of its health left, below 0 while the second has.</summary>
    public int Lead => ourGuild.HealthLeft.CompareTo(enemyGuild.HealthLeft);

    /// <summary>Makes the match of a row, or an empty one without a row.</summary>
    public static Tov_GuildBattleVersus From(Tov_NetGuildBattleInfo.GuildMatchData? row) => Read<Tov_GuildBattleVersus>(row);

    protected static T Read<T>(Tov_NetGuildBattleInfo.GuildMatchData? row)
        where T : Tov_GuildBattleVersus, new()
    {
        if (row == null)
        {
            return new();
        }

        bool isDecided = row.win_type >= Decided && row.winner_guild_key >= 0;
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
                winner = isDecided && row.winner_guild_key == row.guild_key_a,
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
                winner = isDecided && row.winner_guild_key != row.guild_key_a,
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
        (result.ourMvpName, result.ourMvpPoint) = (answer.mvp_name_a, answer.mvp_point_a);
        (result.enemyMvpName, result.enemyMvpPoint) = (answer.mvp_name_b, answer.mvp_point_b);
        (result.rewardGold, result.rewardCash) = (answer.reward_gold, answer.reward_cash);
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

/// <summary>A member of the player's guild in the contest.</summary>
public sealed class Tov_GuildBattleMember
{
    public int userKey;
    public string nickname = "";
    public int point;

    /// <summary>The member's place in the guild, counted from 0.</summary>
    public int rank;
}

/// <summary>How the contest stands for the player's guild.</summary>
public static class ContestStatus
{
    public const int Running = 1;

    /// <summary>The match has ended, and its result waits to be seen.</summary>
    public const int Over = 2;

    /// <summary>There is no match to show. The same is true of all higher numbers.</summary>
    public const int NoData = 4;

    /// <summary>The guild was founded after the matches were drawn.</summary>
    public const int NewGuild = 5;
}
