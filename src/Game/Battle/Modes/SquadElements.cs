namespace Hollin.TovRPG;

/// <summary>Compares squads by the elements of their heroes, who are named by their ids. 0 is an empty slot.</summary>
public static class SquadElements
{
    /// <summary>A hero's element. Soldiers, and an empty slot, have <see cref="Tov_Nation.NONE"/>.</summary>
    public static Tov_Nation Of(int hero) => hero > 0 && Tov_Data.Instance.GetHeroParam(hero) is { } row ? (Tov_Nation)row.nation : Tov_Nation.NONE;

    /// <summary>The element of most heroes of a squad: three or more must share it. Otherwise it is <see cref="Tov_Nation.NONE"/>.</summary>
    public static Tov_Nation Main(IEnumerable<int> squad)
    {
        // Squads count the elements from 0, and the table of heroes counts them from 1.
        IEnumerable<int> elements = squad.Where(static hero => hero > 0).Select(static hero => (int)Of(hero) - 1);
        return (Tov_Nation)(SquadRules.SharedElement(elements) + 1);
    }

    /// <summary>Says which heroes do more damage to a squad, or nothing if its elements are mixed.</summary>
    public static string Weakness(IEnumerable<int> squad)
    {
        Tov_Nation element = Main(squad);
        Tov_Nation better = Tov_Soldier_Hero.Against(element);
        return better == Tov_Nation.NONE ? "" : Tov_Language.STR("value_squad_weakness", Name(element), Name(better));
    }

    /// <summary>The name of an element, which mustn't be <see cref="Tov_Nation.NONE"/>. The texts count the elements from 0.</summary>
    public static string Name(Tov_Nation element) => Tov_Language.STR($"element_{(int)element - 1}");
}
