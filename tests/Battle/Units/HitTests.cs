/*
 * Checks what a hit does to a unit: the reaction that moves it, the way back to its normal state,
 * its death, and the cases in which a hit is weakened or refused. Nearly all hits go through the
 * helper Hit, which clears the unit's attack timer and sends a push of fixed strength to the right
 * or left. GetDamage answers at once whether the hit counted, but the movement needs frames, so
 * the tests run the stage before they look at positions and states.
 */
using System.Numerics;
using Hollin.TovRPG;
using Xunit;

namespace Tests.Battle.Units;

public sealed class HitTests
{
    /// <summary>
    /// A pull moves the unit to the right here too, because Hit sends it in that direction. A unit
    /// that is frozen must go on waiting after its reaction and not become idle.
    /// </summary>
    [Theory]
    [InlineData(Tov_HitType.None, false, "Idle")]
    [InlineData(Tov_HitType.Knockback, true, "Idle")]
    [InlineData(Tov_HitType.JumpUp, false, "Idle")]
    [InlineData(Tov_HitType.Flyback, true, "Idle")]
    [InlineData(Tov_HitType.Pull, true, "Idle")]
    [InlineData(Tov_HitType.Critical, true, "Idle")]
    [InlineData(Tov_HitType.Flyback, true, "Wait", Tov_Condition.Freezing)]
    public void A_reaction_puts_the_unit_back_on_its_feet(Tov_HitType kind, bool moves, string next, Tov_Condition condition = Tov_Condition.None)
    {
        using var battle = new BattleStage();
        // The soldier stands at a height of -1, so a reaction that put it down at 0 instead of on
        // its own ground would be noticed.
        Tov_Soldier soldier = battle.Add(Tov_SideLayer.Enemy, 3, -1);
        soldier.conditionManager.AddCondition(condition, 0);
        Hit(soldier, kind);
        Assert.Equal("Hit", soldier.sfsm.curStateName);
        // The reaction gets 120 frames, which is two seconds, to end by itself.
        Assert.True(battle.Stage.RunUntil(() => soldier.sfsm.curStateName != "Hit", frames: 120));
        Assert.Equal(next, soldier.sfsm.curStateName);

        // The soldier stood at 3.
        Assert.Equal(moves, soldier.Node.Position.X > 3.2f);
        Assert.Equal(-1, soldier.Node.Position.Y, 4);
        // A flag left over from the reaction would make the unit count as still in the air or
        // still being pushed.
        Assert.False(soldier.isJump);
        Assert.False(soldier.isCriticalBack);
        Assert.Equal((int)Tov_SideLayer.Enemy, soldier.Node.Layer);
    }

    [Fact]
    public void A_unit_that_is_pushed_in_the_air_flies_and_a_pause_holds_its_flight()
    {
        using var battle = new BattleStage();
        Tov_Soldier soldier = battle.Add(Tov_SideLayer.Enemy, 0);
        Hit(soldier, Tov_HitType.JumpUp);
        battle.Stage.RunSeconds(0.2f);
        Assert.True(soldier.isJump);
        // A jump goes straight up, so the sideways movement checked below can come only from the
        // push.
        Assert.Equal(0, soldier.Node.Position.X);
        Hit(soldier, Tov_HitType.Knockback);
        battle.Stage.RunSeconds(0.2f);
        Assert.True(soldier.Node.Position is { X: > 0.5f, Y: > 1 }, $"The soldier is at {soldier.Node.Position}.");

        // A scale of 0 stops the battle's clock while the stage goes on running. The position must
        // then stay exactly the same, and the flight must end on the ground once the clock runs
        // again.
        battle.Stage.Clock.Scale = 0;
        Vector2 held = soldier.Node.Position;
        battle.Stage.RunSeconds(1);
        Assert.Equal(held, soldier.Node.Position);
        battle.Stage.Clock.Scale = 1;
        battle.Stage.RunSeconds(2);
        Assert.Equal(0, soldier.Node.Position.Y);
    }

