using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One mission.</summary>
/// <remarks>
/// Three fields say how it stands:
/// <list type="bullet">
/// <item>While the player has yet to do it, only <see cref="isActive"/> is set.</item>
/// <item>While its reward waits, <see cref="rewardEnable"/> is set too. A guide mission that is done during play isn't active any more then.</item>
/// <item>
/// After the reward was taken, only <see cref="isGetReward"/> is set. A continuing mission stays active too if the server says that its reward was taken
/// earlier, until the next list tells its level.
/// </item>
/// </list>
/// </remarks>
public sealed class Tov_MissionData
{
    /// <summary>The list that it stands in: a <see cref="MissionSheet"/>.</summary>
    public int type;

    /// <summary>The mission's id in its list, counted from 1.</summary>
    public int id;

    /// <summary>The number of levels that were rewarded.</summary>
    public int level;

    /// <summary>The number of levels that there are. Only continuing missions have more than one.</summary>
    public int maxLevel;

    /// <summary>How much the player has done of <see cref="maxCount"/>.</summary>
    public int curCount;

    /// <summary>Whether the mission still counts what the player does.</summary>
    public bool isActive;

    /// <summary>Whether the reward can be claimed now.</summary>
    public bool rewardEnable;

    /// <summary>Whether the reward was claimed.</summary>
    public bool isGetReward;

    /// <summary>The mission's short name. Reserved: nothing shows it.</summary>
    public string title = "";

    /// <summary>What players read of the mission.</summary>
    public string missionName = "";

    /// <summary>What the mission counts.</summary>
    public MissionEvent counted;

    /// <summary>What must be reached for the reward.</summary>
    public int maxCount;

    /// <summary>The reward's item.</summary>
    public int rewardType;
    public int rewardCount;

    /// <summary>Reads a mission of one level from an answer. One that the tables don't know has nothing to do and nothing to give.</summary>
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

    /// <summary>Reads a continuing mission from an answer. It begins again on the next level, until it has no more, and then shows the last one.</summary>
    public static Tov_MissionData FromContinuing(Tov_NetMissionList.UserMissionData row)
    {
        const int Continuing = MissionSheet.Continuing;
        var mission = new Tov_MissionData { type = Continuing, id = row.idx, level = row.level, curCount = row.count };
        Tov_Data data = Tov_Data.Instance;
        int levels = data.GetMaxMissionLevel(Continuing, row.idx);
        if (data.GetMissionDataId(Continuing, row.idx, Math.Min(row.level, levels - 1)) is not { } found)
        {
            Log.Error($"Mission {row.idx} of level {row.level} stands in no table");
            return mission;
        }

        mission.SetData(Continuing, found);
        mission.maxLevel = levels;
        mission.isActive = row.level < levels;
        mission.isGetReward = !mission.isActive;
        mission.rewardEnable = mission.isActive && mission.curCount >= mission.maxCount;
        return mission;
    }

    /// <summary>Takes over what the table says about the mission.</summary>
    public void SetData(int type, MissionData.Param row)
    {
        this.type = type;
        id = row.id;
        title = Tov_Language.STR_Data(row.name);
        missionName = Tov_Language.STR_Data(row.explain);
        counted = row.counted;
        maxCount = row.count;
        rewardType = row.type;
        rewardCount = row.rewardCount;
    }
}
