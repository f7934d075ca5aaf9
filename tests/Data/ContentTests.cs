/*
 * Builds the game's real tables and texts and holds them against the design. The tests of faults
 * copy the content into a temporary folder, damage one place and build that copy, so the project's
 * files stay untouched. The tests of values open a Stage on the packages that BuiltTables makes
 * once for the whole run, and work out from the rows what the game would reckon. Expected numbers
 * come from the formulas of Balance or are written out as products of the design's factors.
 */
using ContentBuilder.Building;
using ContentBuilder.Tables;
using ContentBuilder.Tables.Design;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Data;

/// <summary>The game's own tables and texts: whether they are sound, and whether they say what the design says.</summary>
public sealed class ContentTests
{
    /// <summary>
    /// How many times as strong as at first a hero is at level 60. The band that begins with level 31 begins with 4.8, and each level after that adds 0.17.
    /// </summary>
    private const float Level60 = 4.8f + (29 * 0.17f);

    /// <summary>File, what stands in it, what is written there instead, and what the build says to that.</summary>
    public static TheoryData<string, string, string, string> Faults => new()
    {
        { "content/tables/data/ItemData.csv", "101,Elixir,item_101", "101,Elixir,item_nobody", "wants the text item_nobody" },
        { "content/tables/data/ItemData.csv", "101,Elixir", "x,Elixir", "itemId can't be \"x\"" },
        { "content/tables/design/heroes.csv", "1001,Cinder,fire,male,C,fighter", "1001,Cinder,fire,male,C,baker", "there is no role baker" },
        { "content/tables/design/heroes.csv", "1005|3011|4013|1013", "1005|3011|4013|1", "names 1, which CharacterData doesn't have" },
        { "content/tables/design/bosses.csv", "0.6|0.6|0.6|0.6|1|1,grumpy", "0.6|0.6|0.6|0.6|1,grumpy", "each of the resistances needs one chance" },
        { "content/tables/design/stages.csv", "SSS|SSSS|SSSSS,3011", "SSS|SSSS|SSSSX,3011", "there is no soldier X" },
        { "content/tables/design/heroes.csv", "1001,Cinder,fire", "1001,Cinder,7", "element can't be \"7\"" },
        { "content/tables/design/heroes.csv", "2001|2000,1005", "2001,1005", "a hero needs two leader skills and two passive ones" },
        { "content/tables/design/stages.csv", "SPA,93,hero skillCool 0.5", "SPA,93,hero skillCool 1", "must name a part from 0 to below 1" },
        { "content/tables/design/weekdungeons.csv", "4,Dusk quarry", "9,Dusk quarry", "WeekDungeonInfo has no dungeon 9" },
        { "content/tables/design/weekdungeons.csv", "SPA|SPAH,0.7|0.35", "SPA|SPAH,0.7", "reinforcements and atBossHealth go together" },
        { "content/tables/design/towers.csv", "23|23|23|23|23,2|2|2|2|2", "23|23|23|23,2|2|2|2|2", "enemy, level, Grade and Overpower have five entries" },
        { "content/tables/design/towers.csv", "23|23|23|23|23,2|2|2|2|2", "23|23|23|23|23,2|2|2|2|0", "hero 2015 has no grade 0" },
        { "content/tables/data/TreasureData.csv", "10001,Paper sabre,0", "10001,Paper sabre,6", "there is no row in equipmentbook.csv for grade 6" },
        { "content/tables/data/TreasureData.csv", "equip_10001,118,0,1|0|5|", "equip_10001,118,0,1|0|13|", "no piece has option 13" },
        { "content/tables/data/MissionData/0-daily.csv", "2,0,Raise heroes", "3,0,Raise heroes", "so 2 must stand here" },
        { "content/tables/data/MissionData/0-daily.csv", "2,0,Raise heroes", "2,1,Raise heroes", "so 0 must stand here" },
        { "content/tables/data/EventShopItem.csv", "2|101|202|0,300|1500|1|0", "2|101|202|106|0,300|1500|1|1|0", "hold up to three items" },
        { "content/texts/Languages/shop.english.xml", "name=\"value_Shop_buy\"", "name=\"value_Shop_by\"", "value_Shop_by is missing in Korean" },
        { "content/texts/Languages/arena.english.xml", "ends in @[#@]", "@[ends in @[#@]", "value_menu_pvp_season doesn't close what it colours" },
        { "content/texts/Languages/chat.english.xml", "#1 lost to #2", "#1 lost to {1}", "value_chat_war_lose must have # for one value, or #1 and #2 for two" },
        { "content/texts/Languages_UI/arena.english.xml", ">My record<", ">My # record<", "Text_arena_record has a mark for a value" },
        { "content/texts/stories/stage08.md", "**Pin** · 핀", "**Pim** · 핀", "nobody is called Pim" },
    };

