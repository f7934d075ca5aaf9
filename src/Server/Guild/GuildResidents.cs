namespace Hollin.TovRPG.Server;

/// <summary>
/// What residents do in guilds. They found them with others of their own age, so new guilds rise as fast as old ones move away. They also come to the
/// guilds of real players.
/// </summary>
internal sealed class GuildResidents(GuildHall hall, Call call)
{
    /// <summary>A resident joins a guild whose master came at most so many days earlier or later, and which has fewer than so many members.</summary>
    private const int SameAge = 5, ResidentGuildSize = 20;

    /// <summary>
    /// The day after their arrival on which residents look for a guild. One in so many never joins any, unless a player's guild needs members.
    /// </summary>
    private const int FirstGuildDay = 2, LonerEvery = 8;

    /// <summary>The members that a guild in need of them finds in a day. They may leave other guilds, but none that has only so many members.</summary>
    private const int RecruitsADay = 2, SmallestGuild = 8;

    private const int DaysOfPatience = 3, DaysBetweenBuffs = 2, Notices = 8;

    /// <summary>The time after which a master who isn't a real player answers an applicant.</summary>
    private static readonly TimeSpan Consideration = TimeSpan.FromMinutes(10);

    private static readonly string[] Names =
    [
        "Lantern", "Curtain", "Inkwell", "Gluepot", "Puppets", "Redfan", "Shears", "Feltfox", "Stages", "Scraps", "Encore", "Papers",
        "Matinee", "Thimble", "Tinsel", "Bobbin", "Cranes", "Gallery", "Origami", "Prompt", "Ribbons", "Sequins", "Velvet", "Wings",
    ];

    private readonly Town town = Town.Of(call);

    /// <summary>Lets residents leave, found and join guilds. It runs once a day.</summary>
    public void Move()
    {
        foreach (Guild guild in hall.guilds.ToArray())
        {
            guild.members.FindAll(member => member.IsResident() && town.Find(member.key) == null).ForEach(member => hall.Remove(guild, member, call));
            guild.applicants = guild.applicants.Where(entry => !Town.IsResident(entry.Key) || (call.Today - entry.Value).Days < DaysOfPatience).ToDictionary();
            guild.turnedAway.RemoveWhere(key => town.Find(key) == null);
        }

        foreach (Guild guild in hall.guilds.FindAll(static guild => !guild.members.TrueForAll(static member => member.IsResident())))
        {
            Recruit(guild);
            BuyBuff(guild);
        }

        foreach (Resident resident in town.residents.OrderBy(static resident => resident.born))
        {
            if (resident.Days(call) >= FirstGuildDay && resident.key % LonerEvery != 0 && hall.GuildOf(resident.key) == null && !IsApplying(resident.key))
            {
                Settle(resident);
            }
        }

        foreach (Guild guild in hall.guilds.Where(static guild => guild.Master.IsResident() && !guild.members.Exists(static member => member.grade == GuildGrade.Deputy)))
        {
            guild.members.Find(static member => member.grade == GuildGrade.Member && member.IsResident())?.grade = GuildGrade.Deputy;
        }
    }

    public void AnswerApplicants()
    {
        foreach (Guild guild in hall.guilds.Where(static guild => guild.applicants.Count > 0 && guild.Master.IsResident()))
        {
            foreach ((int player, _) in guild.applicants.Where(entry => !Town.IsResident(entry.Key) && entry.Value + Consideration <= call.Now).ToArray())
            {
                guild.applicants.Remove(player);
                if (!guild.IsFull && hall.GuildOf(player) == null)
                {
                    hall.Admit(guild, player, call);
                    hall.Tell(player, GuildMessage.Joined, guild, call);
                }
            }
        }
    }

    private bool IsApplying(int player) => hall.guilds.Exists(guild => guild.applicants.ContainsKey(player));

    private void Settle(Resident resident)
    {
        DateTime since = resident.born.AddDays(FirstGuildDay);
        Guild? guild = hall.guilds.Find(guild =>
            guild.members.Count < ResidentGuildSize && !guild.turnedAway.Contains(resident.key)
            && town.Find(guild.Master.key) is { } master && Math.Abs((master.born - resident.born).Days) <= SameAge);
        if (guild == null)
        {
            string name = Enumerable.Range(0, int.MaxValue).Select(n => NameNumber(hall.lastKey + n)).First(name => !hall.IsNameTaken(name));

            // One guild in three has to be asked before somebody joins.
            guild = hall.Found(name, call.Random.Next(GuildLook.Flags), call.Random.Next(GuildLook.Emblems), hall.lastKey % 3 == 1 ? 0 : 1, resident.key, call);
            (guild.noticeKey, guild.founded) = ($"guild_notice_{call.Random.Next(Notices) + 1}", since);
        }
        else
        {
            guild.Add(resident.key, call);
            guild.log[^1].time = Wire.WriteTime(since);
        }

        guild.Find(resident.key)!.joined = since;

        // The names are used in turn. Only when all are taken, a name gets a number.
        string NameNumber(int n) => n - hall.lastKey < Names.Length ? Names[n % Names.Length] : $"Cast{n}";
    }

    /// <summary>
    /// Finds members for a player's guild. If the player helps to lead it, it grows until it is full. Otherwise it only makes up for its losses.
    /// </summary>
    private void Recruit(Guild guild)
    {
        const int Chance = 3;
        GuildMember player = guild.members.Where(static member => !member.IsResident()).MinBy(static member => member.grade)!;
        bool isLeader = player.grade <= GuildGrade.Deputy;
        int wanted = Math.Min(RecruitsADay, (isLeader ? Guild.MostMembers : SmallestGuild) - guild.members.Count - guild.applicants.Count);
        int level = GuildHall.LevelOf(player.key, call);
        foreach (Resident resident in town.residents.Where(IsFree)
            .OrderBy(resident => Math.Abs(resident.Curve(call).level - level) + (Chance * call.Random.NextDouble())).Take(wanted).ToArray())
        {
            if (hall.GuildOf(resident.key) is { } old)
            {
                hall.Remove(old, old.Find(resident.key)!, call);
            }

            if (isLeader && guild.open == 0)
            {
                guild.applicants[resident.key] = call.Today;
            }
            else
            {
                guild.Add(resident.key, call);
            }
        }

        bool IsFree(Resident resident) => resident.Days(call) < Town.Oldest - DaysOfPatience && !IsApplying(resident.key) && !guild.turnedAway.Contains(resident.key)
            && (hall.GuildOf(resident.key) is not { } old
                || (old.members.Count > SmallestGuild && old.Find(resident.key)!.grade == GuildGrade.Member && old.members.TrueForAll(static member => member.IsResident())));
    }

    /// <summary>Lets a resident buy the guild a buff, but not on every day, so that the player can do so too.</summary>
    private void BuyBuff(Guild guild)
    {
        GuildMember[] mates = [.. guild.members.Where(static member => member.IsResident())];
        int offered = call.Data.GetGuildShopData(GuildShop.Buffs).Count(row => row.level <= guild.Level(call));
        if (mates.Length > 0 && offered > 0 && guild.buffEnd <= call.Now.AddDays(-DaysBetweenBuffs))
        {
            hall.StartBuff(guild, call.Random.Next(offered) + 1, mates[call.Random.Next(mates.Length)].key, call);
        }
    }
}
