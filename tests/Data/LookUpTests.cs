/*
 * Checks how Tov_Data and Tov_MapData pick rows, on tables so small that a wrong rule gives a
 * different answer. Most tests pass their tables to Open, which writes them into a package, opens
 * a Stage on the folder and returns Tov_Data.Instance; those for maps fill the folder and open the
 * stage themselves. Tests that expect an error announce it through Errors.Expect first, and listen
 * to Logged once the stage exists.
 */
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Data;

/// <summary>The rules by which rows are found, on small tables that tell them apart.</summary>
public sealed class LookUpTests : IDisposable
{
    private readonly PackageFolder folder = new();
    /// <summary>
    /// Null until a test opens it. xUnit makes a new instance of the class for each case, so tables
    /// of one test don't reach another.
    /// </summary>
    private Stage? stage;

    public void Dispose()
    {
        stage?.Dispose();
        folder.Dispose();
    }

    [Fact]
    public void Of_two_rows_with_one_id_heroes_answer_with_the_first_and_equipment_with_the_last()
    {
        // Each pair shares an id and differs in one other value, which shows whether the first or
        // the last row was taken.
        Tov_Data data = Open(
            ("CharacterData", Table<CharacterData, CharacterData.Param>([new() { Id = 7, name = "early" }, new() { Id = 7, name = "late" }])),
            ("TreasureData", Table<TreasureData, TreasureData.Param>([new() { id = 7, name = "early" }, new() { id = 7, name = "late" }])),
            ("TreasureUpData", Table<TreasureUp, TreasureUp.Param>([new() { grade = 2, makeCost = 1 }, new() { grade = 2, makeCost = 2 }])),
            ("PvpUpData", Table<PvpUpData, PvpUpData.Param>([new() { id = 6, index = 0 }, new() { id = 6, index = 1, reset = 5 }])));

        Assert.Equal("early", data.GetHeroParam(7)!.name);
        Assert.Equal("late", data.GetTreasureData(7)!.name);
        Assert.Equal(2, data.GetTreasureUp(2)!.makeCost);

        // The arena's upgrades have a row for each of their values, with a number of its own.
        Assert.Equal(5, data.GetPvpUpData(6, 1)!.reset);
        Assert.Null(data.GetPvpUpData(6, 2));
        Assert.Null(data.GetHeroParam(8));
    }

    [Theory]
    [InlineData(8, 0)]
    [InlineData(10, 2)]
    public void A_stage_is_found_by_its_number_in_the_campaign(int stageOfCampaign, int place)
    {
        // Chapter 1 is the second sheet, and its rows count stages from 0. With eight stages to a
        // chapter, stage 10 of the campaign is 10 - 8 = 2 there. The first sheet is empty, so the
        // eight can't come from counting its rows.
        List<ScenarioData.Param> secondChapter = [.. Numbers(8).Select(static n => new ScenarioData.Param { stage = n })];
        Tov_Data data = Open(("ScenarioData", Table<ScenarioData, ScenarioData.Param>([], secondChapter)));

        Assert.Equal(place, data.GetScenarioData(chapter: 1, stageOfCampaign)!.stage);
    }

    [Fact]
    public void What_lies_beyond_the_last_sheet_is_found_in_it()
    {
        // Both filled sheets of DropItem have a row for chapter 1, and the chance tells them
        // apart: 2 stands in the last. In relationAbilityData just the fifth sheet has a row, so a
        // worth of 7 must fall back to it.
        Tov_Data data = Open(
            ("DropItem", Table<DropItem, DropItem.Param>([], [new() { chapter = 1, chance = [1] }], [new() { chapter = 1, chance = [2] }])),
            ("relationAbilityData", Table<relationAbilityData, relationAbilityData.Param>([], [], [], [], [new() { relationId = 1 }])));

        Assert.Equal([2], data.GetDropItemData(DropItem.LastSheet, chapter: 1)!.chance);
        Assert.NotNull(data.GetRelationAbilityData(worth: 7, id: 1));
    }

