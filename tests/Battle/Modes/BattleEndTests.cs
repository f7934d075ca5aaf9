/*
 * Checks what happens from the moment a battle is decided: the report and its stars, the boss's
 * coins, the flight of its army, the result screens, repeating a stage and leaving it. A test
 * usually starts a RunningBattle, forces the end with GameResult or a fatal blow to the boss, and
 * then runs frames until a condition holds. Two tests need no whole battle and put a few units on
 * a BattleStage instead. There they set the boss's health directly and look at which groups have
 * been called.
 */
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle;

public class BattleEndTests
{
    /// <summary>More damage than anybody's health.</summary>
    private const float Fatal = 1e6f;

    /// <summary>A victory keeps its last star however many have fallen. The report of a defeat has no star and no time.</summary>
    [Theory]
    [InlineData(true, 0, 3)]
    [InlineData(true, 1, 2)]
    [InlineData(true, 2, 1)]
    [InlineData(true, 4, 1)]
    [InlineData(false, 0, 0)]
    public void Each_lost_hero_costs_a_star_of_a_victory(bool won, int dead, int stars)
    {
        using var battle = new RunningBattle();
        // The count is set by hand before the result is declared, because the stars are worked out
        // from it. Two fallen leave 3 - 2 = 1 star, and four would leave less than none, but a
        // victory keeps one.
        battle.Conductor.resultInfo.heroDead = dead;
        battle.Conductor.GameResult(won);
        battle.RunUntil(() => battle.Rules.Report != null);
        Tov_NetStageEnd.userData report = battle.Rules.Report!.data;
        Assert.Equal((stars, won), (report.clear_status, report.time != 0));
    }

    [Fact]
    public void A_fast_battle_pays_all_coins_of_the_boss()
    {
        using var battle = new RunningBattle();
        // The boss has to be brought into play first, since the next lines rely on GetBossUnit
        // finding it.
        Tov_UnitManager.Instance.ReadyUnitByDropBoss();
        battle.Rules.SpeedUP(true);
        Tov_UnitManager.Instance.GetBossUnit()!.GetDamage(Fatal);
        // The sum is read as soon as the end is flagged, so coins still on their way at that
        // moment would be missing from it.
        battle.RunUntil(() => battle.Rules.bGameEnd);

        // The boss drops 5 times 8 coins, and each is worth 10.
        Assert.Equal(5 * 8 * 10, battle.Conductor.resultInfo.inGameGold);
    }

    [Fact]
    public void When_the_boss_has_fallen_its_soldiers_speak_as_they_flee()
    {
        using var battle = new RunningBattle();
        Tov_UnitManager units = Tov_UnitManager.Instance;
        units.ReadyUnitByDropBoss();
        units.GetBossUnit()!.GetDamage(Fatal);
        // A bubble hangs on some node of its speaker, so the unit is looked for upwards from
        // there. Remarks by heroes or by the player's side don't end the wait.
        battle.RunUntil(() => battle.Screen.Node.Root.GetAllBelow<Tov_BubbleObject>().Any(static bubble =>
            bubble.target?.GetAbove<Tov_Soldier>() is { sideLayer: Tov_SideLayer.Enemy, unit.unitType: Tov_UnitType.SOLDIER }));
    }

    [Fact]
    public void Soldiers_who_are_frozen_when_they_should_flee_thaw_and_run_away()
    {
        using var battle = new RunningBattle();
        Tov_UnitManager units = Tov_UnitManager.Instance;
        units.ReadyUnitByDropBoss();
        Tov_Soldier soldier = units.GetUnits(Tov_SideLayer.Enemy).First(static unit => unit.unit.unitType == Tov_UnitType.SOLDIER);

        // The army flees about four seconds after its boss has fallen, and the ice would melt on the way.
        soldier.conditionManager.AddCondition(Tov_Condition.Freezing, endTime: 4.5f);
        units.GetBossUnit()!.GetDamage(Fatal);
        // The wait stops in the frame in which the flight begins. That is before the 4.5 seconds
        // of ice are over, so an animation that is on shows that the flight itself has thawed the
        // soldier.
        battle.RunUntil(() => soldier.isEscapeRun);
        Assert.True(soldier.anim.IsOn);
        // Running away is complete when the unit is gone from the stage, not just when it has
        // started to move.
        battle.RunUntil(() => !soldier.Exists());
    }

