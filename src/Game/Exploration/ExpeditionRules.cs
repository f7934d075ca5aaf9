namespace Hollin.TovRPG;

/// <summary>The rules of expeditions that client and server share.</summary>
public static class ExpeditionRules
{
    /// <summary>The number of heroes who go together.</summary>
    public const int TeamSize = 3;

    /// <summary>The first ids of the table's conditions for a gender, for an element, for a rarity or better, and for a grade or better.</summary>
    private const int FirstGender = 1, FirstElement = 3, FirstRarity = 7, FirstGrade = 12;

    /// <summary>The number of stages that must be won before expeditions go to a chapter: all up to its last one.</summary>
    /// <param name="chapter">Counted from 1.</param>
    public static int OpeningStage(int chapter) => chapter * Tov_Data.StagesInChapter;

    /// <summary>Whether a hero meets all conditions of an expedition.</summary>
    /// <param name="expedition">The table's row.</param>
    /// <param name="hero">The hero's row, which tells gender and element.</param>
    /// <param name="worth">The hero's rarity, counted from 0.</param>
    /// <param name="grade">The hero's grade, counted from 0.</param>
    public static bool Admits(ExploreData.Param expedition, CharacterData.Param hero, int worth, int grade)
    {
        return expedition.condition.All(IsMet);

        bool IsMet(int id) => id switch
        {
            >= FirstGrade => grade >= id - FirstGrade,
            >= FirstRarity => worth >= id - FirstRarity,
            >= FirstElement => hero.Element == id - FirstElement,
            >= FirstGender => hero.gender == id - FirstGender,
            _ => true,
        };
    }
}
