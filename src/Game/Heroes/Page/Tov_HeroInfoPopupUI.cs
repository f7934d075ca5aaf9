using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The frame of a hero's page: it walks through the heroes of the menu's list, locks them and leads back.</summary>
public sealed class Tov_HeroInfoPopupUI : Component
{
    public Tov_HeroMenuInfoUI heroInfoPanel;
    public Picture lockButton;

    [State]
    public Tov_HeroMenuUI menuUI;

    [State]
    public Tov_InvenHeroData selectHeroData;

    /// <summary>The hero's place among those of the list.</summary>
    public int heroIndex => Array.FindIndex(Listed, hero => hero.invenKey == selectHeroData.invenKey);

    /// <summary>The heroes of the menu's list, without the copies that were used up on this page.</summary>
    private Tov_InvenHeroData[] Listed =>
        [.. menuUI.inventory.Heroes.Where(static hero => Tov_UserInfo.Instance.heroInven.GetItem(hero.invenKey) != null)];

    /// <summary>Opens the page for a hero.</summary>
    public void SetInfo(Tov_InvenHeroData hero)
    {
        Node.SetActive(true);
        selectHeroData = hero;
        heroInfoPanel.SetUI(hero);
        ShowLock();
    }

    public void OnPrevHero() => Walk(-1);

    public void OnNextHero() => Walk(1);

    public void OnLock() => this.FlipLock(selectHeroData, ShowLock);

    public void OnHome() => menuUI.HomeButton();

    /// <summary>Leads back to the menu with the list of heroes, which was hidden behind this page.</summary>
    public void ClosePopup()
    {
        if (heroInfoPanel.IsGrowing)
        {
            // The page still shows a new level, star or overpower step.
            return;
        }

        heroInfoPanel.CloseMoreInfo();
        Node.SetActive(false);
        menuUI.Node.SetActive(true);
        menuUI.HeroInvenReset();
    }

    /// <summary>Shows a neighbour of the hero. After the last one comes the first.</summary>
    private void Walk(int step)
    {
        // A new star or overpower step ends with a popup about this hero, so the page stays. The effect of a new level may be left.
        if (heroInfoPanel.IsAwaitingResult)
        {
            return;
        }

        Tov_InvenHeroData[] heroes = Listed;
        if (heroes.Length < 2)
        {
            // The list is filtered down to this hero. To show the same one again would break off the effect of a new level, for which the page waits.
            return;
        }

        selectHeroData = heroes[(heroIndex + step + heroes.Length) % heroes.Length];
        heroInfoPanel.SetHero(selectHeroData, refresh: true);
        menuUI.inventory.MoveSelection(selectHeroData.invenKey);
        ShowLock();
    }

    private void ShowLock() => lockButton.Sprite = Locking.Sprite(selectHeroData.isLock);
}
