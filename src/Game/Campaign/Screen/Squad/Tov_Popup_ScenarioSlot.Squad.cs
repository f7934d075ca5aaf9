using Stagecraft;

namespace Hollin.TovRPG;

// The campaign's three squads, of which the editor shows one at a time.
public sealed partial class Tov_Popup_ScenarioSlot
{
    public SquadEditor editor;

    /// <summary>One tab for each squad.</summary>
    public TabGroup squadButton;

    /// <summary>The squad in view, counted from 0.</summary>
    [State]
    public int selectSquad;

    /// <summary>The squads that have changed since they were last sent to the server.</summary>
    private readonly SortedSet<int> unsaved = [];

    /// <summary>Whether the player can change to another squad. That ends when the battle is about to begin.</summary>
    private static bool MayChangeSquad => Tov_MainUI.InstanceOrNone is not { gameStart: true };

    /// <summary>Shows another squad, which then is the one that fights.</summary>
    public void OnSelectSquad(int squad)
    {
        if (squad != selectSquad && MayChangeSquad)
        {
            ChooseSquad(squad);
            editor.Show(PlayerSquad.Campaign(squad));
            ShowTicketRule();
        }
    }

    // What a touch on a hero or on a slot does. These four are reserved: the editor takes the touches itself.

    public void SelectHero(Tov_InventorySlotInfo invenItem) => editor.SelectHero(invenItem);

    public void SelectSlot(int index) => editor.SelectSlot(index);

    public void EquipSlot(Tov_InventorySlotInfo invenItem, int index) => editor.EquipSlot(invenItem, index);

    public void UnsetHeroSlot(int index) => editor.UnsetHeroSlot(index);

    /// <summary>Saves the squads that have changed, and in any case the one in view.</summary>
    public void SaveSquads()
    {
        unsaved.Add(selectSquad);
        foreach (int squad in unsaved)
        {
            actionSave?.Invoke(squad);
        }

        unsaved.Clear();
    }

    /// <summary>Opens the editor with the first squad.</summary>
    private void OpenEditor()
    {
        ChooseSquad(0);
        squadButton.MaySelect = static _ => MayChangeSquad;
        squadButton.Changed = OnSelectSquad;

        // Reserved: no stage captures anybody, so every hero is free.
        editor.refusal = static hero => hero.isPrisoner ? Tov_Language.STR(MessageKey.HeroIsCaptured) : null;
        editor.changed = () =>
        {
            unsaved.Add(selectSquad);
            ShowTicketRule();
        };
        editor.Open(PlayerSquad.Campaign(selectSquad));
    }

    /// <summary>Makes a squad the one that fights.</summary>
    private void ChooseSquad(int squad)
    {
        selectSquad = squad;
        Player.scenarioSquad = squad;
        Player.scenarioHeroSlot.selectSquad = squad;
        squadButton.Select(squad);
    }
}
