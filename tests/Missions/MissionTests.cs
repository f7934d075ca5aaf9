using System.Text.Json;
using Hollin.TovRPG;
using Tests.Lobby;
using Xunit;

namespace Tests.Missions;

public sealed class MissionTests : IDisposable
{
    private const string Done = """{"result": 1, "data": {}}""";

    /// <summary>The new counts of two missions, which the server answers to their reports. It refuses those of any other mission.</summary>
    private static readonly Dictionary<int, int> Counts = new() { [1] = 5, [3] = 2 };

    private readonly LobbyStage lobby = new(answer: static (page, body) => page switch
    {
        "user/mission/achievement" when Idx(body) is var idx => Counts.TryGetValue(idx, out int count)
            ? $$"""{"result": 1, "data": {"type": 1, "idx": {{idx}}, "count": {{count}} } }"""
            : """{"result": -9}""",
        "user/guide/continue/mission/reward" => """{"result": 1, "data": {"idx": 3}}""",
        "user/guide/continue/mission/achievement" => """{"result": 1, "data": {"idx": 3, "count": 5}}""",
        _ => Done,
    });

    private Tov_MissionManager Missions => lobby.Player.missionManager;

    private Tov_GuideMissionPanel Panel => ((Tov_LobbyUI)lobby.UI.curMenu!).guideMissionPanel;

    /// <summary>The name of the part that the guide's panel shows, or nothing if it shows none.</summary>
    private string Face => new[] { Panel.missionInfo, Panel.missionComplete, Panel.dailyMission, Panel.dailyMissionComplete }
        .SingleOrDefault(static face => face.Node.ActiveSelf)?.Node.Name ?? "";

    public void Dispose() => lobby.Dispose();

    [Fact]
    public void Reports_are_sent_one_after_the_other_also_after_a_refusal()
    {
        Errors.Expect("Tov_NetMissionClear Error -9", "resultInfo null");
        SetDaily(8);
        Report(mission: 1);
        Report(mission: 2);
        Report(mission: 3);
        AssertReported([1, 2, 3]);
    }

    [Fact]
    public void A_mission_that_is_done_has_a_red_mark_and_is_not_reported_any_more()
    {
        // The server answers the first report with a count of five, which is all that the mission wants.
        SetDaily(8);
        Assert.False(lobby.UI.redMark_mission.ActiveSelf);
        Report(mission: 1);
        Assert.True(lobby.Stage.RunUntil(() => Missions.missionDatas[MissionSheet.Daily]![0].rewardEnable));
        Assert.True(lobby.UI.redMark_mission.ActiveSelf);
        Report(mission: 1);
        Report(mission: 3);
        AssertReported([1, 3]);
    }

    [Fact]
    public void Only_missions_of_a_list_that_is_there_are_reported()
    {
        Report(mission: 1);
        SetDaily(8);
        Report(mission: 9);
        Report(mission: 3);
        AssertReported([3]);
    }

    [Fact]
    public void A_continuing_mission_goes_on_until_its_last_level()
    {
        Missions.missionDatas[MissionSheet.Continuing] = [Tov_MissionData.FromContinuing(new() { idx = 1, level = 0, count = 100 })];
        Tov_MissionData mission = Missions.missionDatas[MissionSheet.Continuing]![0];

        // The count of 100 is enough for the next level, which wants 80, but not for the one after it.
        TakeReward();
        Assert.Equal((1, 80), (mission.level, mission.maxCount));
        Assert.True(mission.rewardEnable);
        Assert.True(Missions.isGetReward[MissionSheet.Continuing]);
        TakeReward();
        Assert.Equal((2, 160), (mission.level, mission.maxCount));
        Assert.False(mission.rewardEnable);
        Assert.False(Missions.isGetReward[MissionSheet.Continuing]);

        // The last level is done.
        mission.level = mission.maxLevel - 1;
        mission.curCount = mission.maxCount;
        TakeReward();

        // A count that arrives after the last reward changes nothing.
        Missions.MissionClearResult((int)MissionType.Continue, idx: 1, count: 1);
        Assert.False(mission.isActive);
        Assert.True(mission.isGetReward);
        Assert.False(mission.rewardEnable);

        void TakeReward() => Missions.GetReward((int)MissionType.Continue, index: 0);
    }

