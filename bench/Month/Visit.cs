using Hollin.TovRPG;
using Playtest;

namespace Bench.Month;

/// <summary>One of the day's three sittings of twenty minutes, from the start of the program to its end.</summary>
internal sealed class Visit(GameRun game, Diary diary, int day, int number)
{
    public static readonly TimeSpan Length = TimeSpan.FromMinutes(20);

    /// <summary>The hours at which the visits begin.</summary>
    public static readonly int[] Hours = [9, 14, 20];

    /// <summary>A stage and the way home take about so long.</summary>
    private static readonly TimeSpan LastErrands = TimeSpan.FromMinutes(1.5);

    private readonly DateTime begun = game.Now;

    public required Hands Hands { get; init; }

    /// <summary>The curve is meant for nine stages a visit, watched at normal speed. A keen player speeds them up and goes on until time or tickets run out.</summary>
    public bool IsKeen { get; init; }

    public Ways Ways => new(Hands);

    public Diary Diary => diary;

    public bool IsFirst => day == 1 && number == 0;

    public bool IsEvening => number == Hours.Length - 1;

    /// <summary>What an earlier visit of the day took too much or too little counts too.</summary>
    public bool HasTime => diary.Today.Played + (game.Now - begun) + LastErrands < Length * (number + 1);

    /// <summary>The modes that have their time in this visit.</summary>
    private Habit[] Appointments => number switch
    {
        0 => [new Exploring(this), new SendingHearts(this), new VisitingGuild(this), new Climbing(this), new GoingToWar(this)],
        1 => [new Shopping(this), new Duelling(this), new GoingToWar(this), new Collecting(this)],
        _ => [new Exploring(this), new Quarrying(this), new Raiding(this), new GoingToWar(this)],
    };

    /// <summary>Taking what has come and turning it into strength.</summary>
    private Habit[] Chores =>
    [
        new ClaimingMissions(this), new OpeningMail(this), new Drawing(this), new Overpowering(this), new RaisingHeroes(this), new PartingWithHeroes(this),
        new Crafting(this), new Arming(this), new Forging(this), new LightingLanterns(this),
    ];

    /// <summary>The mode to which the guide mission leads.</summary>
    private IEnumerable<Habit> Errand => new Habit[] { new Exploring(this), new Shopping(this), new Quarrying(this), new Duelling(this), new Climbing(this) }
        .Where(static habit => habit.Place == Wishes.Guide?.place).Take(1);

    public void Play()
    {
        Follow(new Arriving(this));
        Follow(Chores);
        Follow(Appointments);
        var campaign = new Campaigning(this);
        do
        {
            Follow(Errand);
            Follow(campaign);
            Follow(Chores);
        }
        while (IsKeen && campaign.CanGoOn);

        Ways.ToLobby();
        diary.Today.Played += game.Now - begun;
    }

    private void Follow(params IEnumerable<Habit> habits)
    {
        foreach (Habit habit in habits.Where(static habit => Tov_UserInfo.Instance.scenarioManager.CurOpenStage >= habit.OpensAfter))
        {
            DateTime start = game.Now;
            habit.Follow();
            diary.CountTime(habit.GetType().Name, game.Now - start);
        }
    }
}
