using Stagecraft;

namespace Hollin.TovRPG;

// Who is listed, and who is marked.
public sealed partial class Tov_SlotInventory
{
    /// <summary>The rank whose heroes may not join the limit battle, though those of rank S+ may. Only this list keeps that rule of the game.</summary>
    private const int BarredRank = RankLook.S;

    /// <summary>Whether the list marks new heroes. Only a filtered one does.</summary>
    private bool showsNew;

    /// <summary>Lists everybody, the rarest first. Heroes who are on an expedition show only where expeditions are prepared.</summary>
    private void LoadHeroItem()
    {
        Tov_InvenHeroData[] heroes = Player.heroInven.RarestFirst();
        Fill(heroes.Where(hero => gameType == Tov_SceneGameType.Explore || !hero.isExplore), marksNew: false);
    }

    /// <summary>Lists the heroes of an element, or with -1 all, as <see cref="SetSortInven"/> says. Those who are on an expedition show too.</summary>
    private void LoadSortHeroItem(int filter)
    {
        Tov_InvenHeroData[] heroes = Player.heroInven.BestFirst();
        Fill(heroes.Where(hero => filter < 0 || Tov_Data.Instance.GetHeroParam(hero.heroId)?.Element == filter), marksNew: true);
    }

    /// <summary>Lists heroes anew and chooses the first one.</summary>
    private void Fill(IEnumerable<Tov_InvenHeroData> heroes, bool marksNew)
    {
        showsNew = marksNew;
        slotInfos = [.. heroes.Where(MayJoin).Select(static hero => new Tov_InventorySlotInfo(hero))];
        Mark();
        ShowEntries();
        scrollView.ScrollTo(0);
        if (slotInfos is [var first, ..])
        {
            isChoosingFirst = true;
            SelectItem(first);
            isChoosingFirst = false;
        }
        else
        {
            emptied?.Invoke();
        }
    }

    private void ShowEntries() => scrollView.Show<Button, Tov_InventorySlotInfo>(slotInfos, ShowEntry, SelectItem);

    private void ShowEntry(Button cell, Tov_InventorySlotInfo entry)
    {
        Tov_HeroIcon_F icon = cell.Node.GetBelow<Tov_HeroIcon_F>(inactiveToo: true)!;
        entry.heroIcon = icon;
        icon.SetIcon(entry.Hero, updateNewMark: false);
        icon.NewIcon(showsNew && entry.Hero.isNew);
        icon.SelectIcon(isPressed && entry == selected);
        cell.Node.Find("elsewhere")?.SetActive(entry.isElsewhere);

        // Heroes who can't be chosen are dark. Those of the squad also have a tick.
        if (entry.isElsewhere)
        {
            icon.Bar();
        }
        else if (entry.isEquip)
        {
            icon.SetUsed(true);
        }
        else if (entry.isDuplicate || isBarred?.Invoke(entry.Hero) == true)
        {
            icon.Bar();
        }
    }

    /// <summary>
    /// Whether a hero belongs in the list. The list for an expedition leaves out heroes who stand in a squad, unless they belong to this expedition already. The
    /// limit battle's squad doesn't count here, but its heroes can't be chosen.
    /// </summary>
    private bool MayJoin(Tov_InvenHeroData hero) => gameType switch
    {
        Tov_SceneGameType.Explore => expInvenKey.Contains(hero.invenKey) || !IsInSquad(hero),
        Tov_SceneGameType.PVP when Player.PlaysLimitBattle => hero.worth != BarredRank,
        _ => true,
    };

    /// <summary>Whether a hero stands in any squad but that of the limit battle.</summary>
    private static bool IsInSquad(Tov_InvenHeroData hero) =>
        hero.isEquiped || hero.isEquiped_pvp || hero.isEquiped_week || hero.isEquiped_raid || hero.isEquiped_top || hero.isEquiped_war;

    /// <summary>Marks the heroes of the squad and their copies. For an expedition, the heroes of all other expeditions are marked too.</summary>
    private void Mark()
    {
        bool explores = gameType == Tov_SceneGameType.Explore;
        int[] members = explores ? expInvenKey : SquadKeys();
        HashSet<int> elsewhere = explores ? [.. ChosenElsewhere()] : [];
        foreach (Tov_InventorySlotInfo entry in slotInfos)
        {
            Tov_InvenHeroData hero = entry.Hero;
            entry.isElsewhere = elsewhere.Contains(hero.invenKey);
            entry.isEquip = entry.isElsewhere || members.Contains(hero.invenKey);
            entry.isDuplicate = members.Any(key => key != hero.invenKey && Player.heroInven.GetItem(key)?.heroId == hero.heroId);
        }
    }

    private int[] SquadKeys()
    {
        Tov_HeroSlotManager squads = gameType switch
        {
            Tov_SceneGameType.PVP => Player.PvpHeroSlot,
            Tov_SceneGameType.Week => Player.weekDungeonSlot,
            Tov_SceneGameType.Raid => Player.raidSlot,
            Tov_SceneGameType.Top => Player.topSlot,
            Tov_SceneGameType.War => Player.warSlot,
            _ => Player.scenarioHeroSlot,
        };
        Tov_HeroSlotInfo[] slots = squads.bUseGroup ? squads.slotGroup[selectSquad] : squads.slotInfos;
        return [.. slots.Select(static slot => slot.invenKey)];
    }

    /// <summary>The keys of the heroes who belong to the other chapters' expeditions, even while they are at home.</summary>
    private IEnumerable<int> ChosenElsewhere() => Enumerable.Range(1, Player.scenarioManager.scenarioInfos.maxChapter)
        .Where(chapter => chapter != expChapter)
        .SelectMany(static chapter => Player.exploreManager.GetInfo(chapter)?.slot ?? []);
}
