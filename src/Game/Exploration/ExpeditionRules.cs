namespace Hollin.TovRPG;

/// <summary>What client and server both have to know of expeditions.</summary>
public static class ExpeditionRules
{
    /// <summary>The stage that opens a chapter for expeditions: its last one.</summary>
    public static int OpeningStage(int chapter) => chapter * Tov_Data.StagesInChapter;

    /// <summary>Whether a hero meets all conditions. Each asks for men, women, one of the four elements, a rank or a grade.</summary>
    public static bool Admits(ExploreData.Param expedition, CharacterData.Param hero, int worth, int grade) => expedition.condition.All(id => id switch
    {
        1 or 2 => hero.gender == id - 1,
        >= 3 and <= 6 => hero.nation == id - 2,
        >= 7 and <= 11 => worth >= id - 7,
        >= 12 and <= 16 => grade >= id - 12,
        _ => true,
    });
}
