using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One of the four views of the guide mission's panel.</summary>
public sealed class Tov_GuideMissionInfo : Component
{
    /// <summary>What the player has to do.</summary>
    public Text info;

    public Text? count;
    public Node itemPos;
    public Text rewardCount;

    /// <summary>Only a view of type 0 shows the count. All four are of that type.</summary>
    public int type;

    /// <summary>The reward's picture. Reserved: nothing reads it.</summary>
    [State]
    public Node? itemObject;

    public void SetInfo(Tov_MissionData mission)
    {
        info.Value = mission.missionName;
        if (type == 0 && count != null)
        {
            count.Value = Format.Fraction(Math.Min(Done(mission), mission.maxCount), mission.maxCount);
        }

        itemObject = ItemIcon.Put(mission.rewardType, itemPos);
        rewardCount.Value = ItemIcon.Amount((Tov_Property)mission.rewardType, mission.rewardCount);
    }

    /// <summary>How much of the mission the player has done.</summary>
    public static int Done(Tov_MissionData mission)
    {
        if (mission.rewardEnable)
        {
            return mission.maxCount;
        }

        // The client itself knows how far some guide missions are, such as one for a hero's level. The server counts all others.
        int? progress = mission.type == MissionSheet.Guide ? GuideMissionWay.Progress(mission.id) : null;
        return progress ?? mission.curCount;
    }
}
