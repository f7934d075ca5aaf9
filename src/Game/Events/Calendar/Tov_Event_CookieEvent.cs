using Stagecraft;
using FestivalStep = Hollin.TovRPG.EventMissionData.Param;

namespace Hollin.TovRPG;

/// <summary>The lantern festival's page: cleared stages bring lanterns, and each step pays for a number of them.</summary>
public sealed class Tov_Event_CookieEvent : Tov_GamEventPage
{
    public CellList missionInfos;
    public Text curMissionCount;
    public Countdown remainTime;

    [State]
    public List<FestivalStep> eventMissionList = [];

    /// <summary>What the player has done there.</summary>
    private Tov_GameEventManager.EventMissionData Festival => (Tov_GameEventManager.EventMissionData)eventData;

    public override void InitPanel() => eventMissionList = EventTables.FestivalSteps;

    public override void Open()
    {
        base.Open();
        ShowSteps();
        missionInfos.ScrollTo(Math.Max(0, eventMissionList.FindIndex(step => !Festival.IsClaimed(step))));
    }

    /// <summary>Answers a press on a step's reward.</summary>
    public void GetReward(int level)
    {
        if (eventMissionList.Find(step => step.level == level) is { } row && Festival.CanClaim(row))
        {
            RequestReward(level);
        }
    }

    /// <summary>
    /// Claims a step's reward. Steps count from 1. If the server has sent the reward before and its answer was lost, the step now shows as claimed too.
    /// </summary>
    public void RequestReward(int level) => this.Ask(
        new Tov_NetEventMissionReward { data = new() { reward_no = level } },
        apply: answer => MarkClaimed(answer.reward_no),
        show: answer => ResultReward(answer.reward_no),
        known: new()
        {
            [Tov_NetErrorCode.ALREADY_REWARD] = () =>
            {
                MarkClaimed(level);
                ResultReward(level);
            },
        },
        quiet: true);

    private void MarkClaimed(int level)
    {
        Festival.reward[level - 1] = 1;
        Tov_LobbyUI.InstanceOrNone?.ShowEventMarks();
    }

    /// <summary>Shows that the reward has been claimed. The row's own GetReward only celebrates it.</summary>
    private void ResultReward(int level)
    {
        missionInfos.Cells<Tov_EventMissionInfo>().ElementAtOrDefault(level - 1)?.GetReward();
        eventUI.ShowMarks();
    }

    private void ShowSteps()
    {
        curMissionCount.Value = Format.Number(Festival.count);
        missionInfos.Show(eventMissionList, (Tov_EventMissionInfo row, FestivalStep step) =>
        {
            row.actionGetItem = GetReward;
            row.SetMissionInfo(step, Festival.count);
            if (Festival.IsClaimed(step))
            {
                row.SetMark();
            }
            else if (Festival.CanClaim(step))
            {
                row.GetRewardEnable();
            }
        });

        if (Festival.IsOver)
        {
            // No reward can be claimed any more, so the festival's red marks go out.
            remainTime.Stop(Tov_Language.STR("value_event_end"));
            eventUI.ShowMarks();
            Tov_LobbyUI.InstanceOrNone?.ShowEventMarks();
        }
        else
        {
            remainTime.Run(Wire.ReadTime(Festival.endData), static left => Tov_Language.STR("value_event_endtime", left), EndFestival);
        }
    }

    private void EndFestival()
    {
        if (eventMissionList.FindAll(Festival.IsWaiting) is { Count: > 0 } rest)
        {
            rest.ForEach(step => Festival.reward[step.level - 1] = 1);
            EventHost.TellRest();
        }

        ShowSteps();
    }
}
