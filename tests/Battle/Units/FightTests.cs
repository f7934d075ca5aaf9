/*
 * Plays fights between two sides and checks what must hold for units in them: repeatable outcomes,
 * the search for the nearest enemy, death and revival, buffs, and the cost of a frame. Each test
 * fills a BattleStage with units, and either starts the whole fight with Fight or calls a single
 * action on a unit. The stage's clock then runs for a set time or until a condition holds. The
 * expected numbers build on a unit's usual attack of 10.
 */
using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle.Units;

public sealed class FightTests
{
    [Fact]
    public void Two_groups_meet_fight_die_and_leave_the_same_way_from_the_same_seed()
    {
        // The player's eight units have the greater attack, so at least one of them is left.
        (string story, int survivors) first = Play(seed: 7);
        Assert.InRange(first.survivors, 1, 8);
        // The story has every surviving player's position and health at each step, so the
        // slightest difference between two runs with one seed makes them unequal.
        Assert.Equal(first, Play(seed: 7));
        // Another seed has to give another story. Otherwise the line above would prove nothing
        // about chance.
        Assert.NotEqual(first, Play(seed: 8));

        static (string Story, int Survivors) Play(int seed)
        {
            using var battle = new BattleStage(seed);
            const int Sword = BattleStage.Sword;
            int[] kinds = [Sword, Sword, Sword, Sword, Sword, Sword, BattleStage.Archer, BattleStage.Healer];
            foreach ((int i, int kind) in kinds.Index())
            {
                // The sides stand as mirror images: the first pair at -8 and 8, the eighth at -15
                // and 15, each pair 0.3 higher than the one before.
                battle.Add(Tov_SideLayer.Player, -8 - i, i * 0.3f, kind, static status => status.attack = 25);
                battle.Add(Tov_SideLayer.Enemy, 8 + i, i * 0.3f);
            }

            // A unit that is destroyed from outside stays in the list, and must not disturb the others.
            battle.Units.enemySoldiers[2].Destroy();
            battle.Fight();
            var story = new List<string>();
            // The condition does two jobs: whenever it is asked, it writes one line of the story,
            // and then it tells whether the last enemy is gone.
            Assert.True(battle.Stage.RunUntil(() =>
            {
                Tov_Soldier[] army = battle.Units.GetUnits(Tov_SideLayer.Player);
                story.Add(string.Join(' ', army.Select(static unit => $"{unit.Node.Position}{unit.status.health}")));
                return battle.Units.GetUnits(Tov_SideLayer.Enemy).Length == 0;
            }));
            Assert.Equal(0, battle.Units.GetTotalUnitCount(Tov_SideLayer.Enemy));
            return (string.Join('\n', story), battle.Units.GetActiveUnitCount(Tov_SideLayer.Player));
        }
    }

    [Fact]
    public void The_nearest_enemy_in_sight_is_found_as_if_everybody_was_looked_at()
    {
        using var battle = new BattleStage();
        for (int i = 0; i < 60; i++)
        {
            // With whole numbers many enemies are equally near.
            Tov_Soldier enemy = battle.Add(Tov_SideLayer.Enemy, Chance.Whole(-12, 13), Chance.Whole(-3, 4));
            // Every seventh enemy, from the first on, is dead: 9 of the 60. The search has to pass
            // over them even if they are nearest.
            enemy.isDead = i % 7 == 0;
        }

        SideRoster roster = battle.Units.Roster(Tov_SideLayer.Enemy);
        for (int i = 0; i < 200; i++)
        {
            var place = new Vector2(Chance.Whole(-20, 21), Chance.Whole(-3, 4));
            // This is the plain search through all living enemies. Of several at the same distance
            // MinBy takes the first in the list, and Same demands that very unit, so the roster
            // has to settle ties by the list's order too.
            Tov_Soldier expected = battle.Units.GetUnits(Tov_SideLayer.Enemy)
                .Where(static enemy => !enemy.isDead)
                .MinBy(enemy => Vector2.DistanceSquared(enemy.Node.Position, place))!;
            Assert.Same(expected, roster.Nearest(place));
        }

        // Nobody sees further than about 129 world units.
        Assert.Null(roster.Nearest(new Vector2(150, 0)));
    }

