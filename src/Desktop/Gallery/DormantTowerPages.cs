/*
 * Brings up the tower's popups and widgets with made-up data. The popups open through Popups.Open,
 * and two of them get their values in its callback. The widgets lie together in one template,
 * where ShowWidgets finds them by type and hands them values. It ends with ShowSlots, which fills
 * the hero slots and a hero card from the campaign squad.
 */
using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The tower's views that no screen opens.</summary>
internal sealed class DormantTowerPages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        new GamePage("popup-TowerInfo") { Open = static () => Popups.Open<Tov_Popup_TowerInfo>() },
        new GamePage("popup-TopShopOpen") { Open = static () => Popups.Open<Tov_Popup_TopShopOpen>(static popup => popup.floor = 15) },
        new GamePage("popup-TopItemDelete") { Open = AskToDelete },
        new GamePage("dormant-tower-widgets") { Open = ShowWidgets },
    ];

    private static void AskToDelete() => Popups.Open<Tov_Popup_TopItemDelete>(static popup =>
        (popup.itemName.Value, popup.itemCount.Value) = (ItemIcon.Name((int)Tov_Property.Upgrade_1), Format.Count(2)));

    private static void ShowWidgets()
    {
        Node page = Tov_AssetLoader.Instance.InstantiateFromFile("dev", "tower-widgets")!;
        Tov_TopRankingPage ranking = page.GetBelow<Tov_TopRankingPage>()!;
        string[] names = ["Marlen", "Quinka", "Holda", "Peria"];
        // Here place counts from 0, so Marlen gets rank 1 and floor 48, and Peria rank 4 and floor
        // 45.
        ranking.rankUsers = [.. names.Select(static (name, place) =>
            new Tov_TopRankUser { rank = place + 1, name = name, guildName = "Encore", floor = 48 - place })];
        // Takes no arguments, so the users have to be in rankUsers before it.
        ranking.SetPage();

        // Flags count from 1, and elements from 0.
        page.GetBelow<Tov_TopFloorUI>()!.SetFloor(12, flag: (int)Tov_Element.FIRE + 1);
        // Takes the first user of the ranking above, so both widgets agree.
        page.GetBelow<Tov_TopFloorRankItem>()!.SetInfo(ranking.rankUsers[0]);
        page.GetBelow<Tov_TopEnemyInfoItem>()!.SetEnemyInfo(new() { heroId = 1002, worth = 3, grade = 2, overpower = 1, level = 49 }, coolDown: 0.35f);
        Tov_TopItemShopItem item = page.GetBelow<Tov_TopItemShopItem>()!;
        item.SetItemInfo(new() { itemtype = (int)Tov_Property.Gem }, index: 0);
        item.UpdateCount(3);
        Tov_TowerModeInfo locks = page.GetBelow<Tov_TowerModeInfo>()!;
        locks.SetModeInfo(isLocked: false, isClosedThisWeek: true);

        // A closed tower has no button to enter it.
        locks.Node.Find("go")!.SetActive(false);
        ShowSlots(page);
    }

    /// <summary>Fills the hero slots: the first hero stands, the others have fallen.</summary>
    private static void ShowSlots(Node page)
    {
        // Needs at least as many places as the page has slots. The third place must also hold a
        // hero, since the card below reads it without a check for null.
        Tov_InvenHeroData?[] heroes = PlayerSquad.Campaign(index: 0).Heroes;
        foreach ((int i, Tov_TopSlotUI slot) in page.GetAllBelow<Tov_TopSlotUI>().Index())
        {
            bool isAlive = i == 0;
            // Goes before the lines that set the marks and the gauge, so that nothing it sets can
            // replace them.
            slot.SetSlot(heroes[i], sound: false);
            slot.Get<Button>()!.IsOn = false;
            slot.SelectSlot(false);
            slot.dieIcon.SetActive(!isAlive);
            (slot.healthGauge.Fill, slot.healthNum.Value) = isAlive ? (0.6f, "60%") : (0, "0%");
        }

        Tov_TopInGameHeroSlot card = page.GetBelow<Tov_TopInGameHeroSlot>()!;
        card.SetHero(heroes[2]!.heroId, heroes[2]!.grade, heroes[2]!.level, overpower: 0);
        card.SetSkillCost(3);
    }
}
