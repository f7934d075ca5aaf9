namespace Hollin.TovRPG.Server;

/// <summary>Places in a guild, as clients number them.</summary>
internal static class GuildGrade
{
    public const int Master = 0;
    public const int Deputy = 1;
    public const int Member = 2;
}

/// <summary>What a guild's history tells, as the chat reads it.</summary>
internal enum GuildNews
{
    Founded = 500,
    Joined = 502,
    Left = 503,
    Buff = 504,
    NewMaster = 505,
    Notice = 506,
    Flag = 507,
    JoinType = 508,
    Removed = 511,
    Grade = 512,
}

internal sealed class GuildMember
{
    public int key;
    public int grade = GuildGrade.Member;
    public DateTime joined;

    /// <summary>What a real player has brought the guild. Residents bring something every day.</summary>
    public int points;

    /// <summary>Of the raid's present season, in hundredths.</summary>
    public int raidScore;
}

internal sealed class Guild
{
    public const int MostMembers = 30;

    private const int PointsADay = 80;

    public int key;
    public string name = "";
    public int flag;
    public int mark;

    /// <summary>0 asks the master first, others let in at once.</summary>
    public int open;

    public string notice = "";

    /// <summary>Of members who have left.</summary>
    public int points;

    public List<GuildMember> members = [];

    /// <summary>Who wants to join, and since when.</summary>
    public Dictionary<int, DateTime> applicants = [];

    /// <summary>The one buff that runs, from 1.</summary>
    public int buff;

    public DateTime buffEnd;

    public List<Tov_NetGuildNoticeList.LogData> log = [];

    public GuildMember Master => members.Find(static member => member.grade == GuildGrade.Master) ?? members[0];

    public bool IsFull => members.Count >= MostMembers;

    public static int PointsOf(GuildMember member, Call call) =>
        member.points + (Town.IsResident(member.key) ? PointsADay * Math.Max(0, (call.Today - member.joined.Date).Days) : 0);

    public int Points(Call call) => points + members.Sum(member => PointsOf(member, call));

    /// <summary>From 1.</summary>
    public int Level(Call call)
    {
        int sum = Points(call);
        int level = 1;
        while (call.Data.GetGuildLevelData(level) is { } row && sum >= row.totalExp && call.Data.GetGuildLevelData(level + 1) != null)
        {
            level++;
        }

        return level;
    }

    public GuildMember? Find(int player) => members.Find(member => member.key == player);

    public bool HasBuff(int number, Call call) => buff == number && buffEnd > call.Now;

    public void Add(int player, Call call)
    {
        applicants.Remove(player);
        members.Add(new GuildMember { key = player, joined = call.Now });
        Note(GuildNews.Joined, player, 0, call);
    }

    /// <summary>Writes a line of the guild's history.</summary>
    /// <param name="actor">Who did it.</param>
    /// <param name="target">To whom; 0 for nobody.</param>
    public void Note(GuildNews news, int actor, int target, Call call, int newGrade = 0)
    {
        const int Lines = 50;
        log.Add(new()
        {
            type = (int)news,
            act_user_key = actor,
            act_user_name = PublicProfile.Of(actor, call)?.Name ?? "",
            target_user_key = target,
            target_user_name = PublicProfile.Of(target, call)?.Name ?? "",
            next_grade = newGrade,
            param_name = "",
            time = Wire.WriteTime(call.Now),
        });
        log.RemoveRange(0, Math.Max(0, log.Count - Lines));
    }
}
