using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The menu of the heroes: their list, retiring and combining. A press on a hero opens its page in place of the menu.</summary>
public sealed class Tov_HeroMenuUI : Tov_MenuUI
{
    /// <summary>Stands for the page of the hero who showed last, where other numbers stand for a tab.</summary>
    private const int HeroPage = 3;

    public TabGroup tabs;
    public Tov_InventoryUI inventory;
    public Tov_DecompsitionUI decompositonUI;
    public Tov_CompositionUI compositionUI;
    public Node collectionRedMark;

    /// <summary>The hero's page. It is made with the menu, behind the loading screen, so that the first press on a hero doesn't stutter.</summary>
    [State]
    public Tov_HeroInfoPopupUI infoPopupUI;

    public enum TapType
    {
        Hero,
        Decomposition,
        Composition,
    }

    public TapType curSelectTap => (TapType)tabs.Selected;

    public override int Deep => infoPopupUI.Node.ActiveSelf ? HeroPage : tabs.Selected;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public override void Init()
    {
        base.Init();
        infoPopupUI = Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "HeroInfoMenu")!.Get<Tov_HeroInfoPopupUI>()!;
        infoPopupUI.menuUI = this;
        inventory.Init(SelectHero);
        tabs.Changed = _ => ShowTab();
        decompositonUI.actionDecompResult = DecompositionResult;
        compositionUI.actionCompositionResult = CompositionResult;
    }

    /// <param name="deep">A <see cref="TapType"/>, or <see cref="HeroPage"/>.</param>
    public override void SetMenu(int deep)
    {
        base.SetMenu(deep);

        // This finds the old friends whom the heroes' pages show.
        Player.heroInven.SetRelationInfo();

        // Every visit begins on the page of the heroes, whose list is filled here. If another tab was asked for, it opens afterwards.
        tabs.Select((int)TapType.Hero);
        inventory.SetInven();
        if ((TapType)deep is TapType.Decomposition or TapType.Composition)
        {
            tabs.Select(deep);
            ShowTab();
        }
        else if (deep == HeroPage && Player.heroInven.GetItem(infoPopupUI.selectHeroData.invenKey) is { } hero)
        {
            inventory.InvenPosition(hero.invenKey);
            OpenHero(hero);
        }

        // The lobby's mark has done its work once the player is here. The collection's mark waits for the server's answer.
        RedMark.Hide(Tov_MainUI.Instance.redMark_Hero, collectionRedMark);
        CheckCollectionRedMark();
    }

    public void SelectHero(Tov_HeroInvenItem cell) => OpenHero(cell.heroData!);

    public void GoToShop() => Tov_MainUI.Instance.ShopMenu((int)Tov_ShopType.ItemShop);

    public void OnViewCollection() => Tov_MainUI.Instance.ChangeMenu(Tov_MenuType.HeroCollection);

    /// <summary>Shows the heroes after a combination. If the new one is the first of its kind, the collection has another reward.</summary>
    public void CompositionResult()
    {
        HeroInvenReset();
        CheckCollectionRedMark();
    }

    public void DecompositionResult() => HeroInvenReset();

    /// <summary>Shows the heroes as the client knows them, and then as the server does.</summary>
    public void HeroInvenReset()
    {
        inventory.ResetInven();
        ReqHeroList();
    }

    /// <summary>Loads the heroes from the server and lists them again. The request itself puts them into the inventory.</summary>
    public void ReqHeroList()
    {
        this.Ask(
            new Tov_NetHeroList(),
            apply: static _ => Player.RefreshBattlePoints(),
            show: _ => inventory.UpdateItem(),
            quiet: true,
            failed: static _ => Popups.Toast(Tov_Language.STR("Text_heroes_failed")));
    }

    public override void BackButton()
    {
        if (infoPopupUI.Node.ActiveSelf)
        {
            infoPopupUI.ClosePopup();
        }
        else if (!compositionUI.Back())
        {
            ConfirmNewHeroes();
            base.BackButton();
        }
    }

    public override void HomeButton()
    {
        ConfirmNewHeroes();
        base.HomeButton();
    }

    public override void HideMenu()
    {
        base.HideMenu();
        infoPopupUI.Node.SetActive(false);
        decompositonUI.Reset();
        compositionUI.Reset();
        inventory.RemoveItem();
    }

    /// <summary>
    /// Takes the mark "new" away from all heroes, for a player who goes back or home. On the way to the collection or the shop the heroes keep it. The
    /// request belongs to the player and not to the menu, which is closing.
    /// </summary>
    private static void ConfirmNewHeroes()
    {
        if (HeroRedMarks.NewHeroes > 0)
        {
            Array.ForEach(Player.heroInven.GetItems(), static hero => hero.isNew = false);
            Player.Ask(new Tov_NetConfirmHero(), busy: false, quiet: true);
        }
    }

    private void OpenHero(Tov_InvenHeroData hero)
    {
        Node.SetActive(false);
        infoPopupUI.SetInfo(hero);
    }

    private void CheckCollectionRedMark() => this.Ask(
        new Tov_NetHeroCollectionList(),
        apply: Player.heroCollection.Merge,
        show: _ => RedMark.Show(collectionRedMark, HeroRedMarks.WaitingRewards),
        busy: false,
        quiet: true);

    /// <summary>Fills the page of the selected tab. That of the heroes is filled with the menu.</summary>
    private void ShowTab()
    {
        if (curSelectTap == TapType.Decomposition)
        {
            decompositonUI.SetUI();
        }
        else if (curSelectTap == TapType.Composition)
        {
            compositionUI.SetUI();
        }
    }

    // The rest is reserved: nothing uses it.

    /// <summary>Presses a tab.</summary>
    public void OnSelectTap(int tab) => tabs.Press(tab);
}
