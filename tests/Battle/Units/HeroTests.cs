/*
 * Puts heroes into a simulated battle and checks how they deal damage, take it and use their
 * skill. A test builds its own BattleStage, gets its heroes from AddHero, which gives them the
 * same small attack and health, and then sets the fields that matter directly. Damage arrives
 * either through GetDamage or through a strike, for which the tests call MakeDamageInfo before
 * Strike. Where time matters, the stage must run its frames before the result is read.
 */
using Hollin.TovRPG;
using Xunit;

namespace Tests.Battle.Units;

public sealed class HeroTests
{
    /// <summary>The attack and the health of the heroes here.</summary>
    private const float Attack = 10, Health = 100;

    /// <summary>
    /// A hit of 100 gets 10 % for the element and 20 % for the attacker's bonus, less 5 % for the defender's protection: together 125.
    /// </summary>
    [Theory]
    [InlineData(Tov_Nation.WU, Tov_Nation.CHU, 125, Label = "water beats fire")]
    [InlineData(Tov_Nation.CHU, Tov_Nation.WU, 100, Label = "fire doesn't beat water")]
    [InlineData(Tov_Nation.CHU, Tov_Nation.OTHER, 125, Label = "fire beats darkness")]
    [InlineData(Tov_Nation.HERO, Tov_Nation.FUTURE, 100, Label = "these two are no elements")]
    public void An_element_hits_the_one_it_beats_harder(Tov_Nation attacker, Tov_Nation defender, float damage)
    {
        using var battle = new BattleStage();
        Tov_Soldier_Hero striker = AddHero(battle, Tov_SideLayer.Player, 0);
        Tov_Soldier_Hero target = AddHero(battle, Tov_SideLayer.Enemy, 2);
        striker.unit.nation = attacker;
        // Both parts are set in all four cases, so the two that expect 100 also show that they
        // count for nothing when no element is beaten. The parts are added up: multiplied, 1.1 ×
        // 1.2 × 0.95 would give 125.4.
        striker.status.addElementDamage = 0.2f;
        target.unit.nation = defender;
        target.status.reduceElemnetDamage = 0.05f;
        // A damage of 125 is more than the 100 health from AddHero. From 1000 it leaves 875, so
        // the whole amount can be read off.
        target.status.health = 1000;
        var hit = new Tov_DamageInfo { soldier = striker, bHero = true, damage = 100 };
        Assert.True(target.GetDamage(hit, force: false));

        // The hit itself stays as it was, since the attacker's next blow may be made with it too.
        Assert.Equal((1000 - damage, 100), (target.status.health, hit.damage));
    }

    [Fact]
    public void A_critical_hit_kills_a_soldier_but_only_doubles_the_damage_to_a_hero()
    {
        using var battle = new BattleStage();
        Tov_Soldier_Hero striker = AddHero(battle, Tov_SideLayer.Player, 0);
        // A chance of 1 makes the blow critical without any luck.
        striker.status.criticalChance = 1;
        // Doubled damage would be 20, which is nothing against 10000 health, so only a critical
        // hit that kills outright can pass.
        Tov_Soldier soldier = battle.Add(Tov_SideLayer.Enemy, 1, numbers: static status => status.health = 10000);
        Tov_Soldier_Hero hero = AddHero(battle, Tov_SideLayer.Enemy, 1);
        striker.targetObject = soldier.Node;
        striker.MakeDamageInfo();
        striker.Strike();
        Assert.True(soldier.isDead);

        striker.targetObject = hero.Node;
        // The damage is made once for two strikes. Each must take 20, which leaves 60; if the
        // second doubled the first one's result again, it would take 40 and leave 40.
        striker.MakeDamageInfo();
        striker.Strike();
        striker.Strike();

        // The hero was hit twice.
        Assert.Equal(Health - (2 * 2 * Attack), hero.status.health);
    }

    [Fact]
    public void A_hero_whose_attacks_miss_kills_no_soldier()
    {
        using var battle = new BattleStage();
        Tov_Soldier_Hero striker = AddHero(battle, Tov_SideLayer.Player, 0);
        // A critical hit would kill the soldier whatever its health, so this shows that a miss
        // stops that effect as well as the damage.
        striker.status.criticalChance = 1;
        Tov_Soldier soldier = battle.Add(Tov_SideLayer.Enemy, 1);
        striker.targetObject = soldier.Node;
        // The condition is there before the damage is made, so it covers both the making and the
        // strike.
        striker.conditionManager.AddCondition(Tov_Condition.Miss, endTime: 5);
        striker.MakeDamageInfo();
        striker.Strike();
        Assert.Equal((false, soldier.MaxHp()), (soldier.isDead, soldier.status.health));
    }

