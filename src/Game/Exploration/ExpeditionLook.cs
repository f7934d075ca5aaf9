using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>How the menu and its popups name and picture an expedition.</summary>
public static class ExpeditionLook
{
    private const int MinutesInHour = 60;

    /// <param name="chapter">The chapter to which the expedition goes, counted from 1.</param>
    public static string Name(int chapter) => Tov_Language.STR($"value_menu_exploration_{chapter}");

    /// <inheritdoc cref="Name"/>
    public static Sprite? Land(int chapter) => Tov_AssetLoader.Instance.GetSpriteFromFile("expedition", $"land-{chapter}");

    /// <summary>Writes how long an expedition takes. Up to a full hour it is told in minutes.</summary>
    public static string Duration(ExploreData.Param expedition) => expedition.totalTime <= MinutesInHour
        ? Tov_Language.STR("value_Min", Format.Number(expedition.totalTime))
        : Format.Duration(TimeSpan.FromMinutes(expedition.totalTime));

    public static string Conditions(ExploreData.Param expedition)
    {
        string[] names = [.. expedition.condition.Where(static id => id != 0).Select(ConditionName)];
        string wanted = names.Length > 0 ? string.Join(", ", names) : Tov_Language.STR("value_noting");
        return Tov_Language.STR("value_map_expolation_condition", wanted);
    }

    /// <summary>The words of a condition, with spaces at which no line breaks.</summary>
    private static string ConditionName(int id) => Tov_Language.STR_Data(Tov_Data.Instance.GetExploreConditionData(id)!.name).Replace(' ', '\u00a0');
}
