using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One mission.</summary>
public sealed class Tov_MissionData
{
    /// <summary>List of the guide missions; the others are 0 daily, 1 weekly, 2 continuing.</summary>
    public const int Guide = 3;

    public int type;

    /// <summary>From 1.</summary>
    public int id;

    public int level;
    public int maxLevel;
    public int curCount;

    /// <summary>The reward can be claimed now.</summary>
    public bool rewardEnable;

    /// <summary>The reward was claimed.</summary>
    public bool isGetReward;

    public string title = "";
    public string missionName = "";
    public int maxCount;
    public int rewardType;
    public int rewardCount;

    /// <summary>Still counts.</summary>
    public bool isActive;

    /// <summary>A mission of one level as the server describes it. One that the tables don't know has nothing to do and nothing to give.</summary>
    public static Tov_MissionData From(int type, Tov_NetMissionList.UserMissionData row)
    {
        var mission = new Tov_MissionData { type = type, id = row.idx, level = row.level, maxLevel = 1, curCount = row.count };
        if (Tov_Data.Instance.GetMissionDataId(type, row.idx) is not { } data)
        {
            Log.Error($"Mission {row.idx} of list {type} stands in no table");
            return mission;
        }

        mission.SetData(type, data);
        mission.isGetReward = row.reward > 0;
        mission.isActive = !mission.isGetReward;
        mission.rewardEnable = mission.isActive && mission.curCount >= mission.maxCount;
        return mission;
    }

    /// <summary>A continuing mission begins again on the next level, until it has no more.</summary>
    public static Tov_MissionData FromContinuing(Tov_NetMissionList.UserMissionData row)
    {
        const int Continuing = Tov_MissionManager.Continuing, LastLevels = 10;
        var mission = new Tov_MissionData { type = Continuing, id = row.idx, level = row.level, curCount = row.count };
        Tov_Data data = Tov_Data.Instance;
        if (data.GetMissionDataId(Continuing, row.idx, row.level >= LastLevels ? row.level - 1 : row.level) is not { } found)
        {
            Log.Error($"Mission {row.idx} of level {row.level} stands in no table");
            return mission;
        }

        mission.SetData(Continuing, found);
        mission.maxLevel = data.GetMaxMissionLevel(Continuing, row.idx);
        mission.isActive = row.level < mission.maxLevel;
        mission.isGetReward = !mission.isActive;
        mission.rewardEnable = mission.isActive && mission.curCount >= mission.maxCount;
        return mission;
    }

    public void SetData(int type, MissionData.Param row)
    {
        this.type = type;
        id = row.id;
        title = Tov_Language.STR_Data(row.name);
        missionName = Tov_Language.STR_Data(row.explain);
        maxCount = row.count;
        rewardType = row.type;
        rewardCount = row.rewardCount;
    }
}
