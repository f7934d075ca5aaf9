using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A hero's active skill and one or two passive ones. Its template is <c>menuui/hero-skills</c>.</summary>
public sealed class HeroSkillBlock : Component
{
    /// <summary>The sheet of the skill table that lists the passive skills.</summary>
    private const int PassiveSheet = 1;

    public SkillLine active, passive, passive2;

    public static ActiveSkillInfo.Param? ActiveSkillOf(int heroId) =>
        Tov_Data.Instance.GetHeroSkillParam(heroId) is { } skills ? Tov_Data.Instance.GetActiveSkillParam(skills.activeSkill) : null;

    public void Show(int heroId)
    {
        SkillInfo.Param skills = Tov_Data.Instance.GetHeroSkillParam(heroId)!;
        ActiveSkillInfo.Param skill = ActiveSkillOf(heroId)!;
        active.Show($"skillactive_{heroId}", skill.skillName, skill.explain);
        ShowPassive(passive, skills.passiveSkillId);
        ShowPassive(passive2, skills.passive2SkillId);
    }

    private static void ShowPassive(SkillLine line, int id)
    {
        line.Node.SetActive(id > 0);
        if (id > 0 && Tov_Data.Instance.GetSkillParam(id, PassiveSheet) is { } skill)
        {
            line.Show($"skillpassive_{id}", skill.skillName, skill.explain);
        }
    }
}

/// <summary>One skill: its icon, its name and what it does.</summary>
public sealed class SkillLine : Component
{
    public Picture icon;
    public Text skillName, explain;

    public void Show(string sprite, string nameKey, string explainKey)
    {
        icon.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("skillicon", sprite);
        skillName.Value = Tov_Language.STR_Data(nameKey);
        explain.Value = Tov_Language.STR_Data(explainKey);
    }
}
