using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A page of the tower's menu.</summary>
public class Tov_TowerPage : Tov_PageUI
{
    /// <summary>What the menu handed over when it opened the page: a floor's number for the page about a floor.</summary>
    [State]
    public int parameter;

    public Tov_TopMenuUI? MenuUI => menuUI as Tov_TopMenuUI;

    protected static Tov_TopManager Towers => Tov_UserInfo.Instance.topManager;

    /// <summary>The name of the element that the chosen tower admits. The normal tower has none.</summary>
    protected static string ElementName => Tov_Language.STR($"element_{Towers.Element}");
}