    [Fact]
    public void Gauges_of_those_who_flee_do_not_turn_round_with_them()
    {
        using var battle = new RunningBattle();
        Tov_UnitManager units = Tov_UnitManager.Instance;
        units.ReadyUnitByDropBoss();
        Tov_Soldier soldier = units.GetUnits(Tov_SideLayer.Enemy).First(static unit => !unit.isBoss);
        units.GetBossUnit()!.GetDamage(Fatal);
        // Shown by hand, as this soldier hasn't been hit and the check below means little for a
        // hidden gauge.
        soldier.hpUI!.ShowHpGauge();
        battle.RunUntil(() => soldier.isEscapeRun);
        // A negative X of the right-hand direction means that the gauge is mirrored. One that is
        // hidden by now passes, because nobody sees it.
        Assert.False(soldier.hpUI.Node.IsActive && soldier.hpUI.Node.Right.X < 0);
    }

    [Fact]
    public void While_the_boss_falls_no_cards_hide_the_squad()
    {
        // The cards slide down to -180, below the edge of the window.
        const float NearlyHidden = -170;
        using var battle = new RunningBattle();
        Tov_UnitManager.Instance.ReadyUnitByDropBoss();
        Tov_UnitManager.Instance.GetBossUnit()!.GetDamage(Fatal);
        battle.RunUntil(() => battle.Screen.downPanel.Place!.Position.Y < NearlyHidden);
        // The cards must be out of sight before the end is flagged, while the boss is still
        // falling.
        Assert.False(battle.Rules.bGameEnd);
    }

    [Fact]
    public void A_victory_shows_no_place_without_its_hero()
    {
        using var battle = new RunningBattle();
        battle.Conductor.GameResult(clear: true);
        // The check sits inside the condition, so it is repeated in every frame until a panel
        // shows. While the result screen doesn't exist yet, the list is empty and the wait goes
        // on.
        battle.RunUntil(() =>
        {
            Tov_ResultHeroPanel[] shown = [.. (battle.Stage.Find<Tov_ResultHeroUI>()?.heroPanels ?? []).Where(static panel => panel.Node.IsActive)];
            Assert.All(shown, static panel => Assert.NotNull(panel.heroObject));
            return shown.Length > 0;
        });
    }

    [Fact]
    public void After_a_defeat_the_squad_stands_up_when_the_curtain_has_fallen()
    {
        // The second span is added to the first: the squad is still flat at 0.4 seconds and must
        // stand at full height at 0.9.
        const float Falling = 0.4f, Fallen = 0.5f;
        using var battle = new RunningBattle();
        Tov_GameOverUI result = battle.Screen.gameOverUI!.Get<Tov_GameOverUI>()!;
        battle.Conductor.GameResult(clear: false);
        battle.RunUntil(() => result.Node.IsActive);
        Node company = result.heroPos[0].Parent!;
        battle.Stage.RunSeconds(Falling);
        Assert.Equal(0, company.LocalScale.Y);
        battle.Stage.RunSeconds(Fallen);
        Assert.Equal(1, company.LocalScale.Y);
    }

    [Fact]
    public void Escape_closes_a_message_over_a_lost_battle_before_it_leaves()
    {
        using var battle = new RunningBattle();
        Tov_UserInfo.Instance.ticket = 0;
        Tov_GameOverUI result = battle.Screen.gameOverUI!.Get<Tov_GameOverUI>()!;
        battle.Conductor.GameResult(clear: false);
        battle.RunUntil(() => result.Node.IsActive);
        battle.Stage.RunSeconds(1);

        // The player can't pay for another attempt, so a message opens.
        result.again.Get<Button>()!.Press();
        battle.RunUntil(static () => Tov_MessageManager.Instance.IsPopupOpen);
        battle.Stage.RunSeconds(1);
        // The first press may close the message and nothing else. The second that follows gives a
        // wrongly closed result screen time to vanish before the check.
        battle.Stage.Input.PressBack();
        battle.RunUntil(static () => !Tov_MessageManager.Instance.IsPopupOpen);
        battle.Stage.RunSeconds(1);
        Assert.True(result.Exists() && result.Node.IsActive);
        battle.Stage.Input.PressBack();
        battle.RunUntil(() => !result.Exists());
    }

