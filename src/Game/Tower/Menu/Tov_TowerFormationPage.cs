using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Edits the chosen tower's squad. Changes that aren't confirmed are undone. Confirmed ones hold at once, even if the server can't be reached. The player is
/// told so then, and has the old squad again when the lobby next loads the player's state.
/// </summary>
public sealed class Tov_TowerFormationPage : Tov_TowerPage
{
    private static readonly string[] spTypeElement = ["UI_Menu05", "UI_Menu07", "UI_Menu09", "UI_Menu11"];

    public SquadEditor editor;

    /// <summary>The button that confirms the squad. Nothing reads it at present.</summary>
    public Button btnOk;

    /// <summary>The sign that says who may join the squad of an element tower. It takes the place of the filter.</summary>
    public Node towerMode;

    public Picture towerType;
    public Text modeInfo;

    /// <summary>The keys of the heroes whom the squad had when it was opened, or when its changes were last confirmed.</summary>
    private int[] confirmed = [];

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
        KeepChanges();
    }

    public void SetInven() => editor.Open(Towers.Squad, Towers.Element);

    /// <summary>Confirms all changes, so that they are kept when the page closes.</summary>
    public void KeepChanges() => confirmed = editor.Squad.Keys;

    /// <summary>Asks whether to save a changed squad before the page is left. The menu then calls <see cref="KeepChanges"/>.</summary>
    public override bool Back()
    {
        if (!editor.IsChanged(confirmed))
        {
            return false;
        }

        Tov_TopMenuUI menu = MenuUI!;
        Tov_Popup_Message? box = Popups.Confirm(
            Tov_Language.STR("value_squad_save"),
            "Text_save",
            ok: menu.OnCloseFormationSet,
            cancel: () =>
            {
                // The page would restore the squad too when it closes, but also tell the player that the changes were dropped.
                editor.Squad.Restore(confirmed);
                menu.ChangePage(Tov_TopMenuUI.Page.main);
            });
        box?.btnCancel?.Node.GetBelow<Text>()?.Value = Tov_Language.STR_UI("Text_dont_save");
        return true;
    }

    public override void Close()
    {
        editor.TellDropped(confirmed);
        editor.Squad.Restore(confirmed);
        base.Close();
        editor.inventory.ResetInven();
    }
}
