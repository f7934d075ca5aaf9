using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>Takes the rewards of the guide mission and of the daily, weekly and continuing missions.</summary>
internal sealed class ClaimingMissions(Visit visit) : Habit(visit)
{
    private static Tov_MissionManager Missions => Player.missionManager;

    public override void Follow()
    {
        while (Missions.guideMissionData is { rewardEnable: true } done)
        {
            // The reward brings the next mission. The last one stays, but is marked as paid.
            Tov_GuideMissionPanel panel = Ways.ToLobby().guideMissionPanel;
            Hands.TapUntil(
                "the guide mission's reward",
                () => Hands.Find("guideMission/done/go"),
                () => Missions.guideMissionData != done || done.isGetReward);
            Visit.Diary.CountMission(done);

            // The next mission comes after the flourish, and may be done already.
            Hands.Await("the next guide mission", () => !panel.rewardEffect.ActiveSelf || panel.newMission.ActiveSelf);
        }

        for (int list = 0; list < Missions.missionDatas.Length; list++)
        {
            if (Missions.CheckMissionClear(list))
            {
                Claim(list);
            }
        }
    }

    private void Claim(int list)
    {
        Tov_MissionUI panel = Ways.FromLobby<Tov_MissionUI>("missions");
        Ways.Select(panel.tabs, list);
        while (Missions.GeMissionData(list)!.Find(static mission => mission.rewardEnable) is { } done)
        {
            Visit.Diary.CountMission(done);
            Hands.TapCell<Tov_MissionUIItem>(panel.items, row => row.index.Value == Format.Number(done.id), "claim");
            Hands.Settle();
        }
    }
}
