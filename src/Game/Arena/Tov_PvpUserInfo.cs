using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What an arena battle knows of the opponent, in the same classes as the player's own state. It is gone when the battle's scene ends.</summary>
public sealed class Tov_PvpUserInfo : kISingleton<Tov_PvpUserInfo>
{
    /// <summary>The slots of an arena squad. The sixth stays empty, since squads have five heroes.</summary>
    private const int Slots = 6;

    /// <summary>The key of an empty slot.</summary>
    private const int Nobody = -1;

    // Nothing reads the key, and nothing uses the level and the experience.
    [State]
    public int userKey, level;

    [State]
    public long exp;

    [State]
    public string nickName = "";

    public Tov_PvpUserInfo()
    {
        pvpHeroSlot = new Tov_HeroSlotManager(Slots, SlotKind.Arena) { heroInven = heroInven };
        pvpHeroSlot.Init();
    }

    /// <summary>The opponent's heroes by their ids, which serve as keys here.</summary>
    public Tov_Inventory_Hero heroInven { get; } = new();

    public Tov_Inventory_Equip equipInven { get; } = new();

    public Tov_PvpManager pvpManager { get; } = new();

    public Tov_HeroSlotManager pvpHeroSlot { get; }

    /// <summary>The opponent's guild, of which only the name is known.</summary>
    public Tov_GuildManager guildManager { get; } = new();

    /// <summary>Takes over the opponent of a fight in the arena that the player has chosen.</summary>
    public void SetUserInfo(Tov_PvpUser user)
    {
        for (int i = 0; i < user.heroDatas.Length; i++)
        {
            if (user.heroDatas[i] is { } hero)
            {
                hero.invenKey = hero.heroId;
                heroInven.AddItem(hero, countup: false);
                SetPvPHero(i, hero.heroId);
            }
            else
            {
                UnSetPvPHero(i);
            }
        }

        Array.ForEach(user.equipDatas, piece => equipInven.AddItem(piece, countup: false));
        pvpManager.Init();
        pvpManager.pvpInfo.tier = user.tier;
        pvpManager.pvpInfo.battlePoint = user.battlePoint;
        pvpManager.pvpInfo.rank = user.rank;

        // The opponent's upgrades, and with them the leaders and the soldiers, depend on the best tier alone.
        pvpManager.selectMode = Tov_UserInfo.Instance.PvpManager.selectMode;
        pvpManager.SetUpgrades(Tov_Data.Instance.GetPvpTierInfo(pvpManager.selectMode, user.bestTier)?.upgrades ?? []);
        guildManager.guildInfo.guildName = user.guildName;
        nickName = user.nickName;
        userKey = user.userKey;
    }

    public void SetPvPHero(int slot, int key) => pvpHeroSlot.SetSlot(slot, key);

    public void UnSetPvPHero(int slot) => pvpHeroSlot.SetSlot(slot, Nobody);

    /// <summary>Whether the opponent has no hero. Reserved: nothing calls it.</summary>
    public bool IsEmptyPvPHero() => pvpHeroSlot.EmptyAllSlot();
}
