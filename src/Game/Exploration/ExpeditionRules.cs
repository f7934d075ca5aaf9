namespace Hollin.TovRPG;

/// <summary>The rules of expeditions that client and server share.</summary>
public static class ExpeditionRules
{
    /// <summary>The stage that opens a chapter for expeditions: its last one.</summary>
    public static int OpeningStage(int chapter) => chapter * Tov_Data.StagesInChapter;

    /// <summary>
    /// Whether a hero meets all conditions of an expedition. By their ids they ask for men or women, for one of the four elements, for a rank or
    /// better, and for a grade or better.
    /// </summary>
    /// <param name="expedition">The table's row.</param>
    /// <param name="hero">The hero's row, which tells gender and element.</param>
    /// <param name="worth">The hero's rank, counted from 0.</param>
    /// <param name="grade">The hero's grade, counted from 0.</param>
    public static bool Admits(ExploreData.Param expedition, CharacterData.Param hero, int worth, int grade)
    {
        return expedition.condition.All(IsMet);

        bool IsMet(int id) => id switch
        {
            1 or 2 => hero.gender == id - 1,
            >= 3 and <= 6 => hero.nation == id - 2,
            >= 7 and <= 11 => worth >= id - 7,
            >= 12 and <= 16 => grade >= id - 12,
            _ => true,
        };
    }
}