    [Fact]
    public void A_unit_that_is_granted_another_life_comes_back_and_the_others_go()
    {
        using var battle = new BattleStage();
        Tov_Soldier blessed = battle.Add(Tov_SideLayer.Enemy, 2);
        Tov_Soldier other = battle.Add(Tov_SideLayer.Enemy, 4);
        Kill(blessed);
        Kill(other);

        // Death ends all conditions. This one counts if it is added before the next frame.
        blessed.revivalHealth = 40;
        blessed.conditionManager.AddCondition(Tov_Condition.revival, 0);
        // Even a unit that will return counts as dead at first, so the side has no units for the
        // moment.
        Assert.Equal(BattleLayers.Dead, blessed.Node.Layer);
        Assert.Equal(0, battle.Units.GetTotalUnitCount(Tov_SideLayer.Enemy));

        // The dead lie there for a second and a half.
        battle.Stage.RunSeconds(1.6f);
        Assert.False(other.Exists());
        Assert.False(blessed.isDead);
        // It returns with the health from revivalHealth, and on the layer of its side instead of
        // that of the dead.
        Assert.Equal((40, (int)Tov_SideLayer.Enemy), (blessed.status.health, blessed.Node.Layer));
        Assert.Equal(1, battle.Units.GetTotalUnitCount(Tov_SideLayer.Enemy));

        // The next death is the last.
        Kill(blessed);
        battle.Stage.RunSeconds(1.6f);
        Assert.False(blessed.Exists());

        // A damage of 1000 is far more than any unit here has, so a single blow kills.
        static void Kill(Tov_Soldier soldier) => soldier.GetDamage(new Tov_DamageInfo { damage = 1000, direction = Vector2.UnitX }, force: true);
    }

    [Fact]
    public void A_group_comes_into_play_only_once()
    {
        Errors.Expect("P_Nobody not found");
        using var battle = new BattleStage();
        Tov_Soldier soldier = battle.Add(Tov_SideLayer.Player, 0);
        // Add has already put the soldier into the list. It is emptied so that only SetActiveUnit
        // can bring the soldier back.
        battle.Units.playerSoldiers.Clear();
        battle.Units.SetActiveUnit("P_Player");
        battle.Units.SetActiveUnit("P_Player");
        battle.Units.SetActiveUnit("P_Nobody");
        Assert.Equal([soldier.Node], battle.Units.playerSoldiers);
        // The second call must not enter the soldier's state machine again either.
        Assert.Equal([soldier.sfsm], battle.Conductor.activeSFsm["P_Player"]);
    }

    [Fact]
    public void Units_with_the_same_buff_lose_it_each_at_its_own_time()
    {
        using var battle = new BattleStage();
        Tov_Soldier soldier = battle.Add(Tov_SideLayer.Player, 0);
        Tov_Soldier late = battle.Add(Tov_SideLayer.Player, 1);

        // For a second the attack of 10 is half as much again.
        var buff = new Tov_BuffInfo { buffCondition = Tov_Condition.AtkUp, buffValue = 0.5f, time = 1 };
        int index = soldier.AddBuff(buff);
        battle.Stage.RunSeconds(0.6f);
        late.AddBuff(buff);
        Assert.Equal((15, 15), (soldier.status.attack, late.status.attack));
        battle.Stage.RunSeconds(0.6f);
        // At 1.2 seconds the first buff has ended, at 1.0, while the late one, begun at 0.6, lasts
        // until 1.6.
        Assert.Equal((10, 15), (soldier.status.attack, late.status.attack));

        // To remove a buff that has run out changes nothing.
        soldier.RemoveBuff(Tov_Condition.AtkUp, index);
        battle.Stage.RunSeconds(0.6f);
        Assert.Equal((10, 10), (soldier.status.attack, late.status.attack));
    }

    [Fact]
    public void A_flag_bearer_strengthens_units_that_join_later_as_much_as_the_others()
    {
        using var battle = new BattleStage();
        var flag = (Tov_Special)battle.Add(Tov_SideLayer.Player, 0, kind: BattleStage.FlagBearer);
        Tov_Soldier first = battle.Add(Tov_SideLayer.Player, 1);
        flag.SpecialEffect();
        Tov_Soldier late = battle.Add(Tov_SideLayer.Player, 2);
        // This call is for the late unit, but it reaches the first one again as well, whose attack
        // must stay at 12.
        flag.SpecialEffect();

        // The flag adds a fifth to the attack of 10, and its second effect doesn't add another one.
        Assert.Equal((12, 12), (first.status.attack, late.status.attack));
    }

    [Fact]
    public void Two_armies_of_a_hundred_march_almost_without_allocating_memory()
    {
        using var battle = new BattleStage();
        for (int i = 0; i < 100; i++)
        {
            // Each army has ten columns, 1 apart, and ten rows. The division i / 10 is done in
            // whole numbers before the factor, so the rows lie at 0, 0.3 and so on up to 2.7. The
            // fronts begin 200 apart, which leaves room to march.
            battle.Add(Tov_SideLayer.Player, -100 - (i % 10), i / 10 * 0.3f);
            battle.Add(Tov_SideLayer.Enemy, 100 + (i % 10), i / 10 * 0.3f);
        }

        battle.Fight();
        // The first second isn't measured, so that what is allocated once at the start doesn't
        // count.
        battle.Stage.RunSeconds(1);
        // Only this thread's memory is counted, so tests that run at the same time on others don't
        // disturb the result.
        long before = GC.GetAllocatedBytesForCurrentThread();
        battle.Stage.RunSeconds(1);
        // This is the average over the second's 60 frames. The limit of 1023 bytes for 200 units
        // leaves about 5 for each, so even one small object per unit and frame would break it.
        long bytesInFrame = (GC.GetAllocatedBytesForCurrentThread() - before) / 60;
        Assert.InRange(bytesInFrame, 0, 1023);
    }
}
