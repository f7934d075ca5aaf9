using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Battle;

/// <summary>What becomes of units that fall while somebody casts, and of heroes who come back to life.</summary>
public sealed class FallenHeroTests
{
    private const int Fighter = 2017, Caster = 1001;

    /// <summary>Three heroes, each of whom brings back one fallen friend.</summary>
    private static readonly int[] Savers = [2004, 3015, 3016];

    private static Tov_UnitManager Units => Tov_UnitManager.Instance;

    /// <param name="castsByItself">
    /// Whether the heroes cast by themselves. Then a blow keeps the hero from it when its turn comes, and it falls. Otherwise it falls and gets up while its
    /// friend still casts.
    /// </param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_hero_who_falls_while_it_waits_to_cast_does_so_after_its_return(bool castsByItself)
    {
        using RunningBattle battle = Fight([Fighter, Caster, .. Savers], castsByItself);
        Tov_Soldier_Hero hero = HeroOf(Fighter), friend = HeroOf(Caster);
        Units.skillCastManager.PushSkill(friend, player: true);
        hero.skillCool = hero.maxCool;
        battle.RunUntil(() => hero.waitSkill);
        Units.skillCastManager.PushSkill(hero, player: true);
        if (castsByItself)
        {
            battle.RunUntil(() => !friend.castSkill);
            Throw(hero, damage: 1);
            battle.Stage.RunFrame();
        }

        hero.GetDamage(1e6f);
        Assert.True(hero.isDead);
        battle.RunUntil(() => hero.castSkill);

        // The card must not glow while the skill charges anew.
        battle.Stage.RunSeconds(1);
        Assert.Equal("idle", battle.Screen.heroSlots[hero.uiSlotNumber].slot.Get<Animator>()!.State);
    }

    [Fact]
    public void A_hero_who_falls_again_just_after_its_return_takes_only_one_friend_more()
    {
        using RunningBattle battle = Fight([Fighter, .. Savers]);
        Tov_Soldier_Hero hero = HeroOf(Fighter);
        for (int i = 0; i < 2; i++)
        {
            hero.GetDamage(1e6f);
            battle.RunUntil(() => !hero.isDead);
        }

        battle.Stage.RunSeconds(1);
        Assert.Equal(0, battle.Conductor.resultInfo.heroDead);
        Assert.Single(Savers, static saver => HeroOf(saver).skillMan!.PassiveSkill2() is SecondLife { revivalCount: 1 });
    }

    [Fact]
    public void A_hero_who_returns_in_the_air_lands_first_and_shows_that_it_is_still_slow()
    {
        using RunningBattle battle = Fight([Fighter, .. Savers]);
        Tov_Soldier_Hero hero = HeroOf(Fighter);
        new Tov_ActiveSkill_Effect_Slow { effectValue = [5] }.EffectApply(hero).MoveNext();
        Throw(hero, damage: 1e6f);
        battle.RunUntil(() => !hero.isDead);
        Assert.True(hero.conditionManager.CheckCondition(Tov_Condition.Slow));
        Assert.True(hero.IsThrown);
        battle.RunUntil(() => hero.sfsm.curStateName != "Hit");
        Assert.False(hero.IsThrown);
        battle.RunUntil(() => !hero.conditionManager.Pace.IsSlowed);
        battle.Stage.RunFrame();
        Assert.False(hero.conditionManager.CheckCondition(Tov_Condition.Slow));
    }

    [Fact]
    public void Whoever_falls_during_a_cast_lies_there_before_it_fades()
    {
        using RunningBattle battle = Fight([Fighter, Caster]);
        Units.skillCastManager.PushSkill(HeroOf(Caster), player: true);
        battle.Stage.RunFrame();
        Tov_Soldier_Hero hero = HeroOf(Fighter);
        hero.GetDamage(1e6f);
        battle.Stage.RunSeconds(1);
        Assert.True(HeroOf(Caster).castSkill);
        Assert.Equal("die", hero.anim.State);
        Assert.InRange(hero.anim.StatePart, 0.7f, 1);
    }

    /// <summary>A battle in which the first hero has just begun to strike. Its enemies hardly lose health.</summary>
    private static RunningBattle Fight(int[] squad, bool auto = false)
    {
        var battle = new RunningBattle(
            new BattleTrial { Squad = squad, Auto = auto, Level = 30 },
            until: static () => Tov_SceneController.InstanceOrNone is { bStart: true } && HeroOf(Fighter).sfsm.curStateName == "Attack");
        Array.ForEach(Units.GetUnits(Tov_SideLayer.Enemy), static enemy => enemy.status.health = 1e6f);
        return battle;
    }

    private static Tov_Soldier_Hero HeroOf(int id) =>
        Units.GetUnits(Tov_SideLayer.Player, Tov_UnitType.HERO).OfType<Tov_Soldier_Hero>().First(hero => hero.unit.id == id);

    private static void Throw(Tov_Soldier_Hero hero, float damage) =>
        hero.GetDamage(new Tov_DamageInfo { damage = damage, skillDamage = true, hitType = Tov_HitType.Flyback, knockbackValue = 5, direction = -Vector2.UnitX }, force: true);
}
