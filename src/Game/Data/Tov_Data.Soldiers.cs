using Stagecraft;

namespace Hollin.TovRPG;

// The soldiers who fight beside heroes.
public sealed partial class Tov_Data
{
    private SoldierUpData? soldierUps;
    private SoldierProductData? soldierProductData;

    /// <param name="level">From 0.</param>
    /// <param name="type">0 sword, 1 spear, 2 archer, 3 healer, 4 drum, 5 flag.</param>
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

    /// <summary>The row of a soldier on a map. One who has no sheet of their own grows like those of their type.</summary>
    public SoldierUpData.Param? GetSoldierUpData(int level, int type, int soldierId)
    {
        // The third value of each row is the unit's id.
        int own = Table(ref soldierUps).sheets.FindIndex(sheet => sheet.list is [{ value: [_, _, var id, ..] }, ..] && id == soldierId);
        return GetSoldierUpData(level, own >= 0 ? own : type);
    }

    public SoldierProductData.Param? GetSoldierProductData(int level) =>
        Table(ref soldierProductData).Rows(0).First(level, static (row, key) => row.level == key);
}
