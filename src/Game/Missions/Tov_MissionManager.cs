namespace Hollin.TovRPG;

/// <summary>Lists of missions as callers and the wire number them; the manager's lists count from 0.</summary>
public enum MissionType
{
    Daily = 1,
    Week = 2,
    Continue = 3,
    Guide = 4,
}

/// <summary>The player's missions: daily, weekly and continuing ones, and the one that guides newcomers.</summary>
public sealed partial class Tov_MissionManager
{
    /// <summary>For each list, whether a reward can be claimed.</summary>
    public bool[] isGetReward = new bool[3];

    /// <summary>A list is missing until the server has sent it. The mission with id n stands at n - 1.</summary>
    public List<Tov_MissionData>?[] missionDatas = new List<Tov_MissionData>?[3];

    public Tov_MissionData guideMissionData = new();

    /// <summary>Ends of the day and of the week.</summary>
    public DateTime[] endTime = new DateTime[2];

    public bool missionListLoad;

    /// <summary>Skills cast by hand, heroes lost and bosses beaten since the last report.</summary>
    public int heroSkill;

    public int killHero;
    public int killBoss;

    /// <summary>Replaces the daily (0) or the weekly (1) list.</summary>
    public void SetMissions(int list, IEnumerable<Tov_NetMissionList.UserMissionData> rows) =>
        missionDatas[list] = [.. rows.Select(row => Tov_MissionData.From(list, row))];
}
