using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The card of a skill that waits for its turn.</summary>
public sealed class Tov_PvpSkillItem : Component
{
    public Text heroName;
    public Picture heroIcon;
    public Text skillName;

    /// <summary>The sign that the hero can't cast at present.</summary>
    public Text condition;

    public void SetSkillInfo(Tov_Soldier_Hero hero)
    {
        Tov_Data tables = Tov_Data.Instance;
        int id = hero.unit.id;
        heroName.Value = HeroPortrait.Name(id);
        heroIcon.Sprite = HeroPortrait.Small(id);
        int skillId = tables.GetHeroSkillParam(id)?.activeSkill ?? 0;
        skillName.Value = tables.GetActiveSkillParam(skillId) is { } skill ? Tov_Language.STR_Data(skill.skillName) : "";
        SetCondition(isStiff: false);
    }

    /// <summary>Shows whether the hero can't cast at present.</summary>
    public void SetCondition(bool isStiff)
    {
        condition.Node.SetActive(isStiff);
        heroIcon.IsGrey = isStiff;
    }
}
