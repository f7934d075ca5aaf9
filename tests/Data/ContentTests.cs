using ContentBuilder.Building;
using ContentBuilder.Tables;
using ContentBuilder.Tables.Design;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Data;

/// <summary>The game's own tables: sound, and what the design says.</summary>
public sealed class ContentTests
{
    public static TheoryData<string, string, string, string> Faults => new()
    {
        { "content/tables/data/ItemData.csv", "101,Elixir,item_101", "101,Elixir,item_nobody", "wants the text item_nobody" },
        { "content/tables/data/ItemData.csv", "101,Elixir", "x,Elixir", "itemId can't be \"x\"" },
        { "content/tables/design/heroes.csv", "1001,Cinder,fire,male,C,fighter", "1001,Cinder,fire,male,C,baker", "there is no role baker" },
        { "content/tables/design/heroes.csv", "1005|3011|4013|1013", "1005|3011|4013|1", "names 1, which CharacterData doesn't have" },
        { "content/tables/design/stages.csv", "SSS|SSSS|SSSSS,3011", "SSS|SSSS|SSSSX,3011", "there is no soldier X" },
        { "content/tables/data/MissionData/0-daily.csv", "2,0,Raise heroes", "3,0,Raise heroes", "so 2 must stand here" },
        { "content/texts/Languages/shop.english.xml", "name=\"value_Shop_buy\"", "name=\"value_Shop_by\"", "value_Shop_by is missing in Korean" },
        { "content/texts/stories/stage08.md", "**Pin** · 핀", "**Pim** · 핀", "nobody is called Pim" },
    };

    [Fact]
    public void Nothing_is_wrong_with_them() => Assert.Empty(BuiltTables.Problems);

    /// <summary>Changes one place of a copy of the content.</summary>
    [Theory]
    [MemberData(nameof(Faults))]
    public void A_fault_is_told_with_file_and_line(string file, string right, string wrong, string told)
    {
        string root = Directory.CreateTempSubdirectory("content").FullName;
        try
        {
            foreach (string path in Directory.EnumerateFiles(Path.Combine(Folders.FindRoot(AppContext.BaseDirectory), "content"), "*", SearchOption.AllDirectories)
                .Where(static path => path.Contains("/tables/", StringComparison.Ordinal) || path.Contains("/texts/", StringComparison.Ordinal)
                    || path.EndsWith(TablesStep.Sounds, StringComparison.Ordinal)))
            {
                string copy = Path.Combine(root, Path.GetRelativePath(Folders.FindRoot(AppContext.BaseDirectory), path));
                Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
                File.Copy(path, copy);
            }

            string[] lines = File.ReadAllLines(Path.Combine(root, file));
            int line = Array.FindIndex(lines, text => text.Contains(right, StringComparison.Ordinal));
            lines[line] = lines[line].Replace(right, wrong, StringComparison.Ordinal);
            File.WriteAllLines(Path.Combine(root, file), lines);

            Assert.Contains(BuiltTables.Build(root).Problems, problem =>
                problem.StartsWith($"{file}({line + 1}): ", StringComparison.Ordinal) && problem.Contains(told, StringComparison.Ordinal));
        }
        finally
        {
            Directory.Delete(root, recursive: true);
        }
    }

    [Theory]
    [InlineData(1001, 1, 90, 972)]
    [InlineData(1001, 60, 876, 9458)]
    [InlineData(4010, 1, 79.8, 1127)]
    public void Heroes_grow_as_designed(int id, int level, float attack, float health)
    {
        using Stage stage = Open();
        CharacterData.Param hero = Tov_Data.Instance.GetHeroParam(id)!;
        int band = Tov_Data.Instance.HeroLevelGrade(level - 1);
        int inside = level - 1 - (band > 0 ? hero.maxLevel[band - 1] : 0);

        Assert.Equal(attack, hero.attack[band] + (hero.attackPlus[band] * inside), 0.6);
        Assert.Equal(health, hero.health[band] + (hero.healthPlus[band] * inside), 0.6);
    }

    /// <summary>A map counts a hero's whole level in the band of its grade; the point's factors must make up for that.</summary>
    [Fact]
    public void Enemies_are_as_strong_as_their_stage_wants()
    {
        using Stage stage = Open();
        var design = new GameDesign(new RowReader(Folders.FindRoot(AppContext.BaseDirectory), static _ => { }));
        StageRow last = design.Stages[7];
        Check("Map_Stage08", 9008, Balance.Boss(big: true, last.strength, last.heroes).Attack, boss: 1);
        Check("Map_Stage08", 3009, Balance.Captain(last.strength, last.heroes).Attack, boss: 0);
        Check("Top0_01", 2001, 118 * 4.5f * design.Floors[0].tuning, boss: 0);

        static void Check(string map, int id, float attack, int boss)
        {
            MapUnitPointData.Param point = new Tov_MapData().GetMapUnitPointData(map).First(row => row.unitId == id);
            CharacterData.Param hero = Tov_Data.Instance.GetHeroParam(id)!;
            Assert.Equal(attack, (hero.attack[point.grade] + (hero.attackPlus[point.grade] * point.minLevel)) * point.attack, 0.01);
            Assert.Equal(boss, point.boss);
        }
    }

    [Fact]
    public void Texts_come_in_both_languages()
    {
        using Stage stage = Open();
        new Tov_Language().SetLanguage("English", 0);
        Assert.Equal("Cinder", Tov_Language.STR_Data(Tov_Data.Instance.GetHeroParam(1001)!.name));
        Tov_Language.Instance!.ChangeLanguage("Korean");
        Assert.Equal("신더", Tov_Language.STR_Data(Tov_Data.Instance.GetHeroParam(1001)!.name));
    }

    private static Stage Open() => new(new StageSetup { Seed = 1, ContentFolder = BuiltTables.Folder });
}