    /// <summary>
    /// The cases of faults rest on this: a message found there comes from the damage, since the
    /// undamaged content has none.
    /// </summary>
    [Fact]
    public void The_build_finds_no_fault_in_tables_and_texts() => Assert.Empty(BuiltTables.Problems);

    [Theory]
    [MemberData(nameof(Faults))]
    public void The_build_tells_a_fault_with_file_and_line(string file, string right, string wrong, string told)
    {
        using var root = new TemporaryFolder();
        CopyTablesAndTexts(root.Path);
        string path = Path.Combine(root.Path, file);
        string[] lines = File.ReadAllLines(path);
        // Takes the first line with that text. If the content has changed and no line has it, the
        // index is -1 and the next line throws, so an outdated case can't pass unnoticed.
        int line = Array.FindIndex(lines, text => text.Contains(right, StringComparison.Ordinal));
        lines[line] = lines[line].Replace(right, wrong, StringComparison.Ordinal);
        File.WriteAllLines(path, lines);

        // The array counts from 0 and messages from 1, hence line + 1. Other messages may stand
        // beside the expected one, since one wrong value can upset several tables.
        Assert.Contains(BuiltTables.Build(root.Path).Problems, problem =>
            problem.StartsWith($"{file}({line + 1}): ", StringComparison.Ordinal) && problem.Contains(told, StringComparison.Ordinal));
    }

    [Fact]
    public void A_way_to_fight_that_no_soldier_has_is_told()
    {
        using var root = new TemporaryFolder();
        CopyTablesAndTexts(root.Path);
        string soldiers = Path.Combine(root.Path, "content/tables/design/soldiers.csv");
        File.WriteAllText(soldiers, File.ReadAllText(soldiers).Replace("D,drum", "D,flag", StringComparison.Ordinal));

        Assert.Contains("content/tables/design/soldiers.csv(1): no soldier fights like 'Drum'", BuiltTables.Build(root.Path).Problems);
    }

    [Fact]
    public void A_dialogue_whose_name_no_guide_knows_is_told()
    {
        using var root = new TemporaryFolder();
        CopyTablesAndTexts(root.Path);
        string stories = Path.Combine(root.Path, "content/texts/stories");
        // One renaming makes two faults: a guide lacks its dialogue, and a dialogue has no guide.
        // The comparison below allows no third one.
        File.Move(Path.Combine(stories, "guide-arena.md"), Path.Combine(stories, "guide-duels.md"));

        string[] told = ["guide-arena.md(1): this dialogue of a guide is missing", "guide-duels.md(1): no guide has this dialogue"];
        Assert.Equal(told.Select(static problem => $"content/texts/stories/{problem}"), BuiltTables.Build(root.Path).Problems);
    }

    /// <summary>
    /// An average hero has an attack of 100 and a health of 1000 at level 1. Hero 1001 is a fighter, who has more health (1.08), of rarity C (0.9). Hero 4010
    /// is a mender (0.66 and 0.86) who leans to health (0.96 and 1.04), of rarity S (1.26).
    /// </summary>
    [Theory]
    [InlineData(1001, 1, 100 * 0.9f, 1000 * 1.08f * 0.9f)]
    [InlineData(1001, 60, 100 * 0.9f * Level60, 1000 * 1.08f * 0.9f * Level60)]
    [InlineData(4010, 1, 100 * 0.66f * 0.96f * 1.26f, 1000 * 0.86f * 1.04f * 1.26f)]
    public void Heroes_grow_as_designed(int id, int level, float attack, float health)
    {
        using Stage stage = Open();
        // The hero must be asked for before HeroLevelGrade, which knows the bands only after that
        // and answers 0 until then.
        CharacterData.Param hero = Tov_Data.Instance.GetHeroParam(id)!;
        int band = Tov_Data.Instance.HeroLevelGrade(level - 1);
        // Counts the levels since the band began. Level 60 in the band that begins with level 31
        // gives 60 - 1 - 30 = 29, the same 29 steps as in Level60. In band 0 there is no earlier
        // maximum to subtract, so level 1 gives 0.
        int inside = level - 1 - (band > 0 ? hero.maxLevel[band - 1] : 0);

        // For hero 1001 at level 60 this expects 100 * 0.9 * 9.73, about 875.7. The tolerance of
        // 0.6 is absolute and doesn't grow with the level.
        Assert.Equal(attack, hero.attack[band] + (hero.attackPlus[band] * inside), 0.6);
        Assert.Equal(health, hero.health[band] + (hero.healthPlus[band] * inside), 0.6);
    }

