namespace Hollin.TovRPG.Server;

/// <summary>All guilds. Some belong to residents from the beginning; residents also join those that players found.</summary>
[Stored("guilds")]
internal sealed partial class GuildHall : IBegins
{
    /// <summary>How many pictures of each kind there are, counted from 0.</summary>
    private const int Flags = 30, Emblems = 20;

    /// <summary>A guild that a player founded finds so many new members a day.</summary>
    private const int RecruitsADay = 2;

    /// <summary>A master who isn't a real player answers applicants after this time.</summary>
    private static readonly TimeSpan Consideration = TimeSpan.FromMinutes(10);

    private static readonly string[] Names =
        ["Lantern", "Curtain", "Inkwell", "Gluepot", "Puppets", "Redfan", "Shears", "Feltfox", "Stages", "Scraps", "Encore", "Papers"];

    public int lastKey;

    public List<Guild> guilds = [];

    /// <summary>When residents looked for a guild last.</summary>
    public DateTime visited;

    /// <summary>News for players who are not there, by player.</summary>
    public Dictionary<int, List<Tov_NetGuildInviteMessage.GuildMessageData>> messages = [];

    public static GuildHall Of(Call call)
    {
        GuildHall hall = call.Shared<GuildHall>();
        if (hall.visited != call.Today)
        {
            hall.visited = call.Today;
            hall.MoveResidents(call);
        }

        hall.AnswerApplicants(call);
        return hall;
    }

    /// <summary>The guild of the player who asks. Before guilds open nobody needs to look.</summary>
    public static Guild? GuildOf(Call call) => call.Get<CampaignBook>().Won < UnlockStage.Guild ? null : Of(call).GuildOf(call.UserKey);

    /// <summary>Coins that a member earns are the guild's points too.</summary>
    public static void Credit(int coins, Call call)
    {
        if (GuildOf(call)?.Find(call.UserKey) is { } member)
        {
            member.points += coins;
        }
    }

    public Guild? Find(int key) => guilds.Find(guild => guild.key == key);

    public Guild? GuildOf(int player) => guilds.Find(guild => guild.Find(player) != null);

    public string NameOf(int player) => GuildOf(player)?.name ?? "";

    /// <summary>Refuses a flag, an emblem or a way of joining that doesn't exist.</summary>
    public static void CheckLook(int flag, int mark, int open)
    {
        if (flag is < 0 or >= Flags || mark is < 0 or >= Emblems || open is not (0 or 1))
        {
            throw Refusal.NotPossible($"no guild has flag {flag}, emblem {mark} and join type {open}");
        }
    }

    public Guild Found(string name, int flag, int mark, int open, int master, Call call)
    {
        var guild = new Guild { key = ++lastKey, name = name, flag = flag, mark = mark, open = open };
        guild.members.Add(new GuildMember { key = master, grade = GuildGrade.Master, joined = call.Now });
        guilds.Add(guild);
        return guild;
    }

    /// <summary>Takes somebody out of a guild. One without members is gone.</summary>
    public void Remove(Guild guild, GuildMember member, Call call)
    {
        guild.members.Remove(member);
        guild.points += Guild.PointsOf(member, call);
        if (guild.members.Count == 0)
        {
            guilds.Remove(guild);
        }
        else if (guild.members.TrueForAll(static other => other.grade != GuildGrade.Master))
        {
            guild.members[0].grade = GuildGrade.Master;
        }
    }

    /// <summary>Leaves a note for a real player, who reads it in the lobby.</summary>
    public void Tell(int player, int type, Guild guild, Call call)
    {
        if (Town.IsResident(player))
        {
            return;
        }

        if (!messages.TryGetValue(player, out List<Tov_NetGuildInviteMessage.GuildMessageData>? list))
        {
            messages[player] = list = [];
        }

        list.Add(new() { user_key = call.UserKey, guild_key = guild.key, guild_name = guild.name, guild_lv = guild.Level(call), msg_type = type });
    }

    public void Begin(Call call, int owner)
    {
        const int Smallest = 8;
        const int Biggest = 18;
        var free = new Queue<Resident>(Town.Of(call).residents.OrderBy(_ => call.Random.Next()));
        foreach (string name in Names)
        {
            Guild guild = Found(name, call.Random.Next(Flags), call.Random.Next(Emblems), call.Random.Next(2), free.Peek().key, call);
            for (int members = call.Random.Next(Smallest, Biggest); members > 0 && free.TryDequeue(out Resident? resident); members--)
            {
                GuildMember member = guild.Find(resident.key) ?? new GuildMember { key = resident.key };
                member.joined = resident.born;
                if (member.grade != GuildGrade.Master)
                {
                    guild.members.Add(member);
                }
            }
        }

        visited = call.Today;
    }

    /// <summary>Residents who have left the game leave their guilds, and others find one that a player leads.</summary>
    private void MoveResidents(Call call)
    {
        Town town = Town.Of(call);
        foreach (Guild guild in guilds.ToArray())
        {
            foreach (GuildMember member in guild.members.Where(member => Town.IsResident(member.key) && town.Find(member.key) == null).ToArray())
            {
                Remove(guild, member, call);
            }
        }

        var free = new Queue<Resident>(town.residents.Where(resident => GuildOf(resident.key) == null).OrderBy(_ => call.Random.Next()));
        foreach (Guild guild in guilds.Where(static guild => !Town.IsResident(guild.Master.key)))
        {
            for (int i = 0; i < RecruitsADay && !guild.IsFull && free.TryDequeue(out Resident? resident); i++)
            {
                if (guild.open > 0)
                {
                    guild.Add(resident.key, call);
                }
                else
                {
                    guild.applicants[resident.key] = call.Now;
                }
            }
        }
    }

    private void AnswerApplicants(Call call)
    {
        foreach (Guild guild in guilds.Where(static guild => guild.applicants.Count > 0 && Town.IsResident(guild.Master.key)))
        {
            foreach (int player in guild.applicants.Where(entry => entry.Value + Consideration <= call.Now).Select(static entry => entry.Key).ToArray())
            {
                guild.applicants.Remove(player);
                if (!guild.IsFull && GuildOf(player) == null)
                {
                    guild.Add(player, call);
                    Tell(player, GuildMessage.Joined, guild, call);
                }
            }
        }
    }
}

/// <summary>Kinds of news for a player, as the lobby reads them.</summary>
internal static class GuildMessage
{
    public const int Invitation = 2;
    public const int Joined = 10;
    public const int Removed = 12;
    public const int Appointed = 13;
    public const int Dismissed = 14;
}
