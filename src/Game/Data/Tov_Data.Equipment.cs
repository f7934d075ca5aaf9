namespace Hollin.TovRPG;

// Equipment, items and the room for them. In the names of tables and look-ups equipment is called treasure.
public sealed partial class Tov_Data
{
    private TreasureData? treasureData;
    private TreasureOption? treasureOptionData;
    private TreasureUp? treasureUpData;
    private EquipmentChance? equipmentChance;
    private TreasureCompositionData? treasureCompositionData;
    private ItemData? itemLists;
    private InvenUpgradeInfoData? invenUpData;

    // In these three look-ups a later row replaces an earlier one with the same key. No table has such rows.

    public TreasureData.Param? GetTreasureData(int id) =>
        Table(ref treasureData).ById(sheet: 0, id, static row => row.id, last: true);

    public TreasureOption.Param? GetTreasureOption(int id) =>
        Table(ref treasureOptionData).Rows().Last(id, static (row, key) => row.id == key);

    public TreasureUp.Param? GetTreasureUp(int grade) =>
        Table(ref treasureUpData, "TreasureUpData").Rows().Last(grade, static (row, key) => row.grade == key);

    /// <summary>The chance that the upgrade of a piece succeeds, from 0 to 1.</summary>
    /// <param name="grade">The piece's grade.</param>
    /// <param name="level">The level from which it is to rise.</param>
    public float GetUpgradeChance(int grade, int level)
    {
        EquipmentChance.Param? chances = Table(ref equipmentChance).Rows().First(grade, static (row, key) => row.grade == key);
        return chances?.success.ElementAtOrDefault(level) ?? 0;
    }

    /// <summary>What the smith takes for each grade. The game asks for single grades, and only <c>bench</c> for all.</summary>
    public TreasureUp.Param[] GetTreasureUps() => [.. Table(ref treasureUpData, "TreasureUpData").Rows()];

    public List<TreasureCompositionData.Param> GetTreasureCompostionData() => Table(ref treasureCompositionData).Rows();

    public ItemData.Param? GetItemParam(int itemId) =>
        Table(ref itemLists).Rows().First(itemId, static (row, id) => row.itemId == id);

    /// <summary>The next step that makes room for more. At the last step it is the last one again.</summary>
    /// <param name="type">0 heroes, 1 equipment.</param>
    /// <param name="curCount">The present room, by which the present step is found. If no step has this room, the result is null.</param>
    public InvenUpgradeInfoData.Param? GetNextUpData(int type, int curCount)
    {
        List<InvenUpgradeInfoData.Param> steps = Table(ref invenUpData).Rows(type);
        int now = steps.FindIndex(step => step.count == curCount);
        return now < 0 ? null : steps[Math.Min(now + 1, steps.Count - 1)];
    }
}
