namespace Hollin.TovRPG;

/// <summary>
/// The weekly contest, in which guilds are paired and the points of their raids count. The server runs it, and the client only shows it. Many names call
/// it a battle, and the server's answers a competition.
/// </summary>
public sealed class Tov_GuildBattleManager
{
    /// <summary>The key of the present contest, which requests name.</summary>
    public int battlekey;

    /// <summary>How the contest stands, as a <see cref="ContestStatus"/>.</summary>
    public int battleStatus;

    /// <summary>The match of the player's guild.</summary>
    public Tov_GuildBattleVersus battleInfo = new();

    /// <summary>The matches of the battlefield that is shown. All matches of the week are spread over several.</summary>
    public List<Tov_GuildBattleVersus> battleRank = [];

    public List<Tov_GuildBattleMember> members = [];
    public DateTime endTime;

    /// <summary>Whether the server has said that there is no match to show.</summary>
    public bool LacksMatch => battleStatus >= ContestStatus.NoData;

    public void SetInfo(Tov_NetGuildBattleInfo.ResultInfo answer)
    {
        battleStatus = answer.competition_status;
        if (LacksMatch)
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

/// <summary>A member of the player's guild in the contest.</summary>
public sealed class Tov_GuildBattleMember
{
    public int userKey;
    public string nickname = "";
    public int point;

    /// <summary>The member's place in the guild by these points, counted from 0.</summary>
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
