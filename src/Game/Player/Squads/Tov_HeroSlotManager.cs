using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The squads of one mode. Most modes have a single squad, in <see cref="slotInfos"/>. The campaign and the towers have several (<see cref="bUseGroup"/>), in
/// <see cref="slotGroup"/>. Several methods exist twice: the one for several squads is told the squad's number, which it calls its group.
/// <para>In the inventory, heroes bear the mode's mark for as long as they stand in one of its squads.</para>
/// </summary>
/// <param name="count">Slots of a squad.</param>
/// <param name="kind">A <see cref="SlotKind"/>.</param>
[Record]
public sealed class Tov_HeroSlotManager(int count, int kind)
{
    /// <summary>The slots of a single squad. In a mode with several squads they don't count.</summary>
    public Tov_HeroSlotInfo[] slotInfos = FreshSlots(count);

    /// <summary>The slots of each squad, in a mode with several.</summary>
    public List<Tov_HeroSlotInfo[]> slotGroup = [];

    /// <summary>The heroes who bear the marks: those of the player or, for an opponent's squad, that player's.</summary>
    public Tov_Inventory_Hero heroInven = new();

    /// <summary>Whether the mode has several squads.</summary>
    public bool bUseGroup;

    /// <summary>The battle points of each squad.</summary>
    public int[] battlePoint = [0];

    /// <summary>A <see cref="SlotKind"/>.</summary>
    public int slotType = kind;

    /// <summary>The number of squads in a mode with several, and the number of slots in each squad.</summary>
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
    /// How many slots of a squad count as open. The others take heroes too, since the game never locks one. In a mode with several squads it is 0 until the
    /// first hero has joined one of them.
    /// </summary>
    [Field]
    public int OpenSlotCount { get; set; }

    /// <summary>Empties all squads, so that the heroes lose the mode's mark. A mode with several squads must call it once before it can use them.</summary>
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

    /// <summary>Puts a hero into a slot of the single squad, unless the slot is locked, which none ever is. Key 0 takes the present hero out.</summary>
    public void SetSlot(int slot, int invenKey)
    {
        if (!slotInfos[slot].isLock)
        {
            Place(slotInfos[slot], invenKey);
        }
    }

    /// <summary>Puts a hero into a slot of one of several squads. Key 0 takes the present hero out.</summary>
    public void SetSlot(int group, int slot, int invenKey)
    {
        if (group >= 0 && group < slotGroup.Count)
        {
            Place(slotGroup[group][slot], invenKey);

            // Here no slot is ever locked. The campaign's battle reads the size of its squad from this.
            OpenSlotCount = slotCount;
        }
    }

    /// <summary>Opens slots of the single squad. The game never locks one, so this only counts how many are in use.</summary>
    /// <param name="count">How many are to be open; 0 for one more than now.</param>
    public void SlotOpen(int count)
    {
        bool opensNext = count <= 0;
        int first = opensNext ? OpenSlotCount : 0;
        int open = Math.Min(opensNext ? first + 1 : count, slotInfos.Length);
        for (int i = first; i < open; i++)
        {
            slotInfos[i].isLock = false;
        }

        OpenSlotCount = open;
    }

    /// <summary>A slot of the single squad.</summary>
    public Tov_HeroSlotInfo SlotInfo(int slot) => slotInfos[slot];

    /// <summary>A slot of one of several squads.</summary>
    public Tov_HeroSlotInfo SlotInfo(int group, int slot) => slotGroup[group][slot];

    /// <summary>A slot of the chosen one of several squads.</summary>
    public Tov_HeroSlotInfo SelectSquadSlotInfo(int slot) => SlotInfo(selectSquad, slot);

    /// <summary>Whether the single squad has no hero.</summary>
    public bool EmptyAllSlot() => IsEmpty(slotInfos);

    /// <summary>Whether one of several squads has no hero.</summary>
    public bool EmptyAllSlot(int group) => IsEmpty(slotGroup[group]);

    /// <summary>Whether the chosen one of several squads has no hero.</summary>
    public bool EmptyGroupAllSlot() => EmptyAllSlot(selectSquad);

    private static bool IsEmpty(Tov_HeroSlotInfo[] slots) => Array.TrueForAll(slots, static slot => slot.heroId == 0);

    private static Tov_HeroSlotInfo[] FreshSlots(int count) => [.. Enumerable.Range(0, count).Select(static _ => new Tov_HeroSlotInfo())];

    private void Place(Tov_HeroSlotInfo slot, int invenKey)
    {
        int leaving = slot.invenKey;
        slot.invenKey = invenKey;

        // Another squad of the mode may still have the hero who leaves.
        Mark(heroInven.GetItem(leaving), isIn: Holds(leaving));
        Tov_InvenHeroData? hero = heroInven.GetItem(invenKey);
        slot.heroId = hero?.heroId ?? 0;
        Mark(hero, isIn: true);
    }

    private bool Holds(int invenKey)
    {
        IEnumerable<Tov_HeroSlotInfo> slots = bUseGroup ? slotGroup.SelectMany(static squad => squad) : slotInfos;
        return slots.Any(slot => slot.invenKey == invenKey);
    }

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

    /// <summary>Whether the squad of an arena belongs to the limit battle.</summary>
    private bool IsLimitBattle()
    {
        Tov_UserInfo user = Tov_UserInfo.Instance;
        if (this == user.pvpHeroSlot)
        {
            return false;
        }

        // An opponent's squad belongs to whichever arena is being played.
        return this == user.pvp2HeroSlot || user.PvpHeroSlot == user.pvp2HeroSlot;
    }
}
