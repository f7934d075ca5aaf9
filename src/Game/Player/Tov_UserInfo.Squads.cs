using Stagecraft;

namespace Hollin.TovRPG;

// What the player owns, and the squads made of it.
public sealed partial class Tov_UserInfo
{
    public Tov_UserInfo()
    {
        scenarioHeroSlot = Squads(SlotKind.Campaign, groups: 3);
        pvpHeroSlot = Squads(SlotKind.Arena);
        pvp2HeroSlot = Squads(SlotKind.Arena);
        weekDungeonSlot = Squads(SlotKind.WeekDungeon);
        raidSlot = Squads(SlotKind.Raid);
        topSlot = Squads(SlotKind.Tower, groups: 5);
        warSlot = Squads(SlotKind.War);
    }

    public Tov_Inventory_Hero heroInven { get; } = new();

    public Tov_Inventory_Item itemInven { get; } = new();

    public Tov_Inventory_Equip equipInven { get; } = new();

    public Tov_Blacksmith blacksmith { get; } = new();

    /// <summary>The campaign's three squads.</summary>
    public Tov_HeroSlotManager scenarioHeroSlot { get; }

    /// <summary>The squad of the regular arena.</summary>
    public Tov_HeroSlotManager pvpHeroSlot { get; }

    /// <summary>The squad of the arena's other mode, the limit battle.</summary>
    public Tov_HeroSlotManager pvp2HeroSlot { get; }

    public Tov_HeroSlotManager weekDungeonSlot { get; }

    public Tov_HeroSlotManager raidSlot { get; }

    /// <summary>The squads for the towers, one for each.</summary>
    public Tov_HeroSlotManager topSlot { get; }

    public Tov_HeroSlotManager warSlot { get; }

    /// <summary>The squad of the arena that is being played.</summary>
    public Tov_HeroSlotManager PvpHeroSlot => PlaysLimitBattle ? pvp2HeroSlot : pvpHeroSlot;

    /// <summary>The campaign squad that fights next, from 0.</summary>
    [State]
    public int scenarioSquad;

    /// <summary>The element that at least three heroes of the squad that fights share, or -1. Each fight finds it anew when it begins.</summary>
    [State]
    public int slotElement = -1;

    private Tov_HeroSlotManager[] AllSquads => [scenarioHeroSlot, pvpHeroSlot, pvp2HeroSlot, weekDungeonSlot, raidSlot, topSlot, warSlot];

    /// <summary>Takes over how a hero has grown. That also changes the power of the hero's old friends and squads.</summary>
    public void TakeGrowth(Tov_InvenHeroData hero, UserGeneralData? row)
    {
        if (row != null)
        {
            hero.TakeGrowth(row);
            RefreshBattlePoints();
        }
    }

    /// <summary>
    /// Works out the battle points of all heroes and squads anew. Call it after any change of a level, a grade, a worn piece or a lantern, and when heroes
    /// come or go: a hero also strengthens its old friends.
    /// </summary>
    public void RefreshBattlePoints()
    {
        heroInven.SetRelationInfo();
        var points = new BattlePoints(HeroOwner.Player());
        foreach (Tov_InvenHeroData hero in heroInven.items.Values)
        {
            hero.battlePoint = points.Of(hero);
        }

        foreach (Tov_HeroSlotManager squads in AllSquads)
        {
            List<Tov_HeroSlotInfo[]> slotsOfSquads = squads.bUseGroup ? squads.slotGroup : [squads.slotInfos];
            foreach ((int squad, Tov_HeroSlotInfo[] slots) in slotsOfSquads.Index())
            {
                squads.battlePoint[squad] = SquadRules.Power(slots.Select(slot => heroInven.GetItem(slot.invenKey)));
            }
        }
    }

    /// <summary>Empties all squads, for a lobby that opens although the player's state hasn't come.</summary>
    public void InitSquads()
    {
        foreach (Tov_HeroSlotManager squads in AllSquads)
        {
            squads.Init();
        }
    }

    /// <param name="kind">A <see cref="SlotKind"/>.</param>
    /// <param name="groups">How many squads the mode has.</param>
    private Tov_HeroSlotManager Squads(int kind, int groups = 1) =>
        new(SquadRules.Size, kind) { heroInven = heroInven, bUseGroup = groups > 1, groupCount = groups };

    // Short ways to the squads of the modes, by slot. Most screens use PlayerSquad instead. A "group" is the number of one of several squads.

    public bool IsEmptyScenarioHero() => scenarioHeroSlot.EmptyGroupAllSlot();

    public bool IsEmptyWDHero() => weekDungeonSlot.EmptyAllSlot();

    public bool IsEmptyRaidHero() => raidSlot.EmptyAllSlot();

    // Only the developers' scenes and the gallery put heroes in by these two.

    public void SetScenarioHero(int group, int index, int invenKey) => scenarioHeroSlot.SetSlot(group, index, invenKey);

    public void SetPvPHero(int index, int invenKey) => PvpHeroSlot.SetSlot(index, invenKey);

    // The rest is reserved: nothing in the game calls it.

    public void UnSetScenarioHero(int group, int index) => scenarioHeroSlot.SetSlot(group, index, invenKey: 0);

    public void UnSetPvPHero(int index) => PvpHeroSlot.SetSlot(index, invenKey: 0);

    public void UnSetWDHero(int index) => weekDungeonSlot.SetSlot(index, invenKey: 0);

    public void SetRaidHero(int index, int invenKey) => raidSlot.SetSlot(index, invenKey);

    public void UnSetRaidHero(int index) => raidSlot.SetSlot(index, invenKey: 0);

    public void SetTopHero(int group, int index, int invenKey) => topSlot.SetSlot(group, index, invenKey);

    public void UnSetTopHero(int group, int index) => topSlot.SetSlot(group, index, invenKey: 0);

    public void SetWarHero(int index, int invenKey) => warSlot.SetSlot(index, invenKey);

    public void UnSetWarHero(int index) => warSlot.SetSlot(index, invenKey: 0);
}
