namespace Hollin.TovRPG.Server;

/// <summary>All guilds. What the residents have done in them since a player last looked is worked out when one asks.</summary>
[Stored("guilds")]
internal sealed partial class GuildHall : IInitializable
{
    public int lastKey;

    public List<Guild> guilds = [];

    /// <summary>The last day through which the residents have lived in their guilds.</summary>
    public DateTime visited;

    /// <summary>The guilds, after they were brought up to date: a new day or hour brings what the residents have done in it.</summary>
    public static GuildHall UpToDate(Call call)
    {
        GuildHall hall = call.Shared<GuildHall>();
        hall.DropDeletedAccounts(call);
        var residents = new GuildResidents(hall, call);

        // Seasons are closed before residents come and go, so that they count with the members that they had.
        bool isNewSeason = false;
        while (hall.EndSeason(call))
        {
            isNewSeason = true;
        }

        if (hall.visited != call.Today)
        {
            // Even a request that only reads must store this. Otherwise the day could be lived through twice, and the season be paid twice.
            call.MustStore();
            hall.visited = call.Today;
            residents.LiveThroughDay();
        }

        if (isNewSeason)
        {
            // Whoever has sailed for another guild in the last war has to be home by now.
            WarOffice.UpToDate(call);
            hall.matches = new ContestPairing(hall, call).Pair();
        }

        // The day is that of Today, which never goes back, and only the hour is the machine's. With the machine's date, residents would stop raiding when it
        // is set back.
        hall.LetResidentsRaid(call.Today.AddHours(call.Now.Hour), call);
        residents.AnswerApplicants();
        return hall;
    }

    /// <summary>The guild of the player who asks, or null. A player for whom guilds aren't open yet has none, so nothing needs to be read.</summary>
    public static Guild? OwnGuild(Call call) => call.Get<CampaignBook>().Won < UnlockStage.Guild ? null : UpToDate(call).GuildOf(call.UserKey);

    /// <summary>Counts coins that the player who asks has got as points for the guild, if there is one.</summary>
    public static void AddPoints(int coins, Call call)
    {
        if (OwnGuild(call)?.Find(call.UserKey) is { } member)
        {
            member.points += coins;
        }
    }

    public Guild? Find(int key) => guilds.Find(guild => guild.key == key);

    /// <summary>The guild of any player or resident, or null.</summary>
    public Guild? GuildOf(int player) => guilds.Find(guild => guild.Find(player) != null);

    /// <summary>Whether somebody has applied to a guild and waits for its answer.</summary>
    public bool IsApplying(int player) => guilds.Exists(guild => guild.applicants.ContainsKey(player));

    public string NameOf(int player) => GuildOf(player)?.name ?? "";

    /// <summary>
    /// Guilds that have room. Those whose members are about as far as the player who asks come first, but chance changes the order a little each day.
    /// </summary>
    public IEnumerable<Guild> Recommend(Call call)
    {
        // The most levels that chance adds to the distance between a guild and the player.
        const int MostChance = 6;
        int level = LevelOf(call.UserKey, call);
        int today = Cycles.Number(days: 1, call.Today);
        return guilds.Where(static guild => !guild.IsFull).OrderBy(Distance);

        double Distance(Guild guild)
        {
            double meanLevel = guild.members.Average(member => LevelOf(member.key, call));

            // Each guild has the same luck for the whole day.
            Random dice = Resident.Dice(today, guild.key);
            return Math.Abs(meanLevel - level) + (MostChance * dice.NextDouble());
        }
    }

    public static int LevelOf(int player, Call call) => PublicProfile.Of(player, call)?.Level ?? 1;

    /// <summary>Refuses the request if it has a flag, an emblem or a way of joining that doesn't exist.</summary>
    public static void CheckLook(int flag, int mark, int joining)
    {
        bool hasPictures = flag is >= 0 and < GuildLook.Flags && mark is >= 0 and < GuildLook.Emblems;
        if (!hasPictures || joining is not (GuildJoining.ByRequest or GuildJoining.AtOnce))
        {
            throw Refusal.NotPossible($"no guild has flag {flag}, emblem {mark} and join type {joining}");
        }
    }

