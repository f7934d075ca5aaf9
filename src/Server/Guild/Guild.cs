namespace Hollin.TovRPG.Server;

/// <summary>One member of a guild, a real player or a resident.</summary>
internal sealed class GuildMember
{
    /// <summary>The key of the player or resident.</summary>
    public int key;

    /// <summary>A <see cref="GuildGrade"/>; the lower, the more the member may do.</summary>
    public int grade = GuildGrade.Member;

    public DateTime joined;

    /// <summary>What a real player has brought the guild. What residents bring every day is worked out; see <see cref="Guild.PointsOf"/>.</summary>
    public int points;

    /// <summary>The sum of the scores in the season's raids, and for a real player the best of them, in hundredths.</summary>
    public int raidScore, bestScore;

    /// <summary>The sum of the scores in the season before, in hundredths.</summary>
    public int lastRaidScore;

    public bool IsResident() => Town.IsResident(key);

    /// <summary>Adds the whole points of a raid, since screens show only those, and their sums must be right.</summary>
    public void AddRaid(int score)
    {
        raidScore = (int)Math.Min((long)raidScore + score - (score % Tov_RaidManager.ScorePerPoint), int.MaxValue);
        bestScore = Math.Max(bestScore, score);
    }
}

internal sealed class Guild
{
    public const int MostMembers = Tov_GuildManager.MaxMemberCount;

    /// <summary>The least that a resident brings the guild every day, and the number of values from there on. The keenest ones bring 100.</summary>
    private const int LeastADay = 60, Keenness = 41;

    public int key;
    public string name = "";
    public int flag;
    public int mark;

    /// <summary>How players join: a <see cref="GuildJoining"/>.</summary>
    public int open;

    public string notice = "";

    /// <summary>
    /// The key of the notice that a resident has put up. It is one of the game's texts, so that every player can read it. It is empty once a player
    /// has written a notice.
    /// </summary>
    public string noticeKey = "";

    public DateTime founded;

    /// <summary>What members who have left had brought the guild.</summary>
    public int points;

    public List<GuildMember> members = [];

    /// <summary>The players who want to join, with the time of each request.</summary>
    public Dictionary<int, DateTime> applicants = [];

    /// <summary>The players whom the leaders have removed or refused. Residents among them don't come again by themselves.</summary>
    public HashSet<int> turnedAway = [];

    /// <summary>The latest purchases in the members' shop, the oldest first.</summary>
    public List<BuyHistoryData> purchases = [];

    /// <summary>The last buff that the guild had, by its place in the shop, from 1. It runs until <see cref="buffEnd"/>.</summary>
    public int buff;

    public DateTime buffEnd;

    /// <summary>The guild's history, in the order in which it was written.</summary>
    public List<Tov_NetGuildNoticeList.LogData> log = [];

    public GuildMember Master => members.Find(static member => member.grade == GuildGrade.Master) ?? members[0];

    public bool IsFull => members.Count >= MostMembers;

    /// <summary>Whether anybody but residents belongs to the guild.</summary>
    public bool HasRealPlayers => members.Exists(static member => !member.IsResident());

    /// <summary>Whether the master has to agree before somebody joins.</summary>
    public bool AsksMaster => open == GuildJoining.ByRequest;

    /// <summary>The raid score of the season in hundredths, by which guilds are ranked.</summary>
    public int Score() => (int)Math.Min(members.Sum(static member => (long)member.raidScore), int.MaxValue);

    /// <summary>What a member has brought the guild.</summary>
    public static int PointsOf(GuildMember member, Call call) =>
        member.points + (member.IsResident() ? PointsADay(member.key) * Math.Max(0, (call.Today - member.joined.Date).Days) : 0);

    /// <summary>What a resident brings the guild every day. Residents of one guild often have neighbouring keys, which the factor spreads over all values.</summary>
    private static int PointsADay(int resident) => LeastADay + (resident * 7 % Keenness);

    /// <summary>What all members have brought the guild, also those who have left.</summary>
    public int AllPoints(Call call) => points + members.Sum(member => PointsOf(member, call));

    /// <summary>The guild's level, counted from 1.</summary>
    public int Level(Call call)
    {
        int sum = AllPoints(call);
        int level = 1;
        while (call.Data.GetGuildLevelData(level) is { } row && sum >= row.totalExp && call.Data.GetGuildLevelData(level + 1) != null)
        {
            level++;
        }

        return level;
    }

    public GuildMember? Find(int player) => members.Find(member => member.key == player);

    public GuildMember Require(int player) => Find(player) ?? throw new Refusal(Tov_NetErrorCode.NOT_GUILD_MEMBER, $"{player} is no member");

    public bool HasBuff(int number, Call call) => buff == number && buffEnd > call.Now;

    /// <summary>The buff that still runs, counted from 1, or 0 for none.</summary>
    public int RunningBuff(Call call) => buffEnd > call.Now ? buff : 0;

    public void Add(int player, Call call)
    {
        applicants.Remove(player);
        members.Add(new GuildMember { key = player, joined = call.Now });
        Note(GuildNews.Joined, player, target: 0, call);
    }

    /// <summary>Adds somebody who has joined at a time that is past.</summary>
    public void Add(int player, DateTime since, Call call)
    {
        Add(player, call);
        members[^1].joined = since;
        log[^1].time = Wire.WriteTime(since);
    }

    /// <summary>Writes a line of the guild's history.</summary>
    /// <param name="actor">The player who did it.</param>
    /// <param name="target">The player to whom it was done, or 0 for nobody.</param>
    /// <param name="newGrade">The <see cref="GuildGrade"/> that the target has got, if the news is about that.</param>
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
            param_name = news == GuildNews.Founded ? name : "",
            time = Wire.WriteTime(call.Now),
        });
        log.RemoveRange(0, Math.Max(0, log.Count - Lines));
    }
}
