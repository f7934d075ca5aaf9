/*
 * Checks how a hero's grade picks the value or level of the skills in its manager's slots. Each
 * test stages a CastBattle and takes hero "A" from it. Two of them then change the skill and the
 * grade by hand and call SetSkillLevel, after which the results are read. The third empties the
 * slots and asks for the values that are left.
 */
using Hollin.TovRPG;
using Xunit;

namespace Tests.Battle.Skills;

public sealed class SkillSlotTests
{
    [Theory]
    [InlineData(0, 1)]
    [InlineData(2, 3)]
    [InlineData(7, 3, Label = "A grade beyond the last value counts like the last")]
    public void The_active_skill_takes_the_value_of_the_heros_grade(int grade, float value)
    {
        using var battle = new CastBattle(Tov_SceneGameType.Test);
        Tov_Soldier_Hero hero = battle.Hero("A", Tov_SideLayer.Player);
        Tov_ActiveSkill skill = hero.skillMan!.ActiveSkill()!;
        // Three values stand for the grades 0 to 2, so grade 2 reads 3, and grade 7 has to stop at
        // that same 3.
        skill.skillValue = [1, 2, 3];
        hero.grade = grade;
        hero.skillMan.SetSkillLevel(hero);
        Assert.Equal(value, hero.skillMan.ActiveSkillValue());
        // The skill's first effect keeps a value of its own, which has to follow the manager's.
        Assert.Equal(value, skill.activeEffect[0]!.skillValue);
    }

    /// <summary>All passive skills of the game are of the first kind here. Levels count from 0, as grades do.</summary>
    [Theory]
    [InlineData(Tov_SkillType.Passive2Skill, 2)]
    [InlineData(Tov_SkillType.PassiveSkill, 1)]
    public void A_passive_skill_has_the_heros_grade_or_by_its_kind_always_the_second_level(Tov_SkillType kind, int level)
    {
        const int StunningPassive = 2004;
        using var battle = new CastBattle(Tov_SceneGameType.Test);
        Tov_Soldier_Hero hero = battle.Hero("A", Tov_SideLayer.Player);
        hero.skillMan!.skills[Tov_SkillManager.Passive] = new Tov_SkillTable { skillId = StunningPassive };
        hero.skillMan.LoadSkill();
        Tov_PassiveSkill skill = hero.skillMan.PassiveSkill()!;
        skill.type = kind;
        // Grade 2 differs from the fixed level 1, so the two kinds can't be mistaken for each
        // other.
        hero.grade = 2;
        hero.skillMan.SetSkillLevel(hero);
        Assert.Equal(level, skill.skillLevel);
    }

    [Fact]
    public void A_hero_without_an_active_skill_has_no_value_and_no_time_to_charge()
    {
        Errors.Expect("Not Found Active Skill");
        using var battle = new CastBattle(Tov_SceneGameType.Test);
        Tov_SkillManager skills = battle.Hero("A", Tov_SideLayer.Player).skillMan!;

        // This empties all slots.
        skills.Init();
        Assert.Equal(0, skills.ActiveSkillValue());
        Assert.Equal(0, skills.ActiveCoolTime());
    }
}
