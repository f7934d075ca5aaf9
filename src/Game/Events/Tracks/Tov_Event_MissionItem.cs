using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One step of a track: the stretch of the way that leads to it, and its reward.</summary>
public sealed class Tov_Event_MissionItem : Component
{
    public Picture gauge;
    public Text targetCount, rewardName;
    public RewardCell rewardIcon;
    public Button btnReward;

    /// <summary>The card's background while its reward waits, and the one after it was collected.</summary>
    public Node itemEnable, getIcon;

    /// <summary>Takes presses on a card whose reward can't be claimed, and tells the player why.</summary>
    public Node why;

    /// <summary>The marker on the way, with the player's count. The popup shows it on one step only.</summary>
    public Node countObject;

    public Text count;

    /// <summary>Runs when the reward is claimed, and gets the step's number.</summary>
    [State]
    public Action<int>? actionReward;

    private Tov_EventMission step = new();

    public void SetMissionItem(Tov_EventMission mission, int curCount)
    {
        step = mission;
        int length = Math.Max(1, mission.targetCount - mission.startCount);
        gauge.Fill = Math.Clamp((float)(curCount - mission.startCount) / length, 0, 1);
        Place marker = countObject.UsePlace();
        marker.AnchorMin = marker.AnchorMax = marker.AnchorMin with { X = gauge.Fill };
        count.Value = Format.Number(curCount);
        targetCount.Value = Format.Number(mission.targetCount);
        rewardName.Value = ItemIcon.Name(mission.rewardType);
        Show(mission.rewardState switch { < 0 => RewardState.Plain, 0 => RewardState.Ready, _ => RewardState.Claimed });
    }

    /// <summary>Celebrates the reward, which the popup has claimed.</summary>
    public void GetReward()
    {
        Show(RewardState.Claimed);
        EventHost.Celebrate(rewardIcon.Node, (Tov_Property)step.rewardType, step.rewardCount);
    }

    public void TellWhyNot() =>
        Popups.Refuse(Tov_Language.STR(getIcon.ActiveSelf ? MessageKey.RewardAlreadyCollected : MessageKey.MissionIsNotComplete));

    protected override void OnCreated() => btnReward.Click.Add(() => actionReward?.Invoke(step.level));

    private void Show(RewardState state)
    {
        rewardIcon.Show((Tov_Property)step.rewardType, step.rewardCount, state);
        itemEnable.SetActive(state == RewardState.Ready);
        getIcon.SetActive(state == RewardState.Claimed);
        btnReward.Interactable = state == RewardState.Ready;
        why.SetActive(state != RewardState.Ready);
    }
}
