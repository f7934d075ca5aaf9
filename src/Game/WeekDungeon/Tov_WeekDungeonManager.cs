namespace Hollin.TovRPG;

/// <summary>The player's tickets for the weekday dungeons, and the dungeon that was chosen last.</summary>
public sealed class Tov_WeekDungeonManager
{
    /// <summary>The number of difficulties in which each dungeon can be fought.</summary>
    public const int Difficulties = 5;

    /// <summary>From this difficulty on, counted from 0, a victory costs two tickets.</summary>
    private const int Hard = 2;

    /// <summary>The player's tickets for the dungeons.</summary>
    public int battleCount;

    /// <summary>
    /// The day of the chosen dungeon, counted from 1 for Monday. Only a start sets it, so that a battle that outlasts midnight keeps its day.
    /// </summary>
    public int curWeekDay;

    /// <summary>The element of the chosen dungeon, counted from 0.</summary>
    public int selectDungeonId;

    /// <summary>The end of the day, when other dungeons open.</summary>
    public DateTime endtime;

    /// <summary>The id of the chosen dungeon in its table.</summary>
    public int dungeonId;

    /// <summary>The chosen difficulty, counted from 0.</summary>
    public int difficulty;

    /// <summary>The item that the chosen dungeon brings, and the number of it.</summary>
    public int rewardId, rewardCount;

    /// <summary>The item that every dungeon of the day brings on top, and the number of it.</summary>
    public int bonusId, bonusCount;

    /// <summary>The time at which the next ticket comes.</summary>
    public DateTime ticketTime;

    /// <summary>Whether the player has read, since the game was started, that skills are cast by hand in a dungeon.</summary>
    public bool knowsCasting;

    /// <summary>The day of the week, counted from 1 for Monday.</summary>
    public static int DayOf(DateTime date) => date.DayOfWeek == DayOfWeek.Sunday ? 7 : (int)date.DayOfWeek;

    /// <summary>The number of tickets that a victory costs.</summary>
    /// <param name="difficulty">The difficulty, counted from 0.</param>
    public static int TicketPrice(int difficulty) => difficulty < Hard ? 1 : 2;

    /// <summary>The name that the map's template and the table of its units share, such as "Day_32" for dungeon 3 at its third difficulty.</summary>
    public static string MapName(int dungeonId, int difficulty) => $"Day_{dungeonId}{difficulty}";

    /// <summary>Takes over the player's tickets and the end of the day.</summary>
    public void SetInfo(Tov_NetWeekDungeonInfo.ResultInfo answer)
    {
        endtime = Wire.ReadTime(answer.UserDailyDungeonEndTime);
        if (answer.UserDailyDungeon is { } info)
        {
            battleCount = info.daily_dungeon_ticket;
            ticketTime = Wire.ReadTime(info.daily_dungeon_ticket_dt);
        }
    }

    /// <summary>Remembers which dungeon is fought next, and what it brings.</summary>
    public void Choose(WeekDungeonData.Param day, WeekDungeonInfo.Param dungeon, int difficulty)
    {
        curWeekDay = day.day;
        dungeonId = dungeon.id;
        selectDungeonId = dungeon.nation - 1;
        this.difficulty = difficulty;
        rewardId = dungeon.reward[difficulty];
        rewardCount = dungeon.rewardCount[difficulty];
        bonusId = day.bonus[difficulty];
        bonusCount = day.bonusCount[difficulty];
    }
}
