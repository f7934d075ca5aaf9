using Hollin.TovRPG;

namespace ContentBuilder.Tables.Checks;

/// <summary>Checks the tables of the arena and the towers.</summary>
internal sealed class ArenaChecks(GameTables tables, RowReader reader) : TableChecks(tables, reader)
{
    private const int ArenaTiers = 13;

    /// <summary>The sheet of the arena in the table of tiers. The first one belongs to the limit battle.</summary>
    private const int ArenaSheet = Tov_PvpManager.RegularArena;

    private const int Towers = Tov_TopManager.TowerCount;

    protected override void Check()
    {
        List<PvpUpData.Param> upgrades = Tables.Get<PvpUpData>().Rows();
        Upgrades(upgrades);
        Tiers(upgrades);
        Floors();
    }

    private void Upgrades(List<PvpUpData.Param> upgrades)
    {
        CountsUp([.. upgrades.DistinctBy(static row => row.id)], static row => row.id, from: 1);
        MustHave<PvpUpData>(upgrades.Max(static row => row.id) == (int)ArenaUpgrade.Leaders, "has twelve upgrades");
        foreach (IGrouping<int, PvpUpData.Param> upgrade in upgrades.GroupBy(static row => row.id))
        {
            CountsUp([.. upgrade], static row => row.index, from: 0);

            // The drills of the four elements raise attack, health and defence.
            bool isDrill = (ArenaUpgrade)upgrade.Key is >= ArenaUpgrade.FirstDrill and <= ArenaUpgrade.LastDrill;
            Must(upgrade.Count() == (isDrill ? 3 : 1), upgrade.First(), "upgrades 6 to 9 have three rows, the others one");
            bool Raises(int level) => upgrade.Any(row => row.value.ElementAtOrDefault(level) > row.value.ElementAtOrDefault(level - 1));
            Must(Enumerable.Range(1, upgrade.First().maxlevel).All(Raises), upgrade.First(), "every level raises a value");

            // The server takes the prices from the first row, and the screen from the one whose value rises next.
            bool hasOnePrice = upgrade.All(row => row.point.SequenceEqual(upgrade.First().point) && row.reset == upgrade.First().reset);
            Must(hasOnePrice, upgrade.First(), "all rows of an upgrade have the same prices");
        }

        foreach (PvpUpData.Param row in upgrades)
        {
            Must(
                row.value.Length == row.maxlevel + 1 && row.point.Length == row.maxlevel + 1 && row.point[0] == 0,
                row,
                "value and point go from level 0, which is free, to maxlevel");
        }
    }

    private void Tiers(List<PvpUpData.Param> upgrades)
    {
        PvpTierInfo tiers = Tables.Get<PvpTierInfo>();
        MustHave<PvpTierInfo>(tiers.sheets.Count == 2 && tiers.Rows(ArenaSheet).Count == ArenaTiers, "has two sheets, the arena's with 13 tiers");
        tiers.sheets.ForEach(sheet => CountsUp(sheet.list, static tier => tier.id, from: 1));

        int[] highest = [.. upgrades.DistinctBy(static row => row.id).OrderBy(static row => row.id).Select(static row => row.maxlevel)];
        tiers.Rows(ArenaSheet).ForEach(tier => Must(
            tier.upgrades.Length == highest.Length && tier.upgrades.Zip(highest).All(static level => level.First >= 0 && level.First <= level.Second),
            tier,
            "upgrades has a level for each upgrade, and none above the upgrade's highest"));

        PvpInfoData prices = Tables.Get<PvpInfoData>();
        foreach (PvpInfoData.Sheet sheet in prices.sheets)
        {
            CountsUp(sheet.list, static row => row.count, from: 0);
            sheet.list.ForEach(row => Must(row.gem == sheet.list[0].gem, row, "a fight without a ticket has the same price in all rows"));
        }

        // The last price also counts for all further searches.
        MustHave<PvpInfoData>(prices.sheets.Count == 2 && prices.sheets.TrueForAll(static sheet => sheet.list.Count > 0), "has two sheets with prices");
    }

    private void Floors()
    {
        TopInfo floors = Tables.Get<TopInfo>();
        List<TopMapData.Sheet> maps = Tables.Get<TopMapData>().sheets;
        MustHave<TopInfo>(floors.sheets.Count == Towers, "has five towers");
        MustHave<TopMapData>(
            maps.Select(static sheet => sheet.list.Count).SequenceEqual(floors.sheets.Select(static sheet => sheet.list.Count)),
            "has the floors of TopInfo");
        foreach (TopInfo.Sheet tower in floors.sheets)
        {
            CountsUp(tower.list, static floor => floor.floor, from: 1);
            foreach (TopInfo.Param floor in tower.list)
            {
                Must(
                    new[] { floor.enemy, floor.level, floor.Grade, floor.Overpower }.All(static list => list.Length == Balance.EnemiesOnFloor),
                    floor,
                    "enemy, level, Grade and Overpower have five entries");
                Must(
                    floor.reward.Length == floor.rewardcount.Length && floor.reward.Distinct().Count() == floor.reward.Length,
                    floor,
                    "each reward has a count and comes once");
            }
        }
    }
}
