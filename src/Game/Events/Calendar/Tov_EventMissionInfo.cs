using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One step of the lantern festival.</summary>
public sealed class Tov_EventMissionInfo : Component
{
    public Text level, missionCount, reward, curCount;
    public Picture gauge;
    public RewardCell item;

    /// <summary>The row's background while its reward waits, and the one after it was collected.</summary>
    public Node rewardBackEffect, mark;

    public Button btnGetReward;

    /// <summary>Claims the reward when the player presses its button. It gets the step's number.</summary>
    [State]
    public Action<int>? actionGetItem;

    private EventMissionData.Param step = new();

    public void SetMissionInfo(EventMissionData.Param row, int count)
    {
        step = row;
        level.Value = Format.Level(row.level);
        missionCount.Value = Tov_Language.STR("event_mission_count", Format.Number(row.count));
        reward.Value = ItemIcon.Counted(row.reward, row.rewardCount);
        gauge.Fill = Math.Min(1, (float)count / row.count);
        curCount.Value = Format.Fraction(Math.Min(count, row.count), row.count);
        Show(RewardState.Plain);
    }

    /// <summary>Shows that the reward waits.</summary>
    public void GetRewardEnable() => Show(RewardState.Ready);

    /// <summary>Shows that the reward was collected.</summary>
    public void SetMark() => Show(RewardState.Claimed);

    /// <summary>Celebrates the reward, which the page has claimed.</summary>
    public void GetReward()
    {
        SetMark();
        EventHost.Celebrate(item.Node, (Tov_Property)step.reward, step.rewardCount, SoundId.Gift);
    }

    protected override void OnCreated() => btnGetReward.Click.Add(() => actionGetItem?.Invoke(step.level));

    private void Show(RewardState state)
    {
        item.Show((Tov_Property)step.reward, step.rewardCount, state);
        rewardBackEffect.SetActive(state == RewardState.Ready);
        mark.SetActive(state == RewardState.Claimed);
        btnGetReward.Interactable = state == RewardState.Ready;
    }
}
