using Hollin.TovRPG;
using Xunit;

namespace Tests.Battle.Skills;

public sealed class SkillSlotTests
{
    [Fact]
    public void Skills_take_the_grade_that_the_hero_gets_after_they_were_loaded()
    {
        Errors.Expect("Not Found Active Skill");
        using var battle = new CastBattle(Tov_SceneGameType.Test);
        Tov_Soldier_Hero hero = battle.Hero("A", Tov_SideLayer.Player);
        Tov_SkillManager skills = hero.skillMan!;
        skills.skills[3] = new Tov_SkillTable { skillId = 2004 };
        skills.skills[4] = new Tov_SkillTable { skillId = 2000 };
        skills.LoadSkill();
        Tov_ActiveSkill active = skills.ActiveSkill()!;
        active.skillValue = [1, 2, 3];
        skills.PassiveSkill()!.type = Tov_SkillType.PassiveSkill;

        hero.grade = 2;
        skills.SetSkillLevel(hero);
        Assert.Equal(3, active.activeEffect[0]!.skillValue);
        Assert.Equal(1, skills.PassiveSkill()!.skillLevel);
        Assert.Null(skills.PassiveSkill2());

        // Beyond the last entry it stays the last one.
        hero.grade = 7;
        skills.SetSkillLevel(hero);
        Assert.Equal(3, skills.ActiveSkillValue());
        Assert.Equal(20, skills.ActiveCoolTime());

        skills.Init();
        Assert.Equal(0, skills.ActiveSkillValue());
        Assert.Equal(0, skills.ActiveCoolTime());
    }
}
