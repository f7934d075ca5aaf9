namespace Hollin.TovRPG;

// The arena and the towers.
public sealed partial class Tov_Data
{
    private PvpUpData? pvpUpData;
    private PvpTierInfo? pvpTierInfo;
    private PvpInfoData? pvpInfoData;
    private TopInfo? topInfoData;
    private TopItemData? topItemData;

    /// <param name="id">The upgrade, from 1.</param>
    /// <param name="index">Which of its values, from 0. Only the drills of the elements have more than one.</param>
    public PvpUpData.Param? GetPvpUpData(int id, int index) =>
        Table(ref pvpUpData).Rows().First((id, index), static (row, key) => row.id == key.id && row.index == key.index);

    public PvpUpData.Param[] GetPvpUpData() => [.. Table(ref pvpUpData).Rows()];

    /// <param name="mode"><see cref="Tov_PvpManager.LimitBattle"/> or <see cref="Tov_PvpManager.RegularArena"/>.</param>
    /// <param name="id">The tier, from 1.</param>
    public PvpTierInfo.Param? GetPvpTierInfo(int mode, int id) =>
        Table(ref pvpTierInfo).Rows(mode).First(id, static (row, key) => row.id == key);

    public PvpTierInfo.Param[] GetPvpTierInfo(int mode) => [.. Table(ref pvpTierInfo).Rows(mode)];

    /// <summary>What the next search and the next fight cost, and what a fight changes on the score, by the number of searches paid for today.</summary>
    /// <param name="mode"><see cref="Tov_PvpManager.LimitBattle"/> or <see cref="Tov_PvpManager.RegularArena"/>.</param>
    public PvpInfoData.Param[] GetPvpInfoData(int mode) => [.. Table(ref pvpInfoData).Rows(mode)];

    /// <summary>Some floors one after the other, or fewer where the tower ends.</summary>
    /// <param name="type">The tower, from 0.</param>
    /// <param name="start">The position of the first one, from 0.</param>
    /// <param name="count">How many are wanted.</param>
    public List<TopInfo.Param> GetTopInfoData(int type, int start, int count)
    {
        List<TopInfo.Param> floors = Table(ref topInfoData).Rows(type);
        int from = Math.Clamp(start, 0, floors.Count);
        return floors.GetRange(from, Math.Clamp(count, 0, floors.Count - from));
    }

    /// <summary>A single floor, or null if the tower isn't so high.</summary>
    /// <param name="type">The tower, from 0.</param>
    /// <param name="floor">From 1.</param>
    public TopInfo.Param? GetTopInfoData(int type, int floor) =>
        Table(ref topInfoData).Rows(type).First(floor, static (row, key) => row.floor == key);

    public int MaxFloor(int type) => Table(ref topInfoData).Rows(type).Count;

    public TopItemData.Param? GetTopItemData(int id) =>
        Table(ref topItemData).Rows().First(id, static (row, key) => row.id == key);
}
