using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A guild mission with its progress. Guilds have no missions, so nothing opens it.</summary>
public abstract class GuildMissionPopup : Tov_Popup
{
    public Text mission, missionInfo, remainTime, percent, rewardCount;
    public Picture gauge;

    /// <summary>The mark at the end of the gauge's filled part.</summary>
    public Node gaugeObject;

    /// <summary>The sign of a completed mission.</summary>
    public Node compImage;

    [State]
    public Tov_GuildMission missionData;

    /// <summary>The place of the mission's numbers in the lists of its table's row: 0 for the daily mission, 1 for the weekly one.</summary>
    protected abstract int Period { get; }

    public override void SetPopup()
    {
        GuildMissionData.Param row = missionData.missionData!;
        int goal = row.count[Period];
        mission.Value = $"{Tov_Language.STR_Data(row.name)} {Format.Fraction(missionData.curCount, goal)}";
        missionInfo.Value = Tov_Language.STR_Data(row.explain);
        rewardCount.Value = Format.Gain(row.rewardcount[Period]);
        remainTime.Value = $"{Tov_Language.STR("value_remain_Time")} {Format.TimeLeft(missionData.remainTime)}";
        gauge.Fill = Tov_BattleGuild.Part(missionData.curCount, goal);
        percent.Value = $"{(int)(gauge.Fill * 100)}%";
        Place marker = gaugeObject.UsePlace();
        marker.Position = marker.Position with { X = gauge.Fill * gauge.Node.UsePlace().Area.Size.X };
        compImage.SetActive(missionData.curCount >= goal);
    }
}

/// <summary>The daily mission.</summary>
public sealed class Tov_Popup_GuildMissionToday : GuildMissionPopup
{
    protected override int Period => 0;
}

/// <summary>The weekly mission.</summary>
public sealed class Tov_Popup_GuildMissionWeek : GuildMissionPopup
{
    protected override int Period => 1;
}
