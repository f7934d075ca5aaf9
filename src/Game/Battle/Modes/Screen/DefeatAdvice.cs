namespace Hollin.TovRPG;

/// <summary>Says after a defeat what has decided the fight, and what helps the next time. All modes share it.</summary>
public static class DefeatAdvice
{
    /// <summary>The part of the squad's losses from which on a single skill is named.</summary>
    private const float GreatPart = 1 / 3f;

    private static Tov_UnitManager Units => Tov_UnitManager.Instance;

    private static bool IsDuel => Tov_SceneController.Instance.sceneGameType is Tov_SceneGameType.PVP or Tov_SceneGameType.War;

    /// <param name="losses">What the squad has lost its health to.</param>
    /// <param name="squad">The ids of its heroes. 0 is an empty slot.</param>
    public static string For(SquadLosses losses, int[] squad)
    {
        Tov_Soldier_Hero? boss = Units.GetBossUnit();
        (int caster, string skill, float part) = losses.WorstSkill;
        var sentences = new List<string>();
        if (part >= GreatPart)
        {
            string named = Tov_Language.STR("value_whose_skill", HeroPortrait.Name(caster), Tov_Language.STR_Data(skill));
            sentences.Add(Tov_Language.STR("value_lost_to_skill", named, $"{100 * part:0}"));
            if (boss?.unit.id == caster)
            {
                sentences.Add(Tov_Language.STR("value_lost_in_time"));
            }
        }

        if (ElementThatHelps(boss, squad) is { } element)
        {
            sentences.Add(element);
        }

        if (sentences.Count == 0 || part < GreatPart)
        {
            sentences.Add(Tov_Language.STR(IsDuel ? "value_lost_leader" : "value_lost_skills"));
        }

        return string.Join(' ', sentences);
    }

    /// <summary>
    /// Names the element that beats the boss or, without one, most of the enemies who are left. A squad that is mostly of that element already reads nothing.
    /// </summary>
    private static string? ElementThatHelps(Tov_Soldier_Hero? boss, int[] squad)
    {
        int[] enemies = [.. Units.GetUnits(Tov_SideLayer.Enemy, Tov_UnitType.HERO).Select(static hero => hero.unit.id)];
        Tov_Nation better = Tov_Soldier_Hero.Against(boss?.unit.nation ?? SquadElements.Main(enemies));
        if (better == Tov_Nation.NONE || SquadElements.Main(squad) == better)
        {
            return null;
        }

        return boss == null
            ? SquadElements.Weakness(enemies)
            : Tov_Language.STR("value_lost_element", SquadElements.Name(better), HeroPortrait.Name(boss.unit.id));
    }
}
