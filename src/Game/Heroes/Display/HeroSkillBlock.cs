using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A hero's active skill and one or two passive ones. Its template is <c>menuui/hero-skills</c>.</summary>
public sealed class HeroSkillBlock : Component
{
    public SkillLine active, passive, passive2;

    /// <summary>What the hero does for the squad as its leader. Both leader skills share the line.</summary>
    public SkillLine leader;

    public static ActiveSkillInfo.Param? ActiveSkillOf(int heroId) =>
        Tov_Data.Instance.GetHeroSkillParam(heroId) is { } skills ? Tov_Data.Instance.GetActiveSkillParam(skills.activeSkill) : null;

    /// <summary>Says what a hero in the first slot does for the squad.</summary>
    /// <param name="grade">The hero's grade, for a text that tells how much it is. Null leaves that out.</param>
    public static string LeaderText(int heroId, int? grade = null) => string.Join(
        ' ',
        Tov_Data.Instance.GetHeroSkillParam(heroId)!.leaderSkillId
            .Select(static id => Tov_Data.Instance.GetSkillParam(id, SkillData.Leader))
            .OfType<SkillData.Param>()
            .Select(skill => grade is { } known ? WithAmount(skill, known) : Tov_Language.STR_Data(skill.explain)));

    /// <summary>
    /// Adds the amount to a leader skill's text. Defence, evasion and critical chance are percentages themselves, so "+48%" would promise far too much. The
    /// factor is the most by which the whole number can grow: the skill leaves out what equipment adds to evasion and critical chance. In some modes, such as
    /// the campaign, it also leaves out what levels and equipment add to the defence.
    /// </summary>
    private static string WithAmount(SkillData.Param skill, int grade)
    {
        float part = skill.value[grade];
        string amount = LeaderSkill.BuffOf(skill.id) is Tov_Condition.DefUp or Tov_Condition.Evasion or Tov_Condition.CriticalChanceUp
            ? Tov_Language.STR("value_leader_factor", HeroStatLines.Decimals(1 + part, "0.##"))
            : "+" + HeroStatLines.Percent(part, "0");
        return $"{Tov_Language.STR_Data(skill.explain).TrimEnd('.')} ({amount}).";
    }

    /// <summary>Shows all skills of a hero.</summary>
    /// <param name="grade">The hero's grade, for the <see cref="LeaderText"/>.</param>
    public void Show(int heroId, int? grade = null)
    {
        SkillInfo.Param skills = Tov_Data.Instance.GetHeroSkillParam(heroId)!;
        ActiveSkillInfo.Param skill = ActiveSkillOf(heroId)!;
        active.Show($"skillactive_{heroId}", skill.skillName, skill.explain);
        ShowPassive(passive, skills.passiveSkillId);
        ShowPassive(passive2, skills.passive2SkillId);
        leader.icon.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("skillicon", $"leaderskill_icon{skills.leaderSkillId[0]}");
        leader.explain.Value = LeaderText(heroId, grade);
    }

    private static void ShowPassive(SkillLine line, int id)
    {
        line.Node.SetActive(id > 0);
        if (id > 0 && Tov_Data.Instance.GetSkillParam(id, SkillData.Passive) is { } skill)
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
