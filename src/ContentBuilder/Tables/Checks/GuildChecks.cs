/*
 * Tests the guild shop and guild levels, the tables of the guild war, and those of the airship.
 * Check calls the three groups in turn, and none depends on another. Sizes that the game also
 * relies on come from its own constants, such as Tov_GuildManager.Buffs, while the messages spell
 * the numbers out and must be changed by hand along with them.
 */
using Hollin.TovRPG;

namespace ContentBuilder.Tables.Checks;

/// <summary>Checks the tables of guilds, their war and the airship.</summary>
internal sealed class GuildChecks(GameTables tables, RowReader reader) : TableChecks(tables, reader)
{
    protected override void Check()
    {
        Guilds();
        War();
        Airship();
    }

    private void Guilds()
    {
        GuildShopData shop = Tables.Get<GuildShopData>();
        shop.Rows().ForEach(row => Must(row.limit > 0, row, "the items of the guild shop have a limit"));
        MustHave<GuildShopData>(shop.Rows(1).Count == Tov_GuildManager.Buffs, "has four buffs: health, gold, attack, experience");

        List<GuildLevel.Param> levels = Tables.Get<GuildLevel>().Rows();
        CountsUp(levels, static level => level.level, from: 1);
        int total = 0;
        foreach (GuildLevel.Param level in levels)
        {
            // The running sum includes the row's own nextExp: steps of 100 and 150 require totals
            // of 100 and 250. As the sum is built from nextExp alone, one wrong totalExp doesn't
            // make later rows fail.
            total += level.nextExp;
            Must(level.nextExp > 0 && level.totalExp == total, level, $"totalExp is {total} here");
        }
    }

    private void War()
    {
        Unique(Tables.Get<GuildWarEventData>().Rows(), static card => card.id);
        CountsUp(Tables.Get<GuildWarMoveEventData>().Rows(), static find => find.id, from: 1);
        List<GuildWarEnemyBuffData.Param> enemies = Tables.Get<GuildWarEnemyBuffData>().Rows();
        CountsUp(enemies, static row => row.level, from: 0);
        // The list pattern also fails on an empty table, so no separate test for a first row is
        // needed.
        MustHave<GuildWarEnemyBuffData>(enemies is [{ attack: 1, health: 1 }, ..], "begins with an enemy at its own strength");

        WarReduceItemData haste = Tables.Get<WarReduceItemData>();
        MustHave<WarReduceItemData>(haste.sheets.Count == 3, "has sheets for moving, repairing and fuel");
        haste.sheets.ForEach(sheet => CountsUp(sheet.list, static row => row.count, from: 0));

        List<GuildWarMapData.Param> sea = Tables.Get<GuildWarMapData>().Rows();
        MustHave<GuildWarMapData>(sea.Count == Tov_MapCellManager.maxSizeY, "has forty rows");
        sea.ForEach(row => Must(row.axis.Length == Tov_MapCellManager.maxSizeX, row, "a row has forty cells"));
    }

    private void Airship()
    {
        // The sheets share their rows, so those of the first speak for all.
        FlyShipSkillData lanterns = Tables.Get<FlyShipSkillData>();
        // Level 0 has a row of its own, hence one row more than TopLevel.
        MustHave<FlyShipSkillData>(
            lanterns.sheets.Count == Elements && lanterns.Rows().Count == AirshipRules.TopLevel + 1,
            "has four sheets with levels 0 to 100");
        CountsUp(lanterns.Rows(), static row => row.level, from: 0);
        CountsUp(Tables.Get<FlyshipReset>().Rows(), static row => row.count, from: 0);
    }
}