    [Fact]
    public void A_push_begins_where_a_pull_has_taken_the_unit()
    {
        using var battle = new BattleStage();
        Tov_Soldier soldier = battle.Add(Tov_SideLayer.Enemy, 0);

        // The pull ends a slide in the other direction.
        Hit(soldier, Tov_HitType.Knockback);
        battle.Stage.RunSeconds(0.1f);
        Hit(soldier, Tov_HitType.Pull, way: -1);
        battle.Stage.RunSeconds(0.5f);
        float pulled = soldier.Node.Position.X;
        Assert.True(pulled < -1, $"The soldier is at {pulled}.");

        // The next blow is too weak to move the soldier.
        soldier.status.regKnockBack = 10;
        // The push of 4 doesn't overcome the resistance of 10, but the hit still counts. If it
        // began from a place remembered from the first slide, the soldier would jump away from
        // where the pull left it.
        Hit(soldier, Tov_HitType.Knockback);
        battle.Stage.RunSeconds(0.4f);
        Assert.Equal(pulled, soldier.Node.Position.X, 0.01f);
    }

    [Fact]
    public void A_drummer_stands_upright_after_a_push()
    {
        using var battle = new BattleStage();
        Tov_Soldier drummer = battle.Add(Tov_SideLayer.Enemy, 0, kind: BattleStage.Drummer);
        Hit(drummer, Tov_HitType.Knockback);
        battle.Stage.RunSeconds(1);
        // The torso turns separately from the unit's node, so a lean that remains after the push
        // wouldn't show in the position.
        Assert.Equal(0, drummer.Torso!.LocalRotation.Z);
    }

    [Fact]
    public void Nobody_climbs_after_an_enemy_who_flies()
    {
        using var battle = new BattleStage();
        Tov_Soldier enemy = battle.Add(Tov_SideLayer.Enemy, 0);
        Tov_Soldier soldier = battle.Add(Tov_SideLayer.Player, -6);
        soldier.targetObject = enemy.Node;
        // The soldier is already on its way to the enemy when the enemy leaves the ground.
        soldier.sfsm.SetCurState("move");
        Hit(enemy, Tov_HitType.JumpUp);
        battle.Stage.RunSeconds(0.1f);
        Hit(enemy, Tov_HitType.Knockback);
        battle.Stage.RunSeconds(0.5f);
        Assert.True(enemy.Node.Position.Y > 1, $"The enemy is at {enemy.Node.Position}.");
        // The soldier may follow along the ground but must not take over the height of its target.
        Assert.Equal(0, soldier.Node.Position.Y);
    }

    [Fact]
    public void No_three_hits_in_a_row_leave_a_unit_helpless()
    {
        Tov_HitType[] kinds = [Tov_HitType.Knockback, Tov_HitType.JumpUp, Tov_HitType.Flyback, Tov_HitType.Pull, Tov_HitType.Critical];
        // Five kinds in three places give 125 sequences, repeated kinds included.
        foreach (Tov_HitType[] hits in from first in kinds from second in kinds from third in kinds select new[] { first, second, third })
        {
            // A new battle for each sequence keeps one from influencing the next.
            using var battle = new BattleStage();
            Tov_Soldier soldier = battle.Add(Tov_SideLayer.Enemy, 0);
            foreach (Tov_HitType kind in hits)
            {
                Hit(soldier, kind);
                // Nine frames are short enough for the next hit to interrupt the reaction before
                // it.
                battle.Stage.RunSeconds(0.15f);
            }

            // Two seconds let the last reaction end. One more push must then begin and end as
            // usual, or the unit is stuck.
            battle.Stage.RunSeconds(2);
            Hit(soldier, Tov_HitType.Knockback);
            Assert.True(battle.Stage.RunUntil(() => soldier.sfsm.curStateName != "Hit", frames: 120), string.Join(", ", hits));
        }
    }

    [Fact]
    public void A_soldier_who_dies_of_a_push_flies_off_backwards()
    {
        using var battle = new BattleStage();
        Tov_Soldier soldier = battle.Add(Tov_SideLayer.Enemy, 0);
        Hit(soldier, Tov_HitType.Knockback, damage: 500);
        battle.Stage.RunSeconds(0.5f);
        // The distance and above all the height tell this flight from a plain push, which stays on
        // the ground.
        Assert.True(soldier.Node.Position is { X: > 5, Y: > 3 }, $"The soldier is at {soldier.Node.Position}.");
    }

    [Fact]
    public void A_hero_who_dies_of_a_critical_hit_lies_among_the_dead_after_the_push()
    {
        using var battle = new BattleStage();
        Tov_Soldier hero = battle.Add(Tov_SideLayer.Enemy, 0, kind: BattleStage.Hero);
        Hit(hero, Tov_HitType.Critical, damage: 500);
        // Death mustn't cut the push short, so the layer and the animation are checked only when
        // it has had time to end.
        battle.Stage.RunSeconds(1.3f);
        Assert.Equal((BattleLayers.Dead, true), (hero.Node.Layer, hero.anim.GetFlag("die")));
    }