    [Fact]
    public void A_list_of_floors_ends_with_the_tower()
    {
        Tov_Data data = Open(("TopInfo", Table<TopInfo, TopInfo.Param>([.. Numbers(100).Select(static n => new TopInfo.Param { floor = n + 1 })])));

        // The list begins with the floor after start. Ten floors from 95 would reach 105, but the
        // tower has 100, so five rows come back and no error.
        Assert.Equal([96, 97, 98, 99, 100], data.GetTopInfoData(type: 0, start: 95, count: 10).Select(static row => row.floor));
    }

    /// <summary>
    /// The present room must match a step exactly. From 60 the next is 70; 70 has no successor and
    /// answers with itself; 65 is no step, so the answer is null.
    /// </summary>
    [Theory]
    [InlineData(60, 70, Label = "the next step")]
    [InlineData(70, 70, Label = "the last one stays")]
    [InlineData(65, null, Label = "between two steps there is no next one")]
    public void Room_grows_to_the_next_step_until_the_last_one(int room, int? next)
    {
        InvenUpgradeInfoData steps = Table<InvenUpgradeInfoData, InvenUpgradeInfoData.Param>([new() { count = 60 }, new() { count = 70 }]);
        Tov_Data data = Open(("InvenUpgradeInfoData", steps));

        Assert.Equal(next, data.GetNextUpData(type: 0, room)?.count);
    }

    [Fact]
    public void A_soldier_that_no_table_has_is_named_in_the_log()
    {
        Errors.Expect("GetSoldierUpData type 3", "GetSoldierUpData level 9");
        // One sheet with one row: type 3 lies beyond the sheets and level 9 beyond the rows, so
        // each call meets a different check and its own message.
        Tov_Data data = Open(("SoldierUpData", Table<SoldierUpData, SoldierUpData.Param>([new() { level = 0 }])));
        var errors = new List<string>();
        stage!.Logged += (_, message, _) => errors.Add(message);

        // The messages have no space before "out", since people search logs for them as they are.
        Assert.Null(data.GetSoldierUpData(level: 0, type: 3));
        Assert.Null(data.GetSoldierUpData(level: 9, type: 0));
        Assert.Equal(["GetSoldierUpData type 3out of range", "GetSoldierUpData level 9out of range"], errors);
    }

    /// <summary>
    /// Both sheets have five rows. In the first, level 9 is at least 5 and gets the last row, level
    /// 4, while level 4 is found as itself. In the second, level 5 gets the last row, which is
    /// level 5 too. A level below the first row gives null in both.
    /// </summary>
    [Theory]
    [InlineData(0, 4, 4)]
    [InlineData(0, 9, 4)]
    [InlineData(0, -1, null)]
    [InlineData(1, 5, 5)]
    [InlineData(1, 0, null)]
    public void Lanterns_whose_level_is_at_least_the_number_of_rows_get_the_last_row(int sheet, int level, int? found)
    {
        // The first sheet counts its levels from 0, the second from 1.
        Tov_Data data = Open(("FlyShipSkillData", Table<FlyShipSkillData, FlyShipSkillData.Param>(
            [.. Numbers(5).Select(static n => new FlyShipSkillData.Param { level = n })],
            [.. Numbers(5).Select(static n => new FlyShipSkillData.Param { level = n + 1 })])));

        Assert.Equal(found, data.GetFlyShipSkillData(sheet, level)?.level);
    }

    [Fact]
    public void Level_bands_are_known_once_a_hero_was_asked_for()
    {
        Tov_Data data = Open(("CharacterData", Table<CharacterData, CharacterData.Param>([new() { Id = 1, maxLevel = [10, 20, 30] }])));

        // The bands are not known yet, so even 25 answers 0. This is why callers must fetch a hero
        // first.
        Assert.Equal(0, data.HeroLevelGrade(25));
        data.GetHeroParam(1);
        // The argument is the level less 1, and the answer is how many maxima it has reached: 9
        // gives 0, 10 gives 1. At 30 all three are reached, and 3 is one past the last index of
        // maxLevel.
        Assert.Equal([0, 1, 3], new[] { 9, 10, 30 }.Select(data.HeroLevelGrade));
    }

