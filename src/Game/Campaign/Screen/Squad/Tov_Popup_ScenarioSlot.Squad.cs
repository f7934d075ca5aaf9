using Stagecraft;

namespace Hollin.TovRPG;

// The campaign's three squads, one at a time in the editor.
public sealed partial class Tov_Popup_ScenarioSlot
{
    private static readonly string[] SquadOnSprites = ["UI_Menu21", "UI_Menu23", "UI_Menu25"];
    private static readonly string[] SquadOffSprites = ["UI_Menu20", "UI_Menu22", "UI_Menu24"];

    public SquadEditor editor;

    /// <summary>One for each squad.</summary>
    public Picture[] squadButton = [];

    [State]
    public int selectSquad;

    /// <summary>Squads that have changed since they were last saved.</summary>
    private readonly SortedSet<int> unsaved = [];

    public void OnSelectSquad(int squad)
    {
        if (squad != selectSquad && Tov_MainUI.InstanceOrNone is not { gameStart: true })
        {
            ChooseSquad(squad);
            editor.Show(PlayerSquad.Campaign(squad));
        }
    }

    public void SelectHero(Tov_InventorySlotInfo invenItem) => editor.SelectHero(invenItem);

    public void SelectSlot(int index) => editor.SelectSlot(index);

    public void EquipSlot(Tov_InventorySlotInfo invenItem, int index) => editor.EquipSlot(invenItem, index);

    public void UnsetHeroSlot(int index) => editor.UnsetHeroSlot(index);

    /// <summary>Saves what was changed, and the squad in view in any case.</summary>
    public void SaveSquads()
    {
        unsaved.Add(selectSquad);
        foreach (int squad in unsaved)
        {
            actionSave?.Invoke(squad);
        }

        unsaved.Clear();
    }

    private void OpenEditor()
    {
        ChooseSquad(0);
        editor.refusal = static hero => hero.isPrisoner ? Tov_Language.STR("ToastMessage_66") : null;
        editor.changed = () => unsaved.Add(selectSquad);
        editor.Open(PlayerSquad.Campaign(selectSquad));
    }

    private void ChooseSquad(int squad)
    {
        selectSquad = squad;
        Player.scenarioSquad = squad;
        Player.scenarioHeroSlot.selectSquad = squad;
        foreach ((int i, Picture button) in squadButton.Index())
        {
            button.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", (i == squad ? SquadOnSprites : SquadOffSprites)[i]);
        }
    }
}
