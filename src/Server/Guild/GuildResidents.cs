namespace Hollin.TovRPG.Server;

/// <summary>
/// What residents do in guilds. Newcomers go where most places are free. So each guild is a cross-section of the town, and all are about equally strong.
/// Residents also come to the guilds of real players.
/// </summary>
internal sealed class GuildResidents(GuildHall hall, Call call)
{
    /// <summary>
    /// A player's guild finds new members at least until it has this many. A guild of residents gives no member away if fewer than this would stay.
    /// </summary>
    public const int SmallestGuild = 8;

    /// <summary>The number of guilds that residents lead. With fewer, the next resident without one founds a guild.</summary>
    private const int ResidentGuilds = 12;

    /// <summary>The number of days after which new residents look for a guild.</summary>
    private const int FirstGuildDay = 2;

    /// <summary>One in this many residents joins no guild, unless a player's guild wants them.</summary>
    private const int LonerEvery = 8;

    /// <summary>The most members that a player's guild finds in a day.</summary>
    public const int RecruitsADay = 2;

    /// <summary>The days for which a resident waits for the answer of a player's guild.</summary>
    private const int DaysOfPatience = 3;

    private const int DaysBetweenBuffs = 2;

    /// <summary>How many texts there are for the notices of residents' guilds.</summary>
    private const int Notices = 8;

    /// <summary>The time after which a master who isn't a real player answers an applicant.</summary>
    private static readonly TimeSpan Consideration = TimeSpan.FromMinutes(10);

    private static readonly string[] Names =
    [
        "Lantern", "Curtain", "Inkwell", "Gluepot", "Puppets", "Redfan", "Shears", "Feltfox", "Stages", "Scraps", "Encore", "Papers",
        "Matinee", "Thimble", "Tinsel", "Bobbin", "Cranes", "Gallery", "Origami", "Prompt", "Ribbons", "Sequins", "Velvet", "Wings",
    ];

    // The same for guilds that are founded while a Korean plays.
    private static readonly string[] KoreanNames =
    [
        "등불극단", "붉은커튼", "잉크방울", "풀단지들", "꼭두각시", "붉은부채", "재단가위", "펠트여우", "무대지기", "종이조각", "앙코르단", "종이배들",
        "낮공연단", "은빛골무", "반짝이들", "실타래단", "종이학들", "맨끝자리", "색종이단", "귀띔하기", "리본매듭", "금박단추", "벨벳장막", "무대날개",
    ];

    private readonly Town town = Town.UpToDate(call);

    /// <summary>The last day on which somebody has looked at the guilds before. This object is made before the hall notes that somebody looks today.</summary>
    private readonly DateTime lastLook = hall.visited;

    /// <summary>The days that have passed since then, but at least one.</summary>
    private int DaysPassed => Math.Max(1, (call.Today - lastLook).Days);

    /// <summary>The number of members whom a player's guild will find in the coming days.</summary>
    /// <param name="leaving">The number of members who will have moved away by then.</param>
    /// <param name="days">The number of those days.</param>
    public static int Recruits(Guild guild, int leaving, int days) =>
        guild.HasRealPlayers ? Math.Min(FreePlaces(guild, leaving), RecruitsADay * days) : 0;

    /// <summary>
    /// Does what changes once a day: residents leave, join and apply, and each guild of theirs has a deputy. If nobody has looked for some days, a player's guild
    /// finds the members of all these days.
    /// </summary>
    public void LiveThroughDay()
    {
        hall.guilds.ToList().ForEach(DropOutdatedEntries);
        foreach (Guild guild in hall.guilds.FindAll(static guild => guild.HasRealPlayers))
        {
            Recruit(guild);
            BuyBuff(guild);
        }

        // The oldest come first, and so they are the ones who found guilds and lead them.
        foreach (Resident resident in town.residents.OrderBy(static resident => resident.born).Where(WantsGuild))
        {
            Settle(resident);
        }

        hall.guilds.FindAll(static guild => guild.Master.IsResident()).ForEach(NameDeputy);
    }