    public bool IsNameTaken(string name) => guilds.Exists(guild => guild.name.Equals(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>Founds a guild, with its master as the only member.</summary>
    public Guild Create(string name, int flag, int mark, int joining, int master, Call call)
    {
        var guild = new Guild { key = ++lastKey, name = name, flag = flag, mark = mark, open = joining, founded = call.Now };
        guild.members.Add(new GuildMember { key = master, grade = GuildGrade.Master, joined = call.Now });
        guilds.ForEach(other => other.applicants.Remove(master));
        guilds.Add(guild);
        return guild;
    }

    /// <summary>Makes somebody a member, and withdraws their applications to other guilds.</summary>
    public void Admit(Guild guild, int player, Call call)
    {
        guilds.ForEach(other => other.applicants.Remove(player));
        guild.Add(player, call);
    }

    /// <summary>
    /// Takes a member out of a guild, and with them the guild's news that they haven't read. If it was the master, the member of the highest grade takes
    /// over, a resident rather than a real player. A guild without members is deleted.
    /// </summary>
    public void Remove(Guild guild, GuildMember member, Call call)
    {
        guild.members.Remove(member);
        DropNews(member.key, guild);
        guild.points += Guild.PointsOf(member, call);
        if (guild.members.Count == 0)
        {
            guilds.Remove(guild);
        }
        else if (guild.members.TrueForAll(static other => other.grade != GuildGrade.Master))
        {
            // The lower the number, the higher the grade.
            GuildMember heir = guild.members.OrderBy(static other => other.grade).ThenByDescending(static other => other.IsResident()).First();
            MakeMaster(guild, heir, member, call);
        }
    }

    /// <summary>Gives a member another grade. A new master takes the place of the old one, who becomes a plain member.</summary>
    public void Appoint(Guild guild, GuildMember member, int grade, Call call)
    {
        GuildMember master = guild.Master;
        if (grade == GuildGrade.Master)
        {
            master.grade = GuildGrade.Member;
            MakeMaster(guild, member, master, call);
            return;
        }

        member.grade = grade;
        guild.Note(GuildNews.Grade, master.key, member.key, call, grade);
        Tell(member.key, grade == GuildGrade.Member ? GuildMessage.Dismissed : GuildMessage.Appointed, guild, call);
    }

    /// <summary>Gives a guild a buff for the hours that the shop's table names.</summary>
    /// <param name="buff">The buff's place in the shop, counted from 1.</param>
    /// <param name="buyer">The member who has paid. The others are told.</param>
    public void StartBuff(Guild guild, int buff, int buyer, Call call)
    {
        int hours = call.Data.GetGuildShopData(GuildShop.Buffs, buff - 1)!.value;
        guild.buff = buff;
        guild.buffEnd = Wire.WholeSecondAfter(call.Now.AddHours(hours));
        guild.Note(GuildNews.Buff, buyer, target: 0, call);
        guild.members.FindAll(member => member.key != buyer).ForEach(member => Tell(member.key, GuildMessage.Buff, guild, call));
    }

    /// <summary>A new server has had no season, so the first one begins at once.</summary>
    public void Initialize(Call call, int owner) => raidSeason = GuildRaid.Season(call) - 1;

    /// <summary>Makes a member the master, tells them, and notes it in the guild's history.</summary>
    private void MakeMaster(Guild guild, GuildMember member, GuildMember predecessor, Call call)
    {
        member.grade = GuildGrade.Master;
        guild.Note(GuildNews.NewMaster, predecessor.key, member.key, call, member.grade);
        Tell(member.key, GuildMessage.Master, guild, call);
    }

    /// <summary>Takes players who have deleted their accounts out of all guilds and lists of applicants.</summary>
    private void DropDeletedAccounts(Call call)
    {
        bool IsDeleted(int player) => !Town.IsResident(player) && call.Accounts.Of(player) == null;
        foreach (Guild guild in guilds.ToArray())
        {
            guild.applicants.Keys.Where(IsDeleted).ToList().ForEach(player => guild.applicants.Remove(player));
            guild.members.FindAll(member => IsDeleted(member.key)).ForEach(member => Remove(guild, member, call));
        }
    }
}
