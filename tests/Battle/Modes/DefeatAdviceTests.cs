using Hollin.TovRPG;
using Xunit;

namespace Tests.Battle;

/// <summary>What the player reads after a defeat.</summary>
public sealed class DefeatAdviceTests
{
    [Theory]
    [InlineData(true, 0.5f, "skill “Second Sketch” did 90% of the damage to your squad. Level up your heroes until they survive it")]
    [InlineData(false, 0.5f, "Cast skills as soon as they are ready")]
    [InlineData(false, 0.9f, "Level up your heroes, or try another one in the first slot.")]
    public void The_advice_names_a_skill_that_has_felled_the_squad_and_goes_by_the_bosss_health(bool bySkill, float left, string words)
    {
        using var battle = new RunningBattle();
        Tov_UnitManager units = Tov_UnitManager.Instance;
        units.ReadyUnitByDropBoss();
        Tov_Soldier_Hero boss = units.GetBossUnit()!;
        boss.status.health = boss.MaxHp() * left;

        // Poison takes a tenth, and then a blow that is far harder than it needs to be takes the rest.
        Tov_Soldier[] squad = units.GetUnits(Tov_SideLayer.Player, Tov_UnitType.HERO);
        var blow = new Tov_DamageInfo { soldier = boss, skillDamage = bySkill, bHero = true, damage = 1e6f };
        Array.ForEach(squad, static hero => hero.GetDamage(hero.status.health / 10));
        Array.ForEach(squad, hero => hero.GetDamage(blow, force: true));

        Tov_GameOverUI result = battle.Screen.gameOverUI!.Get<Tov_GameOverUI>()!;
        battle.RunUntil(() => result.Node.IsActive);
        Assert.Contains(words, result.advice.Value);
    }

    [Theory]
    [InlineData(new[] { 1001, 1003, 1004, 3001, 2005 }, "Their squad is mostly Ember. Tide heroes do 10% more damage to it.")]
    [InlineData(new[] { 1001, 1003, 3001, 2005, 0 }, "")]
    public void A_squad_with_a_main_element_has_a_weakness(int[] squad, string words)
    {
        using var battle = new RunningBattle();
        Assert.Equal(words, SquadElements.Weakness(squad));
    }
}
