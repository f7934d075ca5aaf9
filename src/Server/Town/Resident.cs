namespace Hollin.TovRPG.Server;

/// <summary>
/// What chance decides about a resident. Each has random numbers of its own, see <see cref="Resident.Dice(ResidentChance, int)"/>. Only the last pieces of
/// equipment, days, seasons and luck share some numbers, which nobody can notice.
/// </summary>
internal enum ResidentChance
{
    VisitMinutes = 0,
    Diligence = 1,

    /// <summary>For each tower.</summary>
    TowerPace = 2,
    ArenaSkill = 10,
    RaidHour = 20,

    /// <summary>For each place in the squad.</summary>
    SquadHero = 100,

    /// <summary>For each piece of the squad.</summary>
    Equipment = 200,

    /// <summary>For each day.</summary>
    Raids = 1000,

    /// <summary>For each season.</summary>
    PastSeason = 1000,

    /// <summary>For each turn of the luck.</summary>
    ArenaLuck = 3000,
}

/// <summary>
/// A resident: one of the other players, whom the server makes up. Some play an hour a day and others much less, and they are as far in the game as that
/// brings them.
/// </summary>
internal sealed class Resident
{
    /// <summary>The days after which a resident has unlocked the first tower.</summary>
    private const int DaysToTower = 4;

    /// <summary>
    /// The most hours for which a resident is online each day, which is longer than the hour of play. Each stays for up to an hour less.
    /// </summary>
    private const int HoursOnline = 5;

    public int key;
    public string name = "";

    /// <summary>The first day on which the resident has played.</summary>
    public DateTime born;

    /// <summary>The number of the house in which the resident lives, from 1. Residents from an earlier version have none.</summary>
    public int house;

    /// <summary>How much the resident plays, as a part of an hour a day. It is 0 for those from an earlier version.</summary>
    public float diligence;

    /// <summary>The number from which everything follows that is decided by chance about the resident.</summary>
    public int seed;

    /// <summary>The picture: a hero's id.</summary>
    public int profile;

    /// <summary>The number of real players who are friends with this resident. If there is one, the resident never leaves the town.</summary>
    public int friends;

    /// <summary>The time at which the resident was last online in a war that is over.</summary>
    public DateTime sailed;

    /// <summary>What fights with real players have changed on the resident's score in the arena, and the season in which they took place.</summary>
    public int duelPoints, duelSeason;

    /// <summary>The last day on which somebody asked about the squad, its power on that day, and how well it does in duels for it.</summary>
    private (DateTime Day, int Power, float DuelFactor) measured;

    public int Days(Call call) => Math.Max(0, (call.Today - born).Days);

    public bool IsOnline(DateTime time) => born <= time && EndOfVisit(time) > time;

    /// <summary>The time at which the resident was last online.</summary>
    public DateTime SeenAt(Call call)
    {
        DateTime now = call.Now;
        DateTime end = new[] { EndOfVisit(now), sailed }.Max();
        return end < now ? end : now;
    }

    /// <summary>The number of days that somebody with an hour a day needs to come as far as the resident was on a day.</summary>
    public float DaysPlayed(DateTime day) => Math.Max(0, (day.Date - born).Days) * (diligence > 0 ? diligence : Variation(ResidentChance.Diligence));

    /// <summary>How far the resident has come.</summary>
    public ProgressCurve.Param Progress(Call call) => call.Table<ProgressCurve>().At(DaysPlayed(call.Today));

    /// <summary>
    /// About how strong the squad is: the usual power of somebody who is as far in the game. Whoever compares all residents asks for this, since making up
    /// all their squads would take too long.
    /// </summary>
    public int UsualPower(Call call) => Progress(call).power;

    /// <summary>The power of the squad, as players see it. It changes once a day, and is kept until then, since lists show it for many residents.</summary>
    public int Power(Call call) => Measure(call).Power;

    /// <inheritdoc cref="SquadRules.DuelFactor"/>
    public float DuelFactor(Call call) => Measure(call).DuelFactor;

