namespace Hollin.TovRPG;

/// <summary>After a defeat: ways to grow stronger.</summary>
public sealed class Tov_Popup_GameOver : Tov_Popup
{
    public void OnHeroMenu()
    {
        Close();
        Tov_MainUI.Instance.ChangeMenu(Tov_MenuType.Hero, 0);
    }

    public void OnShopMenu()
    {
        Close();
        Tov_MainUI.Instance.ShopMenu((int)Tov_ShopType.Gotcha);
    }

    public void OnFormationMenu()
    {
        Close();
        Tov_MainUI.Instance.ChangeFomationUpMenu(0);
    }

    public void OnTreasureMenu() => Close();

    public void OnSoldierMenu() => Close();
}
