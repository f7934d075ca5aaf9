using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Edits the chosen tower's squad, which is saved whichever way the page is left. Changes hold at once, even if the server can't be reached. The player is told
/// so then, and has the old squad again when the lobby next loads the player's state.
/// </summary>
public sealed class Tov_TowerFormationPage : Tov_TowerPage
{
    /// <summary>The signs of the four elements in package "menuui".</summary>
    private static readonly string[] spTypeElement = ["UI_Menu05", "UI_Menu07", "UI_Menu09", "UI_Menu11"];

    public SquadEditor editor;

    /// <summary>The button that closes the page. Reserved: nothing reads it.</summary>
    public Button btnOk;

    /// <summary>The sign that says who may join the squad of an element tower. It takes the place of the filter.</summary>
    public Node towerMode;

    public Picture towerType;
    public Text modeInfo;

    public override void Open()
    {
        base.Open();
        towerMode.SetActive(!Towers.IsNormalTower);
        if (!Towers.IsNormalTower)
        {
            towerType.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", spTypeElement[Towers.Element]);
            modeInfo.Value = Tov_Language.STR("value_Tower_hero_limit2", ElementName);
        }

        SetInven();
    }

    public void SetInven() => editor.Open(Towers.Squad, Towers.Element);

    public override void Close()
    {
        editor.Keep(MenuUI!.RequestSlotSetting);
        base.Close();
        editor.inventory.ResetInven();
    }
}