    [Fact]
    public void Games_in_one_process_share_a_table_and_only_chosen_rows_come_in_a_new_list()
    {
        Tov_Data data = Open(("EventShopData", Table<EventShopData, EventShopData.Param>([new() { id = 1, type = 2 }, new() { id = 2 }])));

        // The whole table comes back as the shared list itself, so a caller that changed it would
        // change it for others. A choice by type is a new list on each call.
        Assert.Same(data.GetEventShopData(), data.GetEventShopData());
        Assert.NotSame(data.GetEventShopDataType(2), data.GetEventShopDataType(2));
        EventShopData.Param row = data.GetEventShopData(1)!;

        using var another = new Stage(new StageSetup { Seed = 1, ContentFolder = folder.Path });
        // The second stage reads the same folder and gets the very same row object, so a value
        // written to a row in one game would show in the other.
        Assert.Same(row, Tov_Data.Instance.GetEventShopData(1));
    }

    [Fact]
    public void A_missing_table_answers_nothing_and_is_named_in_the_log()
    {
        Errors.Expect("Table UserLevelData is missing", "Table HeroMessage is missing");
        Tov_Data data = Open(("ItemData", Table<ItemData, ItemData.Param>([])));
        var errors = new List<string>();
        stage!.Logged += (_, message, _) => errors.Add(message);

        // A missing table gives an empty list or an empty text instead of null or an exception, so
        // callers can go on; the log is the sign that something is wrong.
        Assert.Empty(data.GetUserLevelData());
        Assert.Equal("", data.GetRandomHeroMessage(1, state: 0));
        Assert.Contains("Table UserLevelData is missing", errors);
    }

    [Fact]
    public void A_scene_keeps_the_units_of_its_first_map()
    {
        folder.AddTable(new MapUnitPointData { param = [new() { unitId = 1 }] }, "mapdata", "one");
        folder.AddTable(new MapUnitPointData { param = [new() { unitId = 2 }] }, "mapdata", "two");
        stage = new Stage(new StageSetup { Seed = 1, ContentFolder = folder.Path });

        Assert.Equal(1, Tov_MapData.Instance.GetMapUnitPointData("one")[0].unitId);
        // The second map is in the package, but the units of the first are returned, whatever name
        // is asked for. Another map needs another Tov_MapData.
        Assert.Equal(1, Tov_MapData.Instance.GetMapUnitPointData("two")[0].unitId);
    }

    [Fact]
    public void A_floor_without_a_map_is_named_in_the_log()
    {
        const int Tower = 2;
        Errors.Expect("Tower 2 has no map for floor 2");
        // The place of a sheet is the number of its tower, so two empty sheets stand before that
        // of tower 2. The index of a floor counts from 0 but the log from 1: index 1 is told as
        // floor 2.
        folder.AddSheets<TopMapData, TopMapData.Param>([[], [], [new() { map = "first" }]], "mapdata");
        stage = new Stage(new StageSetup { Seed = 1, ContentFolder = folder.Path });

        Assert.Equal("first", Tov_MapData.Instance.GetMapData(Tower, index: 0)!.map);
        Assert.Null(Tov_MapData.Instance.GetMapData(Tower, index: 1));
    }

    private static IEnumerable<int> Numbers(int count) => Enumerable.Range(0, count);

    /// <summary>
    /// The order of the lists is the order of the sheets, by which the game asks for them. The
    /// separate first parameter makes sure that there is at least one sheet.
    /// </summary>
    private static TTable Table<TTable, TRow>(List<TRow> first, params List<TRow>[] others)
        where TTable : StaticTable<TRow>, new()
        where TRow : class => new() { sheets = [.. others.Prepend(first).Select(static rows => new StaticTable<TRow>.Sheet { list = rows })] };

    /// <summary>
    /// Call it once in a test: the field keeps one stage for Dispose, and a second call would
    /// replace it undisposed.
    /// </summary>
    private Tov_Data Open(params (string Name, object Table)[] tables)
    {
        Array.ForEach(tables, table => folder.AddTable(table.Table, "data", table.Name));
        stage = new Stage(new StageSetup { Seed = 1, ContentFolder = folder.Path });
        return Tov_Data.Instance;
    }
}
