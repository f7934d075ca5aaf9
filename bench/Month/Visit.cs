using Hollin.TovRPG;
using Playtest;

namespace Bench.Month;

/// <summary>One of the three times a day at which the player plays for twenty minutes, from the start of the program to its end.</summary>
/// <param name="game">The game that is played.</param>
/// <param name="diary">The player's diary.</param>
/// <param name="day">The day, counted from 1.</param>
/// <param name="number">The number of the visit on its day, counted from 0.</param>
internal sealed class Visit(GameRun game, Diary diary, int day, int number)
{
    /// <summary>The number of the visit on which the player fights in the arena.</summary>
    public const int Arena = 1;

    public static readonly TimeSpan Length = TimeSpan.FromMinutes(20);

    /// <summary>The hours at which the visits begin.</summary>
    public static readonly int[] Hours = [9, 14, 20];

    /// <summary>The time that a last battle and the way home take.</summary>
    private static readonly TimeSpan LastBattle = TimeSpan.FromMinutes(1.5);

    private readonly DateTime begun = game.Now;

    /// <summary>Touches the screen for the player.</summary>
    public required Hands Hands { get; init; }

    /// <summary>
    /// Whether the player speeds battles up and goes on with the campaign until time or tickets run out. Other players fight at most nine stages a visit at
    /// normal speed, and the <see cref="Curve"/> is meant for them.
    /// </summary>
    public bool IsKeen { get; init; }

    /// <summary>Leads the player from screen to screen.</summary>
    public Ways Ways => new(Hands);

    public Diary Diary => diary;

    public bool IsFirst => day == 1 && number == 0;

    public bool IsEvening => number == Hours.Length - 1;

    /// <summary>Whether there is time for another battle. A visit ends earlier if the ones before it on the same day took too long.</summary>
    public bool HasTime
    {
        get
        {
            TimeSpan playedToday = diary.Today.Played + (game.Now - begun);
            TimeSpan allowedByNow = Length * (number + 1);
            return playedToday + LastBattle < allowedByNow;
        }
    }

    /// <summary>The habits that belong to this time of the day.</summary>
    private Habit[] Appointments => number switch
    {
        0 => [new Exploring(this), new SendingHearts(this), new VisitingGuild(this), new Climbing(this), new GoingToWar(this)],
        Arena => [new Shopping(this), new Duelling(this), new GoingToWar(this), new Collecting(this)],
        _ => [new Exploring(this), new Quarrying(this), new Raiding(this), new GoingToWar(this)],
    };

    /// <summary>The habits that collect rewards and use them to make the heroes stronger.</summary>
    private Habit[] Chores =>
    [
        new ClaimingMissions(this),
        new OpeningMail(this),
        new DrawingHeroes(this),
        new Overpowering(this),
        new RaisingHeroes(this),
        new PartingWithHeroes(this),
        new Crafting(this),
        new Arming(this),
        new Forging(this),
        new LightingLanterns(this),
    ];

    /// <summary>The habit for the place to which the guide mission leads, if there is one.</summary>
    private IEnumerable<Habit> GuideHabit
    {
        get
        {
            Habit[] known = [new Exploring(this), new Shopping(this), new Quarrying(this), new Duelling(this), new Climbing(this)];
            return known.Where(static habit => habit.Place == Wishes.Guide?.place).Take(1);
        }
    }

    public void Play()
    {
        Follow(new Arriving(this));
        Follow(Chores);
        Follow(Appointments);
        var campaign = new Campaigning(this);
        do
        {
            Follow(GuideHabit);
            Follow(campaign);
            Follow(Chores);
        }
        while (IsKeen && campaign.CanGoOn);

        Ways.ToLobby();
        diary.Today.Played += game.Now - begun;
    }

    /// <summary>Only fights in the arena.</summary>
    public void Duel() => Follow(new Arriving(this), new Duelling(this));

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
