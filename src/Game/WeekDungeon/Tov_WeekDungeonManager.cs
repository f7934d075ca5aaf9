namespace Hollin.TovRPG;

/// <summary>The dungeon of the day, and the one that was chosen.</summary>
public sealed class Tov_WeekDungeonManager
{
    /// <summary>Tickets.</summary>
    public int battleCount;

    /// <summary>From 1, Monday.</summary>
    public int curWeekDay;

    /// <summary>Element of the chosen dungeon, from 0.</summary>
    public int selectDungeonId;

    public DateTime endtime;
    public int dungeonId;

    /// <summary>From 0.</summary>
    public int difficulty;

    public int rewardId;
    public int rewardCount;
    public int bonusId;
    public int bonusCount;

    /// <summary>When the next ticket comes.</summary>
    public DateTime ticketTime;
}