    [Fact]
    public void After_a_claim_the_next_guide_mission_shows_and_counts_what_was_done_before()
    {
        // The first mission, and the one that the server answers as the next.
        const int WinStage2 = 1, WinStage5 = 3;
        lobby.Stage.RunSeconds(1);
        Missions.SetGuideMission(WinStage2);
        lobby.Stage.RunSeconds(0.2f);
        Assert.Equal("doing", Face);
        Missions.guideMissionData.rewardEnable = true;
        Missions.guideMissionData.isActive = false;
        lobby.Stage.RunSeconds(0.2f);
        Assert.Equal("done", Face);

        // The reward's name and the mark of a new mission show for a moment, and not again when the player has left the menu meanwhile.
        Panel.OnItemInfo();
        Panel.ShowNewMark();
        Panel.Node.SetActive(false);
        Panel.Node.SetActive(true);
        Panel.SetMissionInfo();
        Assert.Equal(("done", false, false), (Face, Panel.itemInfo.ActiveSelf, Panel.newMission.ActiveSelf));

        // The player has won more than the first mission wanted.
        lobby.Player.scenarioManager.scenarioInfos.openStage = 5;

        // The button is pressed twice, and only the first press may reach the server.
        Panel.OnCompleteMission();
        Panel.OnCompleteMission();
        Assert.True(lobby.Stage.RunUntil(() => Missions.guideMissionData.id == WinStage5));

        // The reward shows for 1.5 seconds, and then the mark of a new mission for two.
        lobby.Stage.RunSeconds(1.7f);
        Assert.Equal(("done", true), (Face, Panel.newMission.ActiveSelf));

        // Whoever leaves the menu meanwhile may come back with the mission done, which isn't new any more.
        Panel.Node.SetActive(false);
        Panel.Node.SetActive(true);
        Assert.False(Panel.newMission.ActiveSelf);
        Assert.Single(lobby.Asked, static request => request.Path == "user/guide/continue/mission/reward");
        Assert.True(lobby.Stage.RunUntil(() => Missions.guideMissionData.rewardEnable));
    }

    [Theory]
    [InlineData(8, 3, false, "daily", Label = "the fourth is still to be done")]
    [InlineData(8, 3, true, "dailyDone", Label = "the fourth is done")]
    [InlineData(5, 5, false, "daily", Label = "a list of fewer than eight goes on showing its last mission")]
    [InlineData(8, 8, false, "", Label = "the missions of the week would be next, but there are none")]
    public void After_the_last_guide_mission_the_panel_shows_those_of_the_day(int missions, int paid, bool isNextDone, string face)
    {
        const int NoGuideMission = -1;
        SetDaily(missions);
        Missions.missionDatas[MissionSheet.Daily]!.Take(paid).ToList().ForEach(static mission => mission.isGetReward = true);
        if (paid < missions)
        {
            Missions.missionDatas[MissionSheet.Daily]![paid].rewardEnable = isNextDone;
        }

        Missions.SetGuideMission(NoGuideMission);
        Panel.SetMissionInfo();
        Assert.Equal(face, Face);
    }

