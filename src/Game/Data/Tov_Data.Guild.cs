namespace Hollin.TovRPG;

// The guild, its war, and the airship.
public sealed partial class Tov_Data
{
    private GuildShopData? guildShopData;
    private GuildLevel? guildLevelData;
    private GuildHouseData? guildHouseData;
    private GuildWarEventData? guildWarEventData;
    private GuildWarEventEffect? guildWarEventEffect;
    private GuildWarMoveEventData? guildWarMoveEventData;
    private WarReduceItemData? guildWarReduceItemData;
    private GuildWarEnemyBuffData? guildWarEnemyBuffData;
    private FlyShipSkillData? flyShipSkillData;
    private FlyshipReset? flyShipResetData;

    /// <param name="shopType">0 items, 1 buffs.</param>
    public GuildShopData.Param[] GetGuildShopData(int shopType) => [.. Table(ref guildShopData).Rows(shopType)];

    /// <param name="shopType">0 items, 1 buffs.</param>
    /// <param name="index">The place in the shop, from 0.</param>
    public GuildShopData.Param? GetGuildShopData(int shopType, int index) => Table(ref guildShopData).Rows(shopType).At(index);

    /// <param name="level">From 1.</param>
    public GuildLevel.Param? GetGuildLevelData(int level) =>
        Table(ref guildLevelData, "GuildLevelData").Rows().First(level, static (row, key) => row.level == key);

    /// <param name="level">From 0.</param>
    public GuildHouseData.Param? GetGuildHouseData(int level) => Table(ref guildHouseData).Rows().At(level);

    public GuildWarEventData.Param? GetGuildWarEventData(int id) =>
        Table(ref guildWarEventData).Rows().First(id, static (row, key) => row.id == key);

    public GuildWarEventEffect.Param? GetGuildWarEventEffect(int id) =>
        Table(ref guildWarEventEffect).Rows().First(id, static (row, key) => row.id == key);

    public GuildWarMoveEventData.Param? GetGuildWarMoveEventData(int id) =>
        Table(ref guildWarMoveEventData).Rows().First(id, static (row, key) => row.id == key);

    /// <param name="type">A <see cref="WarShortcut"/>.</param>
    /// <param name="count">The number of earlier purchases.</param>
    public WarReduceItemData.Param? GetWarReduceItemData(int type, int count) =>
        Table(ref guildWarReduceItemData).Rows(type).Capped(count, static (row, key) => row.count == key);

    /// <param name="level">How often the ship was defeated.</param>
    public GuildWarEnemyBuffData.Param? GetGuildWarEnemyBuffData(int level) =>
        Table(ref guildWarEnemyBuffData).Rows().Capped(level, static (row, key) => row.level == key);

    /// <param name="type">The element, counted from 0.</param>
    /// <param name="level">Level of its lantern.</param>
    public FlyShipSkillData.Param? GetFlyShipSkillData(int type, int level) =>
        Table(ref flyShipSkillData).Rows(type).Capped(level, static (row, key) => row.level == key);

    /// <summary>The price of putting all lanterns back to level 1.</summary>
    /// <param name="count">How often the player has done that before.</param>
    public FlyshipReset.Param? GetFlyShipResetData(int count) =>
        Table(ref flyShipResetData).Rows().Capped(count, static (row, key) => row.count == key);
}
