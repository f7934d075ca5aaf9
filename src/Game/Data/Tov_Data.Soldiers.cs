using Stagecraft;

namespace Hollin.TovRPG;

// The soldiers who fight beside heroes.
public sealed partial class Tov_Data
{
    private SoldierUpData? soldierUps;
    private SoldierProductData? soldierProductData;

    /// <param name="level">From 1. There is a row for level 0 too, with the numbers of level 1.</param>
    /// <param name="type">0 sword, 1 spear, 2 archer, 3 healer, 4 drum, 5 flag. After these come the soldiers with a sheet of their own.</param>
    public SoldierUpData.Param? GetSoldierUpData(int level, int type)
    {
        SoldierUpData table = Table(ref soldierUps);

        // Both lines stay as they are, missing space included, for those who search logs for them.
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

    /// <summary>The row of a soldier on a map. A soldier without a sheet of its own grows like all of its type.</summary>
    public SoldierUpData.Param? GetSoldierUpData(int level, int type, int soldierId)
    {
        int own = Table(ref soldierUps).sheets.FindIndex(sheet => sheet.list.FirstOrDefault()?.UnitId == soldierId);
        return GetSoldierUpData(level, own >= 0 ? own : type);
    }

    public SoldierProductData.Param? GetSoldierProductData(int level) =>
        Table(ref soldierProductData).Rows().First(level, static (row, key) => row.level == key);
}