    [Theory]
    [InlineData(1, Tov_MenuType.ScenarioMap, 0, Label = "win a stage")]
    [InlineData(4, Tov_MenuType.Shop, (int)Tov_ShopType.Gotcha, Label = "draw a hero")]
    [InlineData(8, Tov_MenuType.Hero, (int)Tov_HeroMenuUI.TapType.Decomposition, Label = "retire a hero")]
    [InlineData(36, Tov_MenuType.Hero, (int)Tov_HeroMenuUI.TapType.Composition, Label = "combine heroes")]
    [InlineData(15, Tov_MenuType.Equipment, Tov_EquipmentUI.Crafting, Label = "make equipment")]
    [InlineData(47, Tov_MenuType.Equipment, Tov_EquipmentUI.Combining, Label = "combine equipment")]
    [InlineData(18, Tov_MenuType.Exploration, 0, Label = "send an expedition")]
    [InlineData(30, Tov_MenuType.World, (int)Tov_MenuType.Pvp, Label = "win in the arena")]
    [InlineData(55, Tov_MenuType.WeekDungeon, 0, Label = "fight in the weekday dungeon")]
    public void The_way_leads_to_where_the_mission_can_be_done(int mission, Tov_MenuType place, int page)
    {
        TestMenu menu = lobby.AddMenu(place);
        lobby.Player.scenarioManager.scenarioInfos.openStage = UnlockStage.Tower;
        Missions.SetGuideMission(mission);
        Panel.OnMoveMission();
        lobby.Stage.RunSeconds(2);
        Assert.Equal([page], menu.Opened);
    }

    [Theory]
    [InlineData(6, UnlockStage.Exploration, Label = "send an expedition")]
    [InlineData(11, UnlockStage.WeekDungeon, Label = "fight in the weekday dungeon")]
    [InlineData(19, UnlockStage.Arena, Label = "fight in the arena")]
    [InlineData(25, UnlockStage.Tower, Label = "fight in the tower")]
    public void The_way_to_a_locked_mode_says_what_opens_it_and_leads_to_the_campaign(int mission, int stages)
    {
        TestMenu map = lobby.AddMenu(Tov_MenuType.ScenarioMap);
        lobby.Player.scenarioManager.scenarioInfos.openStage = stages - 1;
        Missions.SetGuideMission(mission);
        Panel.OnMoveMission();
        lobby.Stage.RunFrame();
        Assert.Equal($"Clear stage {stages} to unlock this.", lobby.Messages.toastList.Single().Get<Tov_ToastBox>()!.message.Value);
        lobby.Stage.RunSeconds(2);
        Assert.Single(map.Opened);
    }

    [Theory]
    [InlineData(4, false)]
    [InlineData(5, true)]
    public void A_mission_counts_as_done_at_the_level_that_its_text_names(int level, bool done)
    {
        const int LanternOfLevel5 = 28;
        lobby.Player.skillPoint[(int)Tov_Element.WATER] = level;
        Assert.Equal(done, GuideMissionWay.IsDone(LanternOfLevel5));
    }

    /// <summary>Tells the server that something has been done for a mission of the day.</summary>
    private void Report(int mission) => Missions.MissionClear(MissionType.Daily, mission, count: 1, lap: 0);

    /// <summary>Waits for the answer to the last report, which must be that of mission 3, and checks which missions were reported.</summary>
    private void AssertReported(int[] missions)
    {
        Assert.True(lobby.Stage.RunUntil(() => Missions.missionDatas[MissionSheet.Daily]![2].curCount == Counts[3]));
        IEnumerable<(string Path, string Body)> reports = lobby.Asked.Where(static request => request.Path == "user/mission/achievement");
        Assert.Equal(missions, reports.Select(static request => Idx(request.Body)));
    }

    /// <summary>The mission that a request is about; 0 when it names none.</summary>
    private static int Idx(string body)
    {
        JsonElement data = JsonDocument.Parse(body).RootElement.GetProperty("data");
        return data.ValueKind == JsonValueKind.Object ? data.GetProperty("idx").GetInt32() : 0;
    }

    /// <summary>Brings the first missions of the day, of which nothing has been done yet.</summary>
    private void SetDaily(int count)
    {
        Missions.SetMissions(MissionSheet.Daily, Enumerable.Range(1, count).Select(static id => new Tov_NetMissionList.UserMissionData { idx = id }));
        Missions.missionListLoad = true;
    }
}