    [Fact]
    public void A_falling_boss_is_moved_by_nothing_else()
    {
        using var battle = new BattleStage();
        Tov_Soldier boss = battle.Add(Tov_SideLayer.Enemy, 0, kind: BattleStage.Hero);

        // The flight begins beside the heavy knock-back, which goes on.
        Hit(boss, Tov_HitType.Critical);
        Hit(boss, Tov_HitType.Flyback);
        // The last hit is turned into the fatal one, and entering the state again starts the fall
        // while the two earlier movements are still under way.
        boss.getDamageInfo!.hitType = Tov_HitType.BossKill;
        boss.SetFsmState("Hit");

        // The fall begins in slow motion.
        battle.Stage.RunSeconds(1);
        // The upper limit is the real check: a push or flight that went on would carry the boss
        // further than 2.
        Assert.InRange(boss.Node.Position.X, 0.5f, 2);
    }

    [Fact]
    public void Defence_takes_its_part_off_a_hit_and_never_heals()
    {
        using var battle = new BattleStage();
        Tov_Soldier soldier = battle.Add(Tov_SideLayer.Enemy, 0, numbers: static status => status.defence = 0.25f);
        // A quarter of 20 is taken off, so 15 gets through.
        Assert.True(Hit(soldier, Tov_HitType.None, damage: 20));
        Assert.Equal(100 - 15, soldier.status.health);

        // More defence than 1 doesn't heal.
        soldier.status.defence = 3;
        // Without a limit, 20 × (1 - 3) would be -40 and would heal. The hit still counts, though
        // it takes nothing.
        Assert.True(Hit(soldier, Tov_HitType.None, damage: 20));
        Assert.Equal(100 - 15, soldier.status.health);
    }

    [Fact]
    public void Nothing_hits_a_unit_that_evades_or_is_invincible_or_whose_battle_is_over()
    {
        using var battle = new BattleStage();
        Tov_Soldier soldier = battle.Add(Tov_SideLayer.Enemy, 0);
        // An evasion of 1 evades with certainty. Each obstacle but the last is removed again and
        // followed by a hit that counts, which shows that it alone was the cause.
        soldier.status.evasion = 1;
        Assert.False(Hit(soldier, Tov_HitType.None));
        soldier.status.evasion = 0;
        Assert.True(Hit(soldier, Tov_HitType.None));

        soldier.conditionManager.AddCondition(Tov_Condition.Invincible, 0);
        Assert.False(Hit(soldier, Tov_HitType.None));
        Assert.False(soldier.GetDamage(new Tov_DamageInfo { damage = 20, skillDamage = true }, force: false));
        soldier.conditionManager.RemoveCondition(Tov_Condition.Invincible);
        Assert.True(Hit(soldier, Tov_HitType.None));

        battle.Conductor.bWillEnd = true;
        Assert.False(Hit(soldier, Tov_HitType.None));
    }

    [Fact]
    public void A_skills_rain_of_hits_counts_twice_a_second()
    {
        using var battle = new BattleStage();
        Tov_Soldier soldier = battle.Add(Tov_SideLayer.Enemy, 0);
        // One object serves for all frames, as the skill keeps hitting with it. The first frame
        // counts and then one about half a second later; the third hit would be due only after the
        // loop.
        var rain = new Tov_DamageInfo { damage = 10, skillDamage = true, skillTimer = 0.5f };
        int hits = 0;
        const int FramesInSecond = 60;
        for (int frame = 0; frame < FramesInSecond; frame++)
        {
            hits += soldier.GetDamage(rain, force: false) ? 1 : 0;
            battle.Stage.RunFrame();
        }

        Assert.Equal((2, 100 - (2 * 10)), (hits, soldier.status.health));
    }

    /// <param name="way">1 for a hit to the right, -1 for one to the left.</param>
    private static bool Hit(Tov_Soldier soldier, Tov_HitType kind, float damage = 1, int way = 1)
    {
        // A plain hit doesn't push a unit that is about to attack, so this one has just attacked.
        soldier.timer = 0;
        // The push is given as a strength of 4 and a direction of length 1. The hit isn't forced,
        // so evasion and the other obstacles can refuse it.
        return soldier.GetDamage(new Tov_DamageInfo { damage = damage, hitType = kind, knockbackValue = 4, direction = way * Vector2.UnitX }, force: false);
    }
}
