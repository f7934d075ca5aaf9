namespace Hollin.TovRPG;

/// <summary>The dungeon of the day, and the one that was chosen.</summary>
public sealed class Tov_WeekDungeonManager
{
    /// <summary>From this difficulty on a victory costs two tickets.</summary>
    private const int Hard = 2;

    /// <summary>The player's tickets for the dungeons.</summary>
    public int battleCount;

    /// <summary>The day of the chosen dungeon, from 1 for Monday. Only a start sets it, so a battle that outlasts midnight keeps its day.</summary>
    public int curWeekDay;

    /// <summary>The element of the chosen dungeon, counted from 0.</summary>
    public int selectDungeonId;

    public DateTime endtime;
    public int dungeonId;

    /// <summary>From 0.</summary>
    public int difficulty;

    public int rewardId;
    public int rewardCount;
    public int bonusId;
    public int bonusCount;

    /// <summary>The time at which the next ticket comes.</summary>
    public DateTime ticketTime;

    /// <summary>The day of the week from 1, which is Monday.</summary>
    public static int DayOf(DateTime date) => ((int)date.DayOfWeek + 6) % 7 + 1;

    /// <param name="difficulty">From 0.</param>
    public static int TicketPrice(int difficulty) => difficulty < Hard ? 1 : 2;

    /// <summary>The name that the map's template and the table of its units share.</summary>
    public static string MapName(int dungeonId, int difficulty) => $"Day_{(dungeonId * 10) + difficulty}";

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
        (curWeekDay, dungeonId, selectDungeonId, this.difficulty) = (day.day, dungeon.id, dungeon.nation - 1, difficulty);
        (rewardId, rewardCount) = (dungeon.reward[difficulty], dungeon.rewardCount[difficulty]);
        (bonusId, bonusCount) = (day.bonus[difficulty], day.bonusCount[difficulty]);
    }
}
