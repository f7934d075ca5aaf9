/*
 * Follows units that enter a running battle from above or by a hop: a boss with its escort,
 * reinforcements and rescued soldiers. A test sets the units up, starts the entry through
 * DropBoss, UnitDrop or AddSoldier, and then runs the stage to see where they come down, whom they
 * throw back and whether they start to fight. Several tests disturb the entry with a freeze, a
 * throw or a death, because its end must not overrule the state the unit has got meanwhile.
 */
using System.Numerics;
using Hollin.TovRPG;
using Xunit;

namespace Tests.Battle.Units;

public sealed class LandingTests
{
    [Fact]
    public void A_boss_lands_throws_the_squad_back_and_then_fights_with_its_escort()
    {
        using var battle = new BattleStage(mode: Tov_SceneGameType.Scenario);
        battle.UseField(width: 40);
        // The health is large enough that the squad survives the fight and a loss of a single
        // point can still be told.
        Tov_Soldier squad = battle.Add(Tov_SideLayer.Player, 4, numbers: static status => status.health = 100000);
        var boss = (Tov_Soldier_Hero)battle.Prepare("P_Boss", 0, BattleStage.Hero);
        Tov_Soldier escort = battle.Prepare("P_Boss", 0);
        // The boss and its escort share a group, so the boss must be marked before the group is
        // made ready: the one lands and the other marches in.
        boss.isBoss = true;
        battle.Units.ReadyUnitByDropBoss();

        // The field ends at 20. The escort marches in from 2 to 6 behind its edge, and the boss lands 6 before it.
        Assert.InRange(escort.Node.Position.X, 22, 26);
        bool hasLanded = false;
        battle.Units.actionBossDrop = () => hasLanded = true;

        // Only a unit that isn't about to attack is thrown back.
        squad.timer = 0;
        battle.Units.DropBoss();
        Assert.Equal(14, boss.Node.Position.X);
        battle.Stage.RunSeconds(0.8f);
        // The landing has already struck the squad by now, but the callback comes later, before
        // the boss or its escort does any further damage.
        Assert.False(hasLanded);

        // The squad stood at 4. The landing has thrown it back and taken one point of its health.
        Assert.InRange(squad.Node.Position.X, -6, 1);
        Assert.Equal(99999, squad.status.health);
        Assert.True(battle.Stage.RunUntil(() => squad.status.health < 99999));
        Assert.True(hasLanded);
        Assert.True(battle.Stage.RunUntil(() => escort.targetObject == squad.Node && boss.targetObject == squad.Node));
    }

    /// <summary>The field ends at 30 on both sides. Whoever waits there lands 15 inside it.</summary>
    [Theory]
    [InlineData(Tov_SideLayer.Player, -30, -15, 1)]
    [InlineData(Tov_SideLayer.Enemy, 30, 15, -1)]
    public void Reinforcements_land_within_the_field_and_fight(Tov_SideLayer side, float place, float lands, int push)
    {
        using var battle = new BattleStage();
        battle.UseField(width: 60);
        Tov_SideLayer other = side == Tov_SideLayer.Player ? Tov_SideLayer.Enemy : Tov_SideLayer.Player;
        // The foe stands one unit from the landing place, on the side of the middle: at -14 for
        // the player's landing at -15, at 14 for the enemy's at 15.
        Tov_Soldier foe = battle.Add(other, lands + push);

        // Only a unit that isn't about to attack is thrown back.
        foe.timer = 0;
        var hero = (Tov_Soldier_Hero)battle.Prepare("Reserve", place, BattleStage.Hero, side);
        // The charge takes so long that no skill can interfere.
        hero.maxCool = 1000;
        battle.Units.UnitDrop("Reserve", index: 0);
        Assert.Equal(lands, hero.Node.Position.X);
        battle.Stage.RunSeconds(0.8f);
        // The way from the foe's first place, counted as positive towards the middle on both
        // sides. From 14 to 10 it is (10 - 15 + 1) × -1 = 4.
        float thrownBack = (foe.Node.Position.X - lands - push) * push;
        Assert.InRange(thrownBack, 1, 10);
        Assert.True(battle.Stage.RunUntil(() => foe.isDead));
    }

    [Fact]
    public void Without_a_boss_or_its_effect_nothing_breaks()
    {
        // The errors must be announced before they happen. The landing without a boss causes the
        // first two, the unknown group the third and the missing effect the last.
        Errors.Expect("P_Boss not found", "There is no boss to land", "Nobody not found", "effect/missing");
        using var battle = new BattleStage();
        battle.Units.bossEffectName = "missing";
        battle.Units.DropBoss();
        battle.Units.UnitDrop("Nobody", 3);
        Tov_Soldier boss = battle.Add(Tov_SideLayer.Enemy, 3);
        // A boss that is handed over directly needs no group. It must finish its landing although
        // its effect can't be loaded.
        battle.Units.DropBoss(boss.Node);
        Assert.True(battle.Stage.RunUntil(() => boss.sfsm.curStateName == "Idle"));
    }

