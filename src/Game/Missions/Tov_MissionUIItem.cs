using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One row of the mission panel.</summary>
public sealed class Tov_MissionUIItem : Component
{
    private static readonly string[] ListNames = ["daily", "weekly", "continue"];

    /// <summary>Takes the reward too, once it can be had. Before that only the reward itself answers a press.</summary>
    public Button wholeRow;

    public Picture icon;
    public Text index, missionName, count;

    /// <summary>Says after which stage of the campaign the player can begin, if that stage is still to come.</summary>
    public Text opensAfter;

    public Picture gauge;

    /// <summary>Covers the gauge in another colour once the count is reached.</summary>
    public Node fullGauge;
    public RewardCell reward;

    /// <summary>The row's grounds while its reward waits and after it was collected.</summary>
    public Node ready, complete;

    private Action? claim;

    /// <param name="mission">What the row shows.</param>
    /// <param name="actionReward">Gets the mission's id when the reward is pressed.</param>
    public void SetMissionItem(Tov_MissionData mission, Action<int> actionReward)
    {
        claim = () => actionReward(mission.id);
        icon.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", $"mission-{ListNames[mission.type]}-{mission.id}");
        index.Value = Format.Number(mission.id);
        missionName.Value = mission.missionName;

        // What lies beyond the goal matters only where it counts for a next level.
        bool hasLevels = mission.maxLevel > 1;
        int shownCount = hasLevels ? mission.curCount : Math.Min(mission.curCount, mission.maxCount);
        count.Value = Format.Fraction(shownCount, mission.maxCount);
        gauge.Fill = Math.Min(1, (float)mission.curCount / Math.Max(1, mission.maxCount));
        opensAfter.Value = "";
        if (UnlockStage.Of(mission.counted) is { } stage && !Tov_WorldMenuUI.IsOpen(stage))
        {
            opensAfter.Value = Tov_Language.STR("value_menu_mission_after", Format.Number(stage));
        }

        fullGauge.SetActive(mission.curCount >= mission.maxCount);
        wholeRow.Interactable = mission.rewardEnable;
        ready.SetActive(mission.rewardEnable);
        complete.SetActive(mission.isGetReward);
        RewardState state = mission switch
        {
            { isGetReward: true } => RewardState.Claimed,
            { rewardEnable: true } => RewardState.Ready,
            _ => RewardState.Plain,
        };
        reward.Show((Tov_Property)mission.rewardType, mission.rewardCount, state);
    }

    public void OnReward() => claim?.Invoke();
}
