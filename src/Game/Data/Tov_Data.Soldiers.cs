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

    public SoldierProductData.Param? GetSoldierProductData(int level) =>
        Table(ref soldierProductData).Rows(0).First(level, static (row, key) => row.level == key);
}