    [Fact]
    public void Skills_cast_by_hand_are_reported_once()
    {
        const int CastingMission = 2, Casts = 3;
        using var battle = new RunningBattle();
        Tov_MissionManager missions = Tov_UserInfo.Instance.missionManager;
        // The mission is chosen before its counter is filled, and the counter stands in for three
        // real casts.
        missions.SetGuideMission(CastingMission);
        missions.heroSkill = Casts;
        Tov_Network.Instance.netEnable = true;
        battle.Conductor.GameResult(clear: false);
        // The counter going back to 0 is the sign that the casts have been handed over to a
        // report.
        battle.RunUntil(() => missions.heroSkill == 0);
        // A second request to the same page would fail here, which is what makes sure of "once".
        OpenRequest report = Assert.Single(Tov_Network.Instance.openRequests, static request => request.Page == new Tov_NetGuideMissionClear().page);
        Assert.Equal(Wire.Write(new Tov_NetGuideMissionClear.userData { idx = CastingMission, count = Casts }), report.Body);
    }

    [Theory]
    [InlineData(30, Label = "With tickets the stage begins again")]
    [InlineData(0, Label = "Without tickets the switch goes off and the result stays")]
    public void A_repeated_stage_begins_again_while_tickets_last(int tickets)
    {
        using var battle = new RunningBattle();
        battle.Play("tap loop");
        Tov_UserInfo.Instance.ticket = tickets;
        Tov_SceneController first = battle.Conductor;
        // The scene is ended before the result is declared, with the bosses still allowed to move.
        first.EndScene(bossesMove: true);
        first.GameResult(clear: true);

        // Somebody falls when the battle is reported already, and mustn't count in the next one.
        Tov_MissionManager missions = Tov_UserInfo.Instance.missionManager;
        battle.RunUntil(() => battle.Rules.Report != null);
        // Set after the report exists, so this kill can't be part of it and has to be dropped by
        // the next battle.
        missions.killBoss = 1;
        // Either outcome ends the wait: a new conductor that is ready, or the old one with its
        // switch for repeating turned off.
        battle.RunUntil(() => Tov_SceneController.InstanceOrNone is { bInit: true } now && (now != first || !now.AutoLoop));
        Assert.Equal(tickets > 0, battle.Conductor != first);
        // With 30 tickets a new battle has begun and cleared the counter. With none the old battle
        // stays, and so does the 1.
        Assert.Equal(tickets > 0 ? 0 : 1, missions.killBoss);
        Assert.Equal(tickets > 0, battle.Conductor.AutoLoop);
    }

    [Fact]
    public void A_repeated_stage_leaves_time_to_stop()
    {
        using var battle = new RunningBattle();
        battle.Play("tap loop");
        Tov_UserInfo.Instance.ticket = 30;
        Tov_SceneController first = battle.Conductor;
        first.EndScene(bossesMove: true);
        first.GameResult(clear: true);
        Tov_ResultUI result = first.ScenarioUI!.resultUI!.Get<Tov_ResultUI>()!;
        // The countdown is measured from the moment its display appears, not from the victory,
        // which comes earlier.
        battle.RunUntil(() => result.repeats.IsActive);

        // The player has five seconds.
        battle.Stage.RunSeconds(4);
        Assert.Same(first, battle.Conductor);
    }

    [Fact]
    public void A_refused_report_keeps_nobody_in_the_battle()
    {
        const int Refusal = -4;
        Errors.Expect($"Tov_NetStageEnd Error {Refusal}");
        using var battle = new RunningBattle();
        Tov_SceneController first = battle.Conductor;
        Tov_ScenarioScene rules = battle.Rules;
        first.GameResult(clear: false);
        battle.RunUntil(() => rules.Report != null);
        // With three dollar signs, three braces insert a value and single ones stay as they are.
        // The answer reads {"result": -4, "data": {}}.
        rules.Report!.Result(1, $$$"""{"result": {{{Refusal}}}, "data": {}}""");
        // The player has to confirm the message about the refusal before the battle is left.
        battle.Play("tap Popup_Message/ok");

        // Once the player is out of this battle, the next one begins.
        battle.RunUntil(() => Tov_SceneController.InstanceOrNone is { bStart: true } next && next != first);
    }

