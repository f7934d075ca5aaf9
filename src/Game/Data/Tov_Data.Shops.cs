namespace Hollin.TovRPG;

// Shops, event shops and missions, and the chances of draws and of combining.
public sealed partial class Tov_Data
{
    private ShopData? shopData;
    private ShopRenewal? shopRenewal;
    private DrawChance? drawChance;
    private CombineChance? combineChance;
    private BoxContent? boxContent;
    private EventShopData? eventShopData;
    private EventShopItem? eventShopItem;
    private MissionData? missionData;
    private NewbieMissionData? newbieMissionData;

    /// <param name="type">The shop, as <see cref="Tov_ShopType"/> numbers it.</param>
    public ShopData.Param[] GetShopData(int type) => [.. Table(ref shopData).Rows(type)];

    /// <summary>After how many days goods with a limit can be bought again, or 0 for never.</summary>
    /// <param name="shop">The shop, as <see cref="ShopRenewal"/> numbers it.</param>
    /// <param name="id">The goods.</param>
    public int GetRenewalDays(int shop, int id) => Table(ref shopRenewal).Rows().Find(row => row.shop == shop && row.id == id)?.days ?? 0;

    /// <param name="kind">One of the sheets that <see cref="DrawChance"/> names.</param>
    public List<DrawChance.Param> GetDrawChances(int kind) => Table(ref drawChance).Rows(kind);

    /// <param name="kind">One of the sheets that <see cref="CombineChance"/> names.</param>
    public List<CombineChance.Param> GetCombineChances(int kind) => Table(ref combineChance).Rows(kind);

    public List<BoxContent.Param> GetBoxContents() => Table(ref boxContent).Rows();

    public EventShopData.Param? GetEventShopData(int id) => GetEventShopData().First(id, static (row, key) => row.id == key);

    public List<EventShopData.Param> GetEventShopData() => Table(ref eventShopData).Rows();

    /// <summary>All event shops of a kind, such as <see cref="EventShopData.TourStop"/>.</summary>
    public List<EventShopData.Param> GetEventShopDataType(int type) => GetEventShopData().FindAll(row => row.type == type);

    public EventShopItem.Param? GetEventShopItem(int id) => GetEventShopItem().First(id, static (row, key) => row.id == key);

    public List<EventShopItem.Param> GetEventShopItem() => Table(ref eventShopItem).Rows();

    /// <summary>The row of a mission. A continuing mission has one for each level, of which this is the first.</summary>
    /// <param name="type">The list, one of <see cref="MissionSheet"/>.</param>
    /// <param name="id">The mission's id, counted from 1.</param>
    public MissionData.Param? GetMissionDataId(int type, int id) =>
        Table(ref missionData).Rows(type).First(id, static (row, key) => row.id == key);

    /// <summary>The row of one of a mission's levels.</summary>
    /// <param name="type">The list, one of <see cref="MissionSheet"/>.</param>
    /// <param name="id">The mission's id, counted from 1.</param>
    /// <param name="level">From 0. Only continuing missions have more than one.</param>
    public MissionData.Param? GetMissionDataId(int type, int id, int level) =>
        Table(ref missionData).Rows(type).First((id, level), static (row, key) => row.id == key.id && row.level == key.level);

    /// <summary>The missions of a list, each at its first level.</summary>
    /// <inheritdoc cref="GetMissionDataId(int, int)"/>
    public IEnumerable<MissionData.Param> GetMissions(int type) => Table(ref missionData).Rows(type).Where(static row => row.level == 0);

    /// <summary>How many levels a mission has.</summary>
    public int GetMaxMissionLevel(int type, int id) => Table(ref missionData).Rows(type).Count(row => row.id == id);

    public List<NewbieMissionData.Param> GetNewbieMissionData() => Table(ref newbieMissionData).Rows();
}