    [Fact]
    public void A_casting_hero_can_neither_be_hurt_nor_stopped()
    {
        using var battle = new BattleStage();
        Tov_Soldier_Hero hero = AddHero(battle, Tov_SideLayer.Player, 0);

        // A cast uses up all charge, however much there is.
        hero.skillCool = 5;
        Assert.True(hero.CastSkill());
        Assert.Equal(0, hero.skillCool);

        // Neither a new state nor a hit ends the cast, and both hits do no damage.
        hero.sfsm.SetCurState("Wait");
        hero.GetDamage(50);
        // This hit is forced, and the cast must refuse even that.
        Assert.False(hero.GetDamage(new Tov_DamageInfo { damage = 50 }, force: true));
        Assert.Equal(("Skill", Health), (hero.sfsm.curStateName, hero.status.health));

        // The skill ends with its clip.
        Assert.True(battle.Stage.RunUntil(() => !hero.castSkill, frames: 60));
        Assert.Equal("Idle", hero.sfsm.curStateName);
        // The protection lasts no longer than the cast: a forced hit counts again.
        Assert.True(hero.GetDamage(new Tov_DamageInfo { damage = 50, hitType = Tov_HitType.Knockback }, force: true));
    }

    [Fact]
    public void A_cast_that_silence_prevents_costs_the_charge_too()
    {
        using var battle = new BattleStage();
        Tov_Soldier_Hero hero = AddHero(battle, Tov_SideLayer.Player, 0);
        hero.skillCool = 5;
        hero.conditionManager.AddCondition(Tov_Condition.Silence, 0);
        // False tells only that no cast began. It doesn't mean that the charge is still there.
        Assert.False(hero.CastSkill());
        Assert.Equal(0, hero.skillCool);
    }

    /// <summary>A target is near up to nine world units away.</summary>
    [Theory]
    [InlineData(Tov_SceneGameType.Scenario, 9, 1)]
    [InlineData(Tov_SceneGameType.Scenario, 9.5f, 0)]
    [InlineData(Tov_SceneGameType.PVP, 9, 0)]
    public void An_automatic_hero_asks_to_cast_when_its_target_is_near(Tov_SceneGameType mode, float distance, int asked)
    {
        using var battle = new BattleStage(mode: mode);
        var scene = new Scene(battle.Conductor);
        // The scene must be in place before the frames run, since the requests to cast are counted
        // there.
        battle.Conductor.gameScene = scene;
        Tov_Soldier_Hero hero = AddHero(battle, Tov_SideLayer.Player, 0);
        hero.targetObject = battle.Add(Tov_SideLayer.Enemy, distance).Node;
        hero.autoSkill = true;
        // The charge is full after half a second: not yet at the first check after 0.4 seconds,
        // but well before the second at 0.8.
        hero.maxCool = 0.5f;
        battle.Stage.RunSeconds(0.4f);
        Assert.Equal(0, scene.Asked);
        // The charge has then been full for about 0.3 seconds, many frames long, and still one
        // request is expected, not one for each frame.
        battle.Stage.RunSeconds(0.4f);

        // In a duel a hero casts without asking.
        Assert.Equal((asked, mode == Tov_SceneGameType.PVP), (scene.Asked, hero.castSkill));
    }

    private static Tov_Soldier_Hero AddHero(BattleStage battle, Tov_SideLayer side, float x) => (Tov_Soldier_Hero)battle.Add(
        side,
        x,
        kind: BattleStage.Hero,
        numbers: static status => (status.attack, status.health) = (Attack, Health));

    /// <summary>
    /// Counts the requests to cast and doesn't carry them out, which is why castSkill is expected
    /// to stay false outside a duel.
    /// </summary>
    private sealed class Scene(Tov_SceneController controller) : Tov_GameScene(controller)
    {
        public int Asked { get; private set; }

        public override void AutoSkill(Tov_Soldier_Hero hero) => Asked++;
    }
}