    [Fact]
    public void A_blow_past_two_marks_calls_only_the_lower_ones_group()
    {
        using var battle = new BattleStage();
        Tov_Soldier boss = battle.Add(Tov_SideLayer.Enemy, 3, kind: BattleStage.Hero);
        boss.isBoss = true;
        string[] groups = ["First", "Second", "Third"];
        foreach (string group in groups)
        {
            battle.Prepare(group, 5);
        }

        var calls = battle.Stage.Create("Events").Add<Tov_BossHealthEvent>();
        // Marks and groups belong together by index, and the marks fall from first to last. The
        // group nodes carry the names under which the units were prepared above.
        calls.health = [0.7f, 0.5f, 0.3f];
        calls.group = [.. groups.Select(name => battle.Stage.Create(name))];
        calls.EventStart();

        // The first blow passes the marks at 0.7 and 0.5, and the second one that at 0.3.
        boss.status.health = boss.MaxHp() * 0.4f;
        battle.Stage.RunSeconds(0.1f);
        // At 0.4 both upper marks are passed at once. The group of 0.5 is called and that of 0.7
        // is skipped.
        Assert.Equal(["Second"], battle.Conductor.activeSFsm.Keys);
        boss.status.health = boss.MaxHp() * 0.1f;
        battle.Stage.RunSeconds(0.1f);
        // At 0.1 the mark of 0.3 is passed as well. "First" is still missing, so a skipped group
        // isn't made up for later.
        Assert.Equal(["Second", "Third"], battle.Conductor.activeSFsm.Keys);
    }

    /// <summary>
    /// The last blow calls a group by the boss's health, the next wave is due, a boss is still in the air, and another one with its escort has been announced.
    /// None of them may join once the battle is over, and no further boss may be announced.
    /// </summary>
    [Fact]
    public void Once_a_battle_is_over_nobody_joins_or_marches()
    {
        using var battle = new BattleStage();
        Tov_Soldier boss = battle.Add(Tov_SideLayer.Enemy, 3, kind: BattleStage.Hero);
        boss.isBoss = true;
        battle.Prepare("Called", 5);
        var events = battle.Stage.Create("Events");
        var calls = events.Add<Tov_BossHealthEvent>();
        (calls.health, calls.group) = ([0.5f], [battle.Stage.Create("Called")]);
        calls.EventStart();
        battle.Units.DropBoss(boss.Node);
        Tov_Soldier escort = battle.Prepare(Squad.BossGroup, 5);
        events.Add<Tov_BossEvent>().DoEvent(param: 0);
        // The field doesn't start a battle by itself, so the flag is set by hand to make this one
        // count as running before it ends.
        battle.Conductor.bStart = true;
        boss.status.health = 0;
        // No frame has run since the events were set up. The health of 0 is below the mark of 0.5,
        // but the call it would cause is still pending when the battle ends.
        battle.Conductor.EndScene(bossesMove: false);

        var waves = events.Add<Tov_RegenEvent>();
        waves.group = battle.Stage.Create("Wave");
        waves.EventStart();
        var lateBoss = events.Add<Tov_BossEvent>();
        (lateBoss.isEnable, lateBoss.eventCount) = (true, 100);
        // The event is enabled and has 100 announcements left, so the end of the battle is what
        // must hold it back.
        Assert.False(lateBoss.CheckCondition());
        // Four seconds give everything that is pending the time to happen if it isn't stopped.
        battle.Stage.RunSeconds(4);
        // In turn: no group was called, no wave was counted, the escort is as inactive as Prepare
        // left it, and the boss waits instead of fighting.
        Assert.Empty(battle.Conductor.activeSFsm.Keys);
        Assert.Equal(0, waves.waveLevel);
        Assert.False(escort.Node.IsActive);
        Assert.Equal("Wait", boss.sfsm.curStateName);
    }
}
