using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The page on which the dungeons' squad is edited. The menu saves the squad when the page closes.</summary>
public sealed class Tov_WD_FormationPage : Component
{
    public SquadEditor editor;

    /// <summary>The button that closes the page. Reserved: nothing reads it.</summary>
    public Button btnOk;

    public void SetPage() => SetInven();

    public void SetInven() => editor.Open(PlayerSquad.WeekDungeon);

    /// <summary>Empties the list of heroes before the page closes.</summary>
    public void ResetPage() => editor.inventory.ResetInven();

    // These four do what presses on heroes and slots do. Reserved: no screen calls them, since the editor hears the presses itself.
    public void SelectHero(Tov_InventorySlotInfo cell) => editor.SelectHero(cell);

    public void SelectSlot(int index) => editor.SelectSlot(index);

    public void EquipSlot(Tov_InventorySlotInfo cell) => editor.EquipSlot(cell, Array.IndexOf(editor.Squad.Heroes, null));

    public void UnsetHeroSlot(int index) => editor.UnsetHeroSlot(index);
}