    /// <summary>Lets the masters who are residents admit the players who have waited long enough.</summary>
    public void AnswerApplicants()
    {
        foreach (Guild guild in hall.guilds.Where(static guild => guild.applicants.Count > 0 && guild.Master.IsResident()))
        {
            int[] due = [.. guild.applicants.Where(entry => entry.Value + Consideration <= call.Now).Select(static entry => entry.Key)];
            foreach (int player in due)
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

    /// <summary>Strikes from a guild's lists the residents who have moved away, and those whose application nobody has answered.</summary>
    private void DropOutdatedEntries(Guild guild)
    {
        guild.members.FindAll(member => member.IsResident() && town.Find(member.key) == null).ForEach(member => hall.Remove(guild, member, call));
        guild.applicants = guild.applicants
            .Where(entry => !Town.IsResident(entry.Key) || (call.Today - entry.Value).Days < DaysOfPatience)
            .ToDictionary();

        // Real players are struck too, since the list only keeps residents away.
        guild.turnedAway.RemoveWhere(key => town.Find(key) == null);
    }

    /// <summary>Whether a real player is the guild's master or deputy. The lower the number of a grade, the more its members may do.</summary>
    private static bool IsLedByPlayer(Guild guild) => guild.members.Exists(static member => !member.IsResident() && member.grade <= GuildGrade.Deputy);

    /// <summary>How many more members a player's guild looks for.</summary>
    private static int FreePlaces(Guild guild, int leaving = 0) =>
        Math.Max(0, (IsLedByPlayer(guild) ? Guild.MostMembers : SmallestGuild) + leaving - guild.members.Count - guild.applicants.Count);

    private bool WantsGuild(Resident resident)
    {
        bool isLoner = resident.key % LonerEvery == 0;
        bool hasPlans = hall.GuildOf(resident.key) != null || hall.IsApplying(resident.key);

        // Somebody without a guild may keep the resident's place in one until a war is over.
        hasPlans |= Volunteers.RaiderFor(resident.key, call) != resident.key;
        return resident.Days(call) >= FirstGuildDay && !isLoner && !hasPlans;
    }

    /// <summary>Gives a guild that has no deputy one of its residents.</summary>
    private static void NameDeputy(Guild guild)
    {
        if (!guild.members.Exists(static member => member.grade == GuildGrade.Deputy))
        {
            guild.members.Find(static member => member.grade == GuildGrade.Member && member.IsResident())?.grade = GuildGrade.Deputy;
        }
    }

    /// <summary>Finds a resident the guild with the fewest residents, or lets them found one.</summary>
    private void Settle(Resident resident)
    {
        // If nobody has used the server for a while, the resident has been in the guild since a day that is past.
        DateTime since = new[] { resident.born.AddDays(FirstGuildDay), lastLook }.Max();

        // Players who lead a guild find its members themselves.
        Guild[] led = [.. hall.guilds.Where(static guild => guild.Master.IsResident())];
        Guild? guild = led.Length < ResidentGuilds ? null : led.Where(Admits).MinBy(static guild => guild.members.Count(static member => member.IsResident()));
        bool Admits(Guild guild) => !guild.IsFull && !guild.turnedAway.Contains(resident.key);
        if (guild == null)
        {
            // Two guilds in three let everybody in.
            int joining = hall.lastKey % 3 == 1 ? GuildJoining.ByRequest : GuildJoining.AtOnce;
            guild = hall.Create(FreeName(), call.Random.Next(GuildLook.Flags), call.Random.Next(GuildLook.Emblems), joining, resident.key, call);
            guild.noticeKey = $"guild_notice_{call.Random.Next(Notices) + 1}";
            guild.founded = guild.Master.joined = since;
        }
        else
        {
            guild.Add(resident.key, since, call);
        }
    }

    /// <summary>The next name that no guild has. Only when all names are taken does a guild get a number.</summary>
    private string FreeName()
    {
        string[] names = call.Get<PlayerProgress>().language == Tov_UserInfo.Korean ? KoreanNames : Names;
        string Candidate(int next) => next < names.Length ? names[(hall.lastKey + next) % names.Length] : $"Cast{hall.lastKey + next}";
        return Enumerable.Range(0, int.MaxValue).Select(Candidate).First(name => !hall.IsNameTaken(name));
    }

    /// <summary>
    /// Finds members for a player's guild. One that the player helps to lead grows until it is full. One in which the player is a plain member gets no more
    /// than <see cref="SmallestGuild"/>.
    /// </summary>
    private void Recruit(Guild guild)
    {
        int wanted = Math.Min(FreePlaces(guild), RecruitsADay * DaysPassed);
        Resident[] recruits =
            [.. town.residents.Where(resident => MayRecruit(resident, guild)).OrderBy(_ => call.Random.Next()).Take(wanted)];
        foreach ((int i, Resident resident) in recruits.Index())
        {
            // The last of them come today.
            int daysAgo = (recruits.Length - 1 - i) / RecruitsADay;
            if (hall.GuildOf(resident.key) is { } old)
            {
                // Others of today's recruits may just have left the same guild.
                if (!MayLeave(resident, old))
                {
                    continue;
                }

                hall.Remove(old, old.Find(resident.key)!, call);
            }

            // A master who is a resident accepts them. Whoever asks a player has left the old guild for that. If the answer would have taken too long, they
            // look for another guild today.
            bool asksPlayer = guild.AsksMaster && !guild.Master.IsResident();
            if (!asksPlayer)
            {
                guild.Add(resident.key, call.Now.AddDays(-daysAgo), call);
            }
            else if (daysAgo < DaysOfPatience)
            {
                guild.applicants[resident.key] = call.Today.AddDays(-daysAgo);
            }
        }
    }

    /// <summary>
    /// Whether a player's guild may find this resident. Whoever is about to move away might be gone before the guild answers, and whoever sails in a war may be the
    /// guild's enemy.
    /// </summary>
    private bool MayRecruit(Resident resident, Guild guild) => resident.Days(call) < Town.Oldest - DaysOfPatience
        && !WarOffice.IsAtSea(resident.key, call)
        && !hall.IsApplying(resident.key)
        && !guild.turnedAway.Contains(resident.key)
        && (hall.GuildOf(resident.key) is not { } old || MayLeave(resident, old));

    /// <summary>Whether a resident may leave a guild for that of a player. Only plain members do, and only if the guild is large and has no real player.</summary>
    private static bool MayLeave(Resident resident, Guild old) => old.members.Count > SmallestGuild
        && old.Find(resident.key)!.grade == GuildGrade.Member
        && !old.HasRealPlayers;

    /// <summary>Has a resident pay for a buff now and then. For some days after each buff only the player can buy the next one.</summary>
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
