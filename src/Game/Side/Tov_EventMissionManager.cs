namespace Hollin.TovRPG;

/// <summary>A time-limited track: one counter, cut into steps with a reward each.</summary>
public sealed class Tov_EventMissionManager
{
    public int id;
    public int level;
    public int type;
    public DateTime startTime;
    public DateTime endTime;
    public int curCount;
    public bool eventEnable;
    public List<Tov_EventMission> eventMissions = [];
}

/// <summary>A step of a track.</summary>
public sealed class Tov_EventMission
{
    public int level;

    /// <summary>Counts at which the step begins and ends.</summary>
    public int startCount;

    public int targetCount;
    public int rewardType;
    public int rewardCount;

    /// <summary>Below 0 not reached, 0 to be claimed, above 0 claimed.</summary>
    public int rewardState;
}
