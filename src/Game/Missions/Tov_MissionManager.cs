namespace Hollin.TovRPG;

/// <summary>
/// The lists of missions as requests number them, from 1. The tables and the client's own lists count from 0: see <see cref="MissionSheet"/>.
/// </summary>
public enum MissionType
{
    Daily = 1,
    Week = 2,
    Continue = 3,
    Guide = 4,
}

public static class MissionTypes
{
    /// <summary>The same list as a <see cref="MissionSheet"/>.</summary>
    public static int Sheet(this MissionType type) => (int)type - 1;
}

/// <summary>The player's missions: daily, weekly and continuing ones, and the one that guides newcomers.</summary>
public sealed partial class Tov_MissionManager
{
    /// <summary>
    /// Whether a reward waits in each list, by <see cref="MissionSheet"/>. In a single mission the same name has another meaning: its reward was taken.
    /// </summary>
    public bool[] isGetReward = new bool[3];

    /// <summary>The lists by <see cref="MissionSheet"/>; null until the server has sent them. The mission with id n stands at n - 1.</summary>
    public List<Tov_MissionData>?[] missionDatas = new List<Tov_MissionData>?[3];

    public Tov_MissionData guideMissionData = new();

    /// <summary>When the day and the week end, and their lists begin anew.</summary>
    public DateTime[] endTime = new DateTime[2];

    /// <summary>Whether the lists have come. While they are asked for again it is false.</summary>
    public bool missionListLoad;

    /// <summary>The skills that the player cast by hand since the last report. They are counted only while the guide mission asks for them.</summary>
    public int heroSkill;

    /// <summary>The heroes who have fallen since the last report. Those of both sides count.</summary>
    public int killHero;

    /// <summary>The bosses beaten since the last report. Those of the guild's raid don't count.</summary>
    public int killBoss;

    /// <summary>Replaces a list.</summary>
    /// <param name="list"><see cref="MissionSheet.Daily"/> or <see cref="MissionSheet.Weekly"/>.</param>
    /// <param name="rows">The missions as the server sends them.</param>
    public void SetMissions(int list, IEnumerable<Tov_NetMissionList.UserMissionData> rows) =>
        missionDatas[list] = [.. rows.Select(row => Tov_MissionData.From(list, row))];
}
