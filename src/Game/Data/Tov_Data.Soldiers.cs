using Stagecraft;

namespace Hollin.TovRPG;

public sealed partial class Tov_Data
{
    private SoldierUpData? soldierUps;
    private SoldierProductData? soldierProductData;

    public SoldierUpData.Param? GetSoldierUpData(int level, int type)
    {
        SoldierUpData table = Table(ref soldierUps);
        if (type < 0 || type >= table.sheets.Count)
        {
            Log.Error($"GetSoldierUpData type {type}out of range");
            return null;
        }

        if (table.Rows(type).At(level) is not { } row)
        {
            Log.Error($"GetSoldierUpData level {level}out of range");
            return null;
        }

        return row;
    }

    /// <summary>The row of a soldier on a map. A soldier whom the table doesn't name grows like the others of its type.</summary>
    public SoldierUpData.Param? GetSoldierUpData(int level, int type, int soldierId)
    {
        int own = Table(ref soldierUps).sheets.FindIndex(sheet => sheet.list is [{ value: [_, _, var id, ..] }, ..] && id == soldierId);
        return GetSoldierUpData(level, own >= 0 ? own : type);
    }

    public SoldierProductData.Param? GetSoldierProductData(int level) =>
        Table(ref soldierProductData).Rows(0).First(level, static (row, key) => row.level == key);
}
