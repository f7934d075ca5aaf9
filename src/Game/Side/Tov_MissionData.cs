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