    /// <summary>A map counts a hero's whole level in the band of its grade; the point's factors must make up for that.</summary>
    [Fact]
    public void Enemies_are_as_strong_as_their_stage_wants()
    {
        using Stage stage = Open();
        // Problems in the design are dropped here, because the test of the whole build already
        // reports them. Stages counts from 0, so index 7 is stage 8.
        var design = new GameDesign(new RowReader(Folders.FindRoot(), static _ => { }));
        StageRow eighth = design.Stages[7];
        Check("Map_Stage08", 9008, Balance.Boss(big: true, eighth.strength, eighth.heroes).Attack, boss: 1);
        Check("Map_Stage08", 3009, Balance.Captain(eighth.strength, eighth.heroes).Attack, boss: 0);

        // Hero 2001 is neither stronger nor weaker than others, so both factors are 1.
        float firstFloor = Balance.FloorStrength(tower: 0, floor: 1) * design.Floors[0].tuning;
        // Floors[0] must be the row for tower 0, floor 1, since its tuning is multiplied with the
        // strength of that floor.
        Check("Top0_01", 2001, Balance.TowerHero(attack: 1, health: 1, firstFloor).Attack, boss: 0);

        static void Check(string map, int id, float attack, int boss)
        {
            // A new Tov_MapData is made for each check because one keeps the units of the first
            // map it was asked for; a shared one would look for hero 2001 among the units of
            // Map_Stage08. First throws if the map lacks the unit.
            MapUnitPointData.Param point = new Tov_MapData().GetMapUnitPointData(map).First(row => row.unitId == id);
            CharacterData.Param hero = Tov_Data.Instance.GetHeroParam(id)!;
            // The whole minLevel is multiplied here, unlike the levels inside a band in
            // Heroes_grow_as_designed. A level of 60 counts 60 steps instead of 29, and
            // point.attack must bring the product back to the designed attack.
            Assert.Equal(attack, (hero.attack[point.grade] + (hero.attackPlus[point.grade] * point.minLevel)) * point.attack, 0.01);
            Assert.Equal(boss, point.boss);
        }
    }

    [Fact]
    public void Texts_come_in_both_languages()
    {
        using Stage stage = Open();
        // A hero's name is the key of a text, so the same row gives both names. ChangeLanguage
        // must take effect on the running game without a new stage.
        new Tov_Language().SetLanguage("English");
        Assert.Equal("Cinder", Tov_Language.STR_Data(Tov_Data.Instance.GetHeroParam(1001)!.name));
        Tov_Language.Instance!.ChangeLanguage("Korean");
        Assert.Equal("신더", Tov_Language.STR_Data(Tov_Data.Instance.GetHeroParam(1001)!.name));
    }

    /// <summary>
    /// The first use of BuiltTables.Folder builds the packages; later tests reuse them. The caller
    /// owns the stage and must dispose it.
    /// </summary>
    private static Stage Open() => new(new StageSetup { Seed = 1, ContentFolder = BuiltTables.Folder });

    private static void CopyTablesAndTexts(string root)
    {
        string project = Folders.FindRoot();
        // The file of sounds is needed by the tables but has to be added by itself. It must lie
        // outside the two folders, since File.Copy throws when the copy already exists; for the
        // same reason the target must begin empty.
        IEnumerable<string> files = new[] { "content/tables", "content/texts" }
            .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(project, folder), "*", SearchOption.AllDirectories))
            .Append(Path.Combine(project, TablesStep.Sounds));
        foreach (string file in files)
        {
            string copy = Path.Combine(root, Path.GetRelativePath(project, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }
}
