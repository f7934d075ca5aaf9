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

    // The game has no menus for the next three, so they only close the popup.

    public void OnFormationMenu()
    {
        Close();
        Tov_MainUI.Instance.ChangeFomationUpMenu(type: 0);
    }

    public void OnTreasureMenu() => Close();

    public void OnSoldierMenu() => Close();
}
