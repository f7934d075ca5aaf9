using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// Cells come over several frames; the first ones are there when the call returns.
public sealed partial class Tov_SlotInventory
{
    private const int SortedInFrame = 20;

    /// <summary>Heroes of this rarity stay out of the limit battle.</summary>
    private const int TooStrong = 4;

    private const int ExpeditionSlots = 45, Chapters = 15;

    private Routine? filling;

    /// <summary>Appends a cell.</summary>
    public Tov_InventorySlotInfo AddItem(Tov_InvenHeroData hero)
    {
        if (slotInfos.Count == slotObjectList.Count)
        {
            Node made = Stage.Copy(slotObject, contents);
            made.LocalPosition = Vector2.Zero;
            slotObjectList.Add(made);
        }

        Node cell = slotObjectList[slotInfos.Count];
        cell.SetActive(true);
        Node icon = cell.Children.Count > 0 ? cell.Children[0] : Tov_AssetLoader.Instance.InstantiateFromFile("heroicon", "HeroIcon", cell)!;
        var info = new Tov_InventorySlotInfo { heroIcon = icon.Get<Tov_HeroIcon_F>()! };
        info.heroIcon.SetIcon(hero, false);
        if (cell.Get<Button>() is { } button)
        {
            button.Click.Clear();
            button.Click.Add(() => SelectItem(info));
        }

        slotInfos.Add(info);
        return info;
    }

    protected override void OnCreated() => slotObject.SetActive(false);

    private void Begin(IEnumerator<Wait> steps)
    {
        filling?.Stop();
        filling = StartRoutine(steps);
        if (slotInfos.Count > 0)
        {
            SelectItem(slotInfos[0]);
        }
    }

    private IEnumerator<Wait> LoadHeroItem()
    {
        int position = 0;
        foreach (Tov_InvenHeroData hero in Player.heroInven.GetItemsSort(2, true))
        {
            if (MayJoin(hero) && (gameType == Tov_SceneGameType.Explore || !hero.isExplore))
            {
                Show(hero, position++, isNew: false);
            }

            yield return Wait.Frame;
        }
    }

    private IEnumerator<Wait> LoadSortHeroItem(int filter)
    {
        int position = 0;
        foreach ((int i, Tov_InvenHeroData hero) in Player.heroInven.GetItemsSort(3, true).Index())
        {
            if (i > 0 && i % SortedInFrame == 0)
            {
                yield return Wait.Frame;
            }

            if (MayJoin(hero) && (filter < 0 || Tov_Data.Instance.GetHeroParam(hero.heroId)?.nation == filter + 1))
            {
                Show(hero, position++, isNew: true);
            }
        }
    }

    private bool MayJoin(Tov_InvenHeroData hero) => gameType switch
    {
        Tov_SceneGameType.Explore => expInvenKey.Contains(hero.invenKey)
            || hero is { isEquiped: false, isEquiped_pvp: false, isEquiped_week: false, isEquiped_raid: false, isEquiped_top: false, isEquiped_war: false },
        Tov_SceneGameType.PVP when Player.pvpMode == 0 => hero.worth != TooStrong,
        _ => true,
    };

    private void Show(Tov_InvenHeroData hero, int position, bool isNew)
    {
        Tov_InventorySlotInfo cell;
        if (position < slotInfos.Count)
        {
            cell = slotInfos[position];
            cell.heroIcon.SetIcon(hero, isNew);
        }
        else
        {
            cell = AddItem(hero);
        }

        Mark(cell, Squad());
    }

    private void Mark(Tov_InventorySlotInfo cell, Tov_HeroSlotManager squad)
    {
        (int key, int heroId) = (cell.heroIcon.invenId, cell.heroIcon.heroId);
        Tov_HeroSlotInfo[] places = squad.bUseGroup ? squad.slotGroup[selectSquad] : squad.slotInfos;
        bool isCopy = gameType == Tov_SceneGameType.Explore
            ? expInvenKey.Any(other => Player.heroInven.GetItem(other)?.heroId == heroId)
            : places.Any(place => place.invenKey != key && place.heroId == heroId);
        cell.Mark(places.Any(place => place.invenKey == key), isCopy);
    }

    private Tov_HeroSlotManager Squad() => gameType switch
    {
        Tov_SceneGameType.PVP => Player.PvpHeroSlot,
        Tov_SceneGameType.Week => Player.weekDungeonSlot,
        Tov_SceneGameType.Raid => Player.raidSlot,
        Tov_SceneGameType.Top => Player.topSlot,
        Tov_SceneGameType.War => Player.warSlot,
        Tov_SceneGameType.Explore => Expeditions(),
        _ => Player.scenarioHeroSlot,
    };

    /// <summary>Everybody who is away on another expedition, or goes on this one.</summary>
    private Tov_HeroSlotManager Expeditions()
    {
        var away = new Tov_HeroSlotManager(ExpeditionSlots, 5) { heroInven = Player.heroInven };
        IEnumerable<int> others = Enumerable.Range(1, Chapters)
            .Where(chapter => chapter != expChapter)
            .SelectMany(static chapter => Player.exploreManager.GetInfo(chapter)?.slot ?? []);
        foreach ((int i, int key) in others.Concat(expInvenKey).Where(static key => Player.heroInven.GetItem(key) != null).Take(ExpeditionSlots).Index())
        {
            away.SlotOpen(0);
            away.SetSlot(i, key);
        }

        return away;
    }
}