    /// <summary>The highest floor of a tower that was cleared before today, and the time at which it was. Without one the floor is 0.</summary>
    public (int Floor, DateTime Time) TowerRecord(int tower, Call call) => Climb(tower)
        .TakeWhile(time => time < call.Today)
        .Take(call.Data.MaxFloor(tower))
        .Select(static (time, index) => (index + 1, time))
        .LastOrDefault();

    /// <summary>What fights with real players have changed on the score in the arena in the season of a day.</summary>
    public int DuelPoints(DateTime day) => duelSeason == ArenaSeasons.Number(day) ? duelPoints : 0;

    /// <summary>Notes what a fight with a real player has changed on the score in the arena.</summary>
    public void AddDuelPoints(int points, DateTime day)
    {
        duelPoints = DuelPoints(day) + points;
        duelSeason = ArenaSeasons.Number(day);
    }

    /// <summary>A factor between 0.9 and 1.1 that stays the same for this resident and this use.</summary>
    public float Variation(ResidentChance what, int number = 0) => 0.9f + (0.2f * Dice(what, number).NextSingle());

    /// <summary>Random numbers that are always the same for this resident and this use.</summary>
    /// <param name="number">The tower, the day or whatever else it is decided for.</param>
    public Random Dice(ResidentChance what, int number = 0) => Dice(seed, (int)what + number);

    /// <summary>Random numbers that are the same in every run for the same two numbers, unlike those from the system's hash codes.</summary>
    public static Random Dice(int one, int other) => new(unchecked((one * 397) ^ (other * 7919)));

    /// <summary>The end of the resident's latest visit, which began with the daily raid.</summary>
    private DateTime EndOfVisit(DateTime now)
    {
        DateTime today = now.Date.AddHours(GuildRaid.HourOf(this));
        DateTime begin = today > now ? today.AddDays(-1) : today;
        int minutesLess = Dice(ResidentChance.VisitMinutes).Next(60);
        return begin.AddHours(HoursOnline).AddMinutes(-minutesLess);
    }

    /// <summary>The times at which the resident clears the floors of a tower, without an end.</summary>
    private IEnumerable<DateTime> Climb(int tower)
    {
        // Each element's tower is unlocked by a floor of the first tower.
        DateTime time = tower == 0
            ? born.AddDays(DaysToTower / (diligence > 0 ? diligence : 1))
            : Climb(tower: 0).ElementAt((tower * TowerBook.FloorsForElement) - 1);
        if (!TowerBook.IsOpen(tower, time))
        {
            time = Cycles.FirstDay(Cycles.Week, Cycles.Number(Cycles.Week, time) + 1);
        }

        var floor = TimeSpan.FromDays(1 / Pace(tower));
        while (true)
        {
            // A tower that closes meanwhile is open again a week later.
            time += floor;
            time += TowerBook.IsOpen(tower, time) ? TimeSpan.Zero : TimeSpan.FromDays(Cycles.Week);
            yield return time;
        }
    }

    /// <summary>
    /// The floors that the resident clears in a day on which the tower is open. Only a few are so quick that they reach the top before they move away. The
    /// element towers, which are closed every other week, get more of the days that are left. Residents from an earlier version keep their old pace, from which
    /// the times of their floors follow.
    /// </summary>
    private double Pace(int tower)
    {
        // Most residents play less than the hour a day for which the numbers below were chosen.
        const double Eagerness = 1.25;
        (double slowest, double quickest) = tower == 0 ? (0.15, 0.66) : (0.3, 1);
        double luck = Dice(ResidentChance.TowerPace, tower).NextDouble();
        return diligence > 0 ? Eagerness * diligence * double.Lerp(slowest, quickest, luck) : double.Lerp(slowest, quickest, luck * luck);
    }

    private (DateTime Day, int Power, float DuelFactor) Measure(Call call)
    {
        if (measured.Day != call.Today)
        {
            var squad = SquadProfile.Of(this, call);
            measured = (call.Today, squad.Power, squad.DuelFactor);
        }

        return measured;
    }
}
