using System.IO.Compression;
using System.Text.Json;
using Hollin.TovRPG;
using Stagecraft;

namespace Tests.Player;

/// <summary>A stage with a player and a few small tables.</summary>
internal sealed class PlayerStage : IDisposable
{
    private static readonly JsonSerializerOptions Json = new() { IncludeFields = true };

    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public PlayerStage()
    {
        using (ZipArchive package = ZipFile.Open(Path.Combine(folder, "data"), ZipArchiveMode.Create))
        {
            Add(package, Table<CharacterData, CharacterData.Param>(
                [new() { Id = 1001, name = "hero_1001", nation = 1, maxLevel = [10, 30] },
                new() { Id = 1002, name = "hero_1002", nation = 3, maxLevel = [10, 30] },
                new() { Id = 1003, name = "hero_1003", nation = 4, maxLevel = [10, 30] }]));
            Add(package, Table<relationData, relationData.Param>(
                [new() { heroId = 1001, relationId = [1002, 0, 1003, 1004] }]));
            Add(package, Table<TreasureData, TreasureData.Param>(
                [new() { id = 501, grade = 2, type = 1, name = "equip_501", option = [1, 2, 3, 0, 0, 0, 0], defaultvalue = [40, 7] },
                new() { id = 502, grade = 1, type = 4, name = "equip_502", option = [1, 2, 3, 4, 5, 6, 7], defaultvalue = [30, 5] }]));
            Add(package, Table<NewbieMissionData, NewbieMissionData.Param>([]));
            Add(package, Table<TopInfo, TopInfo.Param>(
                [.. Enumerable.Range(1, 7).Select(static floor => new TopInfo.Param { floor = floor })]));
            Add(package, Table<SoldierUpData, SoldierUpData.Param>([new() { option = [1, 0, 2], value = [40, 7, 12] }]));
            Add(package, Table<SoldierProductData, SoldierProductData.Param>([new() { cost = [5, 6, 7], time = [1, 2, 3] }]));
            var missions = new MissionData();
            missions.sheets.AddRange(Enumerable.Range(0, 4).Select(static sheet => new StaticTable<MissionData.Param>.Sheet
            {
                list = [new() { id = 1, count = 3 + sheet }, new() { id = 2, count = 10 }],
            }));
            Add(package, missions);
        }

        // No package depends on another, and there are no texts.
        ZipFile.Open(Path.Combine(folder, "Android"), ZipArchiveMode.Create).Dispose();
        ZipFile.Open(Path.Combine(folder, "korean"), ZipArchiveMode.Create).Dispose();
        Stage = new Stage(new StageSetup { Seed = 1, ContentFolder = folder });
        Player = Tov_UserInfo.Instance;
        Player.Init();
    }

    public Stage Stage { get; }

    public Tov_UserInfo Player { get; }

    public void Dispose()
    {
        Stage.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private static TTable Table<TTable, TRow>(TRow[] rows)
        where TTable : StaticTable<TRow>, new()
        where TRow : class
    {
        var table = new TTable();
        table.sheets.Add(new() { list = [.. rows] });
        return table;
    }

    private static void Add<TTable>(ZipArchive package, TTable table)
    {
        using Stream entry = package.CreateEntry($"table/{typeof(TTable).Name}").Open();
        JsonSerializer.Serialize(entry, table, Json);
    }
}
