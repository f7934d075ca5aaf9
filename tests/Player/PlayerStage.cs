/*
 * Fills a package folder with a few small tables, starts a stage that gets its content from there,
 * and initialises the one shared player instance for the tests. A test that makes this stage owns
 * it and has to dispose of it.
 */
using Hollin.TovRPG;
using Stagecraft;
using Tests.Data;

namespace Tests.Player;

/// <summary>A stage with a player and a few small tables.</summary>
internal sealed class PlayerStage : IDisposable
{
    private readonly PackageFolder tables = new();

    public PlayerStage()
    {
        tables.Add<CharacterData, CharacterData.Param>(
            [new() { Id = 1001, name = "hero_1001", nation = 1, maxLevel = [10, 30] },
            new() { Id = 1002, name = "hero_1002", nation = 3, maxLevel = [10, 30] },
            new() { Id = 1003, name = "hero_1003", nation = 4, maxLevel = [10, 30] }]);
        tables.Add<relationData, relationData.Param>([new() { heroId = 1001, relationId = [1002, 0, 1003, 1004] }]);
        // The client counts types from 0, so type 4 is read as 3. Two options are the piece's
        // values, and each further one that isn't 0 adds two levels: (3 - 2) * 2 = 2 for piece
        // 501.
        tables.Add<TreasureData, TreasureData.Param>(
            [new() { id = 501, grade = 2, type = 1, name = "equip_501", option = [1, 2, 3, 0, 0, 0, 0], defaultvalue = [40, 7] },
            new() { id = 502, grade = 1, type = 4, name = "equip_502", option = [1, 2, 3, 4, 5, 6, 7], defaultvalue = [30, 5] }]);
        tables.Add<NewbieMissionData, NewbieMissionData.Param>([]);
        tables.Add<TopInfo, TopInfo.Param>([.. Enumerable.Range(1, 7).Select(static floor => new TopInfo.Param { floor = floor })]);
        tables.Add<SoldierUpData, SoldierUpData.Param>([new() { option = [1, 0, 2], value = [40, 7, 12] }]);
        tables.Add<SoldierProductData, SoldierProductData.Param>([new() { cost = [5, 6, 7], time = [1, 2, 3] }]);
        // The first mission asks for 3, 4, 5 and 6 by sheet, so its count tells which sheet was
        // read.
        tables.AddSheets<MissionData, MissionData.Param>([.. Enumerable.Range(0, 4).Select(static sheet =>
            new MissionData.Param[] { new() { id = 1, count = 3 + sheet }, new() { id = 2, count = 10 } })]);
        Stage = new Stage(new StageSetup { Seed = 1, ContentFolder = tables.Path });
        Player = Tov_UserInfo.Instance;
        Player.Init();
    }

    public Stage Stage { get; }

    public Tov_UserInfo Player { get; }

    public void Dispose()
    {
        // The stage was started on the folder's path, so it ends first.
        Stage.Dispose();
        tables.Dispose();
    }
}
