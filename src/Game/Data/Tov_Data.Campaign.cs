namespace Hollin.TovRPG;

// The campaign, its drops, the player's levels, week dungeons and expeditions.
public sealed partial class Tov_Data
{
    public const int Chapters = 15, StagesInChapter = 8, Stages = Chapters * StagesInChapter;

    /// <summary>The most that can be won on a stage.</summary>
    public const int StarsInStage = 3;

    /// <summary>A ticket that is missing comes back after this time.</summary>
    public static readonly TimeSpan TicketInterval = TimeSpan.FromMinutes(3);

    private UserLevelData? userLevelData;
    private ScenarioData? scenarioInfos;
    private DropItem? dropItemData;
    private WeekDungeonInfo? weekDungeonInfoData;
    private WeekDungeonData? weekDungeonData;
    private ExploreData? exploreData;
    private ExploreConditionData? exploreConditionData;

    /// <summary>The name that a stage's map and the table of its units share, such as "Map_Stage08".</summary>
    /// <param name="stage">Counted from 1 over the whole campaign.</param>
    public static string MapOfStage(int stage) => $"Map_Stage{stage:00}";

    /// <summary>The package with the maps of a chapter.</summary>
    /// <param name="chapter">Counted from 1.</param>
    public static string PackageOfChapter(int chapter) => $"chapter{chapter:00}";

    /// <param name="chapter">The chapter, counted from 0.</param>
    /// <param name="stage">Within the chapter or over the whole campaign, from 0.</param>
    public ScenarioData.Param? GetScenarioData(int chapter, int stage) =>
        Table(ref scenarioInfos).Rows(chapter).At(stage % StagesInChapter);

    /// <param name="type">The sheet, or <see cref="DropItem.LastSheet"/>.</param>
    /// <param name="chapter">The chapter, counted from 1.</param>
    public DropItem.Param? GetDropItemData(int type, int chapter)
    {
        DropItem table = Table(ref dropItemData);
        int sheet = type == DropItem.LastSheet ? table.sheets.Count - 1 : type;
        return table.Rows(sheet).First(chapter, static (row, key) => row.chapter == key);
    }

    /// <param name="level">The player's level, counted from 0.</param>
    public UserLevelData.Param? GetUserLevelData(int level) => Table(ref userLevelData).Rows().At(level);

    /// <summary>All levels. Their number is the highest level that a player can reach.</summary>
    public UserLevelData.Param[] GetUserLevelData() => [.. Table(ref userLevelData).Rows()];

    /// <param name="id">The dungeon, as the days' rows of <see cref="WeekDungeonData"/> name it.</param>
    public WeekDungeonInfo.Param? GetWeekDungeonInfoData(int id) =>
        Table(ref weekDungeonInfoData).Rows().First(id, static (row, key) => row.id == key);

    /// <param name="day">The day of the week from 1, which is Monday.</param>
    public WeekDungeonData.Param? GetWeekDungeonData(int day) =>
        Table(ref weekDungeonData).Rows().First(day, static (row, key) => row.day == key);

    /// <param name="mode">The sheet. All expeditions stand in sheet 0.</param>
    public List<ExploreData.Param> GetExploreData(int mode) => Table(ref exploreData).Rows(mode);

    public ExploreConditionData.Param? GetExploreConditionData(int id) =>
        Table(ref exploreConditionData).Rows().First(id, static (row, key) => row.id == key);
}
