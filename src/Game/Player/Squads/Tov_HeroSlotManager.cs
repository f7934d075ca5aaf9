using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The squads of one mode. Most modes have one squad, which stands in the plain slots. A mode with several (<see cref="bUseGroup"/>) has them in <see
/// cref="slotGroup"/>, and its plain slots don't count. A hero carries the mode's mark in the inventory for as long as one of its squads has them.
/// </summary>
/// <param name="count">Slots of a squad.</param>
/// <param name="kind">A <see cref="SlotKind"/>.</param>
[Record]
public sealed class Tov_HeroSlotManager(int count, int kind)
{
    /// <summary>The plain slots.</summary>
    public Tov_HeroSlotInfo[] slotInfos = FreshSlots(count);

    /// <summary>The squads beside them, if the mode has several.</summary>
    public List<Tov_HeroSlotInfo[]> slotGroup = [];

    /// <summary>The heroes who bear the marks: those of the player or, for an opponent's squad, that player's.</summary>
    public Tov_Inventory_Hero heroInven = new();

    /// <summary>Whether there are squads beside the plain slots.</summary>
    public bool bUseGroup;

    /// <summary>The battle points of each squad; a plain row has one.</summary>
    public int[] battlePoint = [0];

    /// <summary>A <see cref="SlotKind"/>.</summary>
    public int slotType = kind;

    /// <summary>The number of squads, and the number of slots in each.</summary>
    public int groupCount = 3;
    public int slotCount = count;

    /// <summary>The squad that the player has chosen, from 0.</summary>
    public int selectSquad;

    /// <summary>A squad for scenes that bring one of their own.</summary>
    public Tov_HeroSlotManager()
        : this(SquadRules.Size, SlotKind.Campaign)
    {
    }

    /// <summary>
    /// How many slots can have a hero. In the plain slots those are the open ones, and with several squads all slots of a squad, once one of them has got a
    /// hero.
    /// </summary>
    [Field]
    public int OpenSlotCount { get; set; }

    /// <summary>Empties everything, so that the heroes lose the mode's mark. The squads beside the plain slots exist from the first time on.</summary>
    public void Init()
    {
        foreach (Tov_HeroSlotInfo slot in slotInfos.Concat(slotGroup.SelectMany(static squad => squad)))
        {
            Mark(heroInven.GetItem(slot.invenKey), isIn: false);
        }

        OpenSlotCount = 0;
        slotInfos = FreshSlots(slotCount);
        battlePoint = new int[bUseGroup ? groupCount : 1];
        if (bUseGroup)
        {
            slotGroup = [.. Enumerable.Range(0, groupCount).Select(_ => FreshSlots(slotCount))];
        }
    }

    /// <summary>Puts a hero into a plain slot; key 0 takes the present one out.</summary>
    public void SetSlot(int slot, int invenKey)
    {
        if (!slotInfos[slot].isLock)
        {
            Place(slotInfos[slot], invenKey);
        }
    }

    /// <summary>Puts a hero into a squad's slot; key 0 takes the present one out.</summary>
    public void SetSlot(int group, int slot, int invenKey)
    {
        if (group >= 0 && group < slotGroup.Count)
        {
            Place(slotGroup[group][slot], invenKey);

            // A squad has no locked slots. The campaign's battle reads the size of its squad from here.
            OpenSlotCount = slotCount;
        }
    }

    /// <summary>Opens plain slots.</summary>
    /// <param name="count">How many are to be open; 0 for one more than now.</param>
    public void SlotOpen(int count)
    {
        int open = Math.Min(count > 0 ? count : OpenSlotCount + 1, slotInfos.Length);
        for (int i = count > 0 ? 0 : OpenSlotCount; i < open; i++)
        {
            slotInfos[i].isLock = false;
        }

        OpenSlotCount = open;
    }

    public Tov_HeroSlotInfo SlotInfo(int slot) => slotInfos[slot];

    public Tov_HeroSlotInfo SlotInfo(int group, int slot) => slotGroup[group][slot];

    public Tov_HeroSlotInfo SelectSquadSlotInfo(int slot) => SlotInfo(selectSquad, slot);

    public bool EmptyAllSlot() => IsEmpty(slotInfos);

    public bool EmptyAllSlot(int group) => IsEmpty(slotGroup[group]);

    public bool EmptyGroupAllSlot() => EmptyAllSlot(selectSquad);

    private static bool IsEmpty(Tov_HeroSlotInfo[] slots) => Array.TrueForAll(slots, static slot => slot.heroId == 0);

    private static Tov_HeroSlotInfo[] FreshSlots(int count) => [.. Enumerable.Range(0, count).Select(static _ => new Tov_HeroSlotInfo())];

    private void Place(Tov_HeroSlotInfo slot, int invenKey)
    {
        int leaving = slot.invenKey;
        slot.invenKey = invenKey;
        Mark(heroInven.GetItem(leaving), Holds(leaving));
        Tov_InvenHeroData? hero = heroInven.GetItem(invenKey);
        slot.heroId = hero?.heroId ?? 0;
        Mark(hero, isIn: true);
    }

    private bool Holds(int invenKey) => (bUseGroup ? slotGroup.SelectMany(static squad => squad) : slotInfos).Any(slot => slot.invenKey == invenKey);

    private void Mark(Tov_InvenHeroData? hero, bool isIn)
    {
        if (hero == null)
        {
            return;
        }

        switch (slotType)
        {
            case SlotKind.Campaign:
                hero.isEquiped = isIn;
                break;
            case SlotKind.Arena when IsLimitBattle():
                hero.isEquiped_pvp2 = isIn;
                break;
            case SlotKind.Arena:
                hero.isEquiped_pvp = isIn;
                break;
            case SlotKind.WeekDungeon:
                hero.isEquiped_week = isIn;
                break;
            case SlotKind.Raid:
                hero.isEquiped_raid = isIn;
                break;
            case SlotKind.Tower:
                hero.isEquiped_top = isIn;
                break;
            case SlotKind.War:
                hero.isEquiped_war = isIn;
                break;
        }
    }

    /// <summary>Whether these slots are those of the limit battle. An opponent's squad belongs to whichever arena is being played.</summary>
    private bool IsLimitBattle()
    {
        Tov_UserInfo user = Tov_UserInfo.Instance;
        return this == user.pvp2HeroSlot || (this != user.pvpHeroSlot && user.PvpHeroSlot == user.pvp2HeroSlot);
    }
}
