namespace Hollin.TovRPG;

/// <summary>Shows a player who has lost a stage the ways to grow stronger. Reserved: nothing opens it.</summary>
public sealed class Tov_Popup_GameOver : Tov_Popup
{
    public void OnHeroMenu()
    {
        Close();
        Tov_MainUI.Instance.ChangeMenu(Tov_MenuType.Hero);
    }

    public void OnShopMenu()
    {
        Close();
        Tov_MainUI.Instance.ShopMenu((int)Tov_ShopType.Gotcha);
    }

    // The next three only close the popup: the main UI has nothing to open for the first, and the template has no buttons for the other two.

    public void OnFormationMenu()
    {
        Close();
        Tov_MainUI.Instance.ChangeFomationUpMenu(type: 0);
    }

    public void OnTreasureMenu() => Close();

    public void OnSoldierMenu() => Close();
}