    [Fact]
    public void A_boss_that_is_frozen_while_it_lands_stays_frozen()
    {
        using var battle = new BattleStage();
        // The boss needs an opponent, or it would have no reason to move once it is free.
        battle.Add(Tov_SideLayer.Player, -8);
        Tov_Soldier boss = battle.Add(Tov_SideLayer.Enemy, 8);
        battle.Units.DropBoss(boss.Node);
        boss.conditionManager.AddCondition(Tov_Condition.Freezing, endTime: 3);

        // The landing takes 1.1 seconds.
        battle.Stage.RunSeconds(2.5f);
        Assert.Equal("Wait", boss.sfsm.curStateName);
        Assert.True(battle.Stage.RunUntil(() => boss.sfsm.curStateName == "move"));
    }

    [Fact]
    public void A_boss_that_is_thrown_while_it_lands_acts_when_it_is_down_again()
    {
        using var battle = new BattleStage();
        battle.Add(Tov_SideLayer.Player, -8);
        Tov_Soldier boss = battle.Add(Tov_SideLayer.Enemy, 8);
        battle.Units.DropBoss(boss.Node);
        // This is about the middle of the landing, so the throw and the landing overlap.
        battle.Stage.RunSeconds(0.6f);
        boss.GetDamage(new Tov_DamageInfo { hitType = Tov_HitType.Flyback, skillDamage = true, knockbackValue = 3, direction = Vector2.UnitX }, force: true);
        Assert.True(battle.Stage.RunUntil(() => boss.sfsm.curStateName != "Hit"));
        Assert.False(boss.IsThrown);
        // Whichever of the two ends last, the boss must not be left without a next action.
        Assert.True(battle.Stage.RunUntil(() => boss.sfsm.curStateName == "move"));
    }

    [Fact]
    public void A_rescued_soldier_who_is_frozen_in_the_air_stays_frozen()
    {
        using var battle = new BattleStage();
        battle.Add(Tov_SideLayer.Enemy, 6, -2);
        Tov_Soldier soldier = battle.Units.AddSoldier(BattleStage.Sword, new Vector2(1, -2))!.Get<Tov_Soldier>()!;
        soldier.conditionManager.AddCondition(Tov_Condition.Freezing, endTime: 3);
        // The hop is over after two seconds, but the freeze lasts one more.
        battle.Stage.RunSeconds(2);
        Assert.Equal("Wait", soldier.sfsm.curStateName);
        Assert.True(battle.Stage.RunUntil(() => soldier.sfsm.curStateName == "move"));
    }

    [Fact]
    public void A_rescued_soldier_who_dies_in_the_air_stays_behind_those_who_live()
    {
        using var battle = new BattleStage();
        battle.Add(Tov_SideLayer.Enemy, 6, -2);
        Tov_Soldier soldier = battle.Units.AddSoldier(BattleStage.Sword, new Vector2(1, -2))!.Get<Tov_Soldier>()!;
        // The soldier is still in the air here and dies before it comes down.
        battle.Stage.RunSeconds(0.4f);
        soldier.GetDamage(1e6f);
        // A living soldier would be down by now. The end of the hop must not take away the drawing
        // order that keeps the dead one behind.
        battle.Stage.RunSeconds(0.9f);
        Assert.True(soldier.Model.Sorting!.setOrder);
    }

    [Fact]
    public void A_rescued_soldier_hops_out_and_joins_the_fight()
    {
        using var battle = new BattleStage();
        // The rescued soldier joins the group P_Player, under whose name the last check looks for
        // it.
        battle.Units.playerUnits = battle.Stage.Create("Player");
        battle.Units.playerUnits.AddChild("P_Player");
        Tov_Soldier enemy = battle.Add(Tov_SideLayer.Enemy, 6, -2);
        Tov_Soldier soldier = battle.Units.AddSoldier(BattleStage.Sword, new Vector2(1, -2))!.Get<Tov_Soldier>()!;
        battle.Stage.RunSeconds(0.3f);
        // It started at a height of -2, so it must have risen by more than half a unit.
        Assert.True(soldier.Node.Position.Y > -1.5f, $"The soldier is at {soldier.Node.Position}.");
        battle.Stage.RunSeconds(1);
        Assert.Equal(-2, soldier.Node.Position.Y, 0.1f);
        // The rescued soldier is the enemy's only opponent, so any lost health is its work.
        Assert.True(battle.Stage.RunUntil(() => enemy.status.health < 100));
        Assert.Contains(soldier.sfsm, battle.Conductor.activeSFsm["P_Player"]);
    }
}
