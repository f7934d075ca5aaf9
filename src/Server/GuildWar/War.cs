namespace Hollin.TovRPG.Server;

/// <summary>All wars of guilds with real players in them, by guild.</summary>
[Stored("wars")]
internal sealed class WarOffice
{
    public Dictionary<int, War> wars = [];

    /// <summary>The war that a guild fights now, or the last one that it fought.</summary>
    public static War? Of(Guild guild, Call call)
    {
        WarOffice office = call.Shared<WarOffice>();
        var clock = WarClock.Now(call);
        War? war = office.wars.GetValueOrDefault(guild.key);
        if (clock.Phase == Tov_GuildWarManager.WarState.war && war?.season != clock.Season)
        {
            office.wars[guild.key] = war = War.Begin(guild, clock, call);
        }

        return war;
    }
}

/// <summary>A war between a guild and one of residents. Its members are those of its first hour.</summary>
internal sealed class War
{
    /// <summary>Cells of the map each way.</summary>
    public const int Size = 40;

    /// <summary>Columns in which each side begins.</summary>
    private const int Harbour = 3;

    private const double Length = 24;

    public int season;
    public DateTime begun;
    public int enemy;
    public List<Ship> ours = [];
    public List<Ship> theirs = [];
    public List<Tov_NetGuildWarFieldInfo.LogData> log = [];

    public static War Begin(Guild guild, WarClock clock, Call call)
    {
        var hall = GuildHall.Of(call);
        List<Guild> ranking = hall.Ranking(call);
        int rank = ranking.IndexOf(guild);
        Guild enemy = ranking.Where(other => other != guild && Town.IsResident(other.Master.key)).MinBy(other => Math.Abs(ranking.IndexOf(other) - rank))
            ?? throw new InvalidDataException("There is no guild to fight.");
        return new War
        {
            season = clock.Season,
            begun = clock.Start,
            enemy = enemy.key,
            ours = [.. guild.members.Select((member, place) => New(member, place, 0, call))],
            theirs = [.. enemy.members.Select((member, place) => New(member, place, Size - Harbour, call))],
        };
    }

    public double Hours(Call call) => Math.Clamp((call.Now - begun).TotalHours, 0, Length);

    public Ship Mine(Call call) => ours.Find(ship => ship.key == call.UserKey) ?? throw new Refusal(Tov_NetErrorCode.NOT_GUILD_MEMBER, "the player came after the war began");

    public int Score(List<Ship> side, Call call) => side.Sum(ship => ship.Score(Hours(call), call));

    public bool IsWon(Call call) => Score(ours, call) >= Score(theirs, call);

    public bool IsTaken(int x, int y, Call call) =>
        ours.Exists(ship => ship.Place(Hours(call), true, call) == (x, y)) || theirs.Exists(ship => ship.Place(Hours(call), false, call) == (x, y));

    /// <summary>A ship of the other side next to the player's, or a refusal.</summary>
    public Ship RequireNear(int key, Call call)
    {
        (int x, int y) = Mine(call).Place(Hours(call), true, call);
        return theirs.Find(ship => ship.key == key) is { } ship
            && ship.Place(Hours(call), false, call) is var place && Math.Abs(place.X - x) <= 1 && Math.Abs(place.Y - y) <= 1
            ? ship
            : throw Refusal.NotPossible($"{key} is out of reach");
    }

    public void Note(Tov_GuildWarLog.ActionType action, string target, int number, Call call)
    {
        const int Lines = 50;
        log.Add(new()
        {
            action_type = (int)action,
            act_user_key = call.UserKey,
            act_user_name = call.Account.Nickname,
            target_user_name = target,
            action_param = number,
            create_date = Wire.WriteTime(call.Now),
        });
        log.RemoveRange(0, Math.Max(0, log.Count - Lines));
    }

    public MatchData Row(Guild guild, Call call)
    {
        var hall = GuildHall.Of(call);
        Guild? other = hall.Find(enemy);
        return new MatchData
        {
            idx = season,
            season_idx = season,
            my_guild_key = guild.key,
            my_name = guild.name,
            my_flag = guild.flag,
            my_mark = guild.mark,
            my_lv = guild.Level(call),
            my_score = Score(ours, call),
            my_bp = guild.members.Sum(member => GuildHall.PowerOf(member.key, call)),
            enemy_guild_key = enemy,
            enemy_name = other?.name ?? "",
            enemy_flag = other?.flag ?? 0,
            enemy_mark = other?.mark ?? 0,
            enemy_lv = other?.Level(call) ?? 1,
            enemy_score = Score(theirs, call),
            enemy_bp = other?.members.Sum(member => GuildHall.PowerOf(member.key, call)) ?? 0,
            winner_guild_key = Hours(call) < Length ? 0 : IsWon(call) ? guild.key : enemy,
        };
    }

    /// <summary>Each in a cell of his own.</summary>
    private static Ship New(GuildMember member, int place, int firstColumn, Call call) =>
        new() { key = member.key, x = firstColumn + (place % Harbour), y = ((place / Harbour * 4) + call.Random.Next(4)) % Size };
}
