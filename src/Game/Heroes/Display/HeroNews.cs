namespace Hollin.TovRPG;

/// <summary>Answers a press on a hero whom the player is about to fight.</summary>
public static class HeroNews
{
    /// <summary>Tells who the hero is and what the hero's skill does, since that may decide the fight.</summary>
    /// <param name="hero">The hero's id.</param>
    /// <param name="level">The level as it is written.</param>
    /// <param name="more">What else there is to say, a line each.</param>
    public static void Tell(int hero, string level, params string[] more)
    {
        string who = $"{HeroPortrait.Name(hero)} · {SquadElements.Name(SquadElements.Of(hero))} · {level}";
        Popups.Message(string.Join('\n', [who, .. SkillOf(hero), .. more]));
    }

    /// <summary>What the skill does, which is the first line of its text. The second one only tells how it looks.</summary>
    private static string[] SkillOf(int hero) => HeroSkillBlock.ActiveSkillOf(hero) is { } skill
        ? [Tov_Language.STR("value_enemy_skill", Tov_Language.STR_Data(skill.skillName), Tov_Language.STR_Data(skill.explain).Split('\n')[0])]
        : [];
}
