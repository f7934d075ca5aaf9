using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Edits any of the player's squads. A hero goes in by a tap on it and then on an empty slot, or by two taps on it. A tap on a filled slot takes its hero out.
/// A hero who is dragged to another slot changes places with the one there, and one who was tapped in the list also moves to an empty slot by a tap on that.
/// The screen around the editor saves the squad when it is left. The editor does so while the player stays there. Its template is <c>interface/squad-editor</c>.
/// </summary>
public sealed class SquadEditor : Component
{
    /// <summary>The seconds after the last change in which the squad is saved, so that nothing is lost if the player ends the game here.</summary>
    private const float SaveDelay = 1;

    /// <summary>The slots. Those beyond the squad's size are hidden.</summary>
    public Tov_SlotUI[] heroSlot = [];

    public Tov_SlotInventory inventory;

    /// <summary>The text that tells the player what to tap next.</summary>
    public Text hint;

    /// <summary>
    /// Whether a tap on a filled slot takes its hero out. If not, it only highlights the slot, whose own button then takes the hero out.
    /// </summary>
    public bool tapRemoves = true;

    /// <summary>The mode's own rule: the message for a hero who may not join, or null if the hero may. Second copies are refused in any case.</summary>
    [State]
    public Func<Tov_InvenHeroData, string?>? refusal;

    /// <summary>
    /// Stands in place of the hint to the next step, where the squad can't be changed. Its heroes then can't change places either, and <see cref="refusal"/>
    /// says no to all others.
    /// </summary>
    [State]
    public string? fixedHint;

    /// <summary>Runs after a hero has joined or left.</summary>
    [State]
    public Action? changed;

    /// <summary>The hero of the list who was tapped last.</summary>
    private Tov_InventorySlotInfo? chosen;

    /// <summary>
    /// Whether the player has pressed that hero, so that the next tap on it is the second one. Only then does the hint say why it may not join.
    /// </summary>
    private bool isPressed;

    /// <summary>Whether that hero already stood in the squad when the player pressed it, and can now change places.</summary>
    private bool isMoving;

    /// <summary>The slot from which the player drags a hero, or -1.</summary>
    private int dragged = -1;

    /// <summary>The keys of the squad as the server has them, for <see cref="Keep"/>.</summary>
    private int[] saved = [];

    /// <summary>Saves the squad in a moment.</summary>
    private Routine? saving;

    /// <summary>The squad in view.</summary>
    public PlayerSquad Squad { get; private set; }

    /// <summary>The panel with power and element bonus. Templates leave it out where these don't count.</summary>
    public SquadStrength? Strength => Node.GetBelow<SquadStrength>(inactiveToo: true);

    private int FirstEmptySlot => Array.IndexOf(Squad.Heroes, null);

    /// <summary>Shows a squad and fills the list of heroes.</summary>
    /// <param name="element">Lists only the heroes of this element and hides the filter; -1 lists all.</param>
    public void Open(PlayerSquad squad, int element = -1)
    {
        chosen = null;
        inventory.ResetInven();
        inventory.eventAction = SelectHero;
        inventory.emptied = ChooseNobody;
        saved = squad.Keys;
        Show(squad);
        inventory.attributeButton.Node.SetActive(element < 0);
        if (element < 0)
        {
            inventory.SetInven();
        }
        else
        {
            inventory.SetSortInven(element);
        }
    }

    /// <summary>Changes to another squad of the same mode. The list keeps its filter and its chosen hero.</summary>
    public void Show(PlayerSquad squad)
    {
        // A change of the squad before is still saved in its time. Only another change of the same squad puts that off.
        saving = null;
        Squad = squad;
        Tov_InvenHeroData?[] heroes = squad.Heroes;
        foreach ((int i, Tov_SlotUI slot) in heroSlot.Index())
        {
            slot.Node.SetActive(i < heroes.Length);
            slot.SetSlot(heroes.ElementAtOrDefault(i), sound: false);
        }

        // A slot that is filled highlights its hero by itself.
        HighlightNone();
        Refresh();
    }

    /// <summary>Acts on a tap on a hero of the list: chooses it, or at the second tap puts it into the squad.</summary>
    public void SelectHero(Tov_InventorySlotInfo cell)
    {
        // The first hero of a new list is chosen without a tap, so the player's own first tap on it counts as the first.
        bool isSecondTap = cell == chosen && isPressed;
        chosen = cell;
        isPressed = !inventory.isChoosingFirst;
        SelectSlotHero(isPressed ? Array.IndexOf(Squad.Keys, cell.Hero.invenKey) : -1);
        isMoving = isPressed && cell.IsMember;
        if (isSecondTap)
        {
            EquipSlot(cell, FirstEmptySlot);
        }

        ShowNextStep();
    }

    /// <summary>Acts on a tap on a slot: the chosen hero goes into an empty one, and a filled one is emptied or highlighted.</summary>
    public void SelectSlot(int index)
    {
        if (Squad.Heroes.ElementAtOrDefault(index) == null)
        {
            if (isMoving && chosen is { IsMember: true })
            {
                Swap(Array.IndexOf(Squad.Keys, chosen.Hero.invenKey), index);
            }
            else if (chosen != null)
            {
                EquipSlot(chosen, index);
            }
        }
        else if (tapRemoves)
        {
            UnsetHeroSlot(index);
        }
        else
        {
            SelectSlotHero(index);
        }
    }

    /// <summary>Puts the cell's hero into an empty slot, which then bounces, or tells the player why the hero can't join.</summary>
    public void EquipSlot(Tov_InventorySlotInfo cell, int index)
    {
        // Whenever the inventory is loaded, it makes new records of the heroes. The list may still have an old one.
        if (cell.IsMember || !MayChange(index) || Tov_UserInfo.Instance.heroInven.GetItem(cell.Hero.invenKey) is not { } hero)
        {
            return;
        }

        if (WhyNot(cell) is { } message)
        {
            Popups.Refuse(message);
            return;
        }

        // Whoever has just joined stays there when the player presses another empty slot.
        isMoving = false;
        Squad.Set(index, hero.invenKey);
        heroSlot[index].SetSlot(hero, sound: true);
        heroSlot[index].UpDownScaler();
        SelectSlotHero(index);
        Refresh();
        NoteChange();
        if (hero.isExplore)
        {
            // The team of an expedition loses whoever has joined a squad.
            Popups.Toast(Tov_Language.STR("value_squad_traveller"));
        }
    }

    /// <summary>Takes the hero out of a slot.</summary>
    public void UnsetHeroSlot(int index)
    {
        if (MayChange(index) && !heroSlot[index].isEmpty)
        {
            if (chosen?.Hero.invenKey == Squad.Keys[index])
            {
                // The next tap on this hero in the list is a first one again, so that an empty slot can follow it.
                isPressed = false;
            }

            Squad.Set(index, invenKey: 0);
            heroSlot[index].UnsetSlot();
            Refresh();
            NoteChange();
        }
    }

    /// <summary>Lets the heroes of two slots change places. One of the slots may be empty.</summary>
    public void Swap(int from, int to)
    {
        bool isFixed = fixedHint != null;
        if (isFixed || !MayChange(from) || !MayChange(to))
        {
            return;
        }

        isMoving = false;
        int[] keys = Squad.Keys;
        Squad.Set(from, invenKey: 0);
        Squad.Set(to, keys[from]);
        Squad.Set(from, keys[to]);
        heroSlot[from].SetSlot(Squad.Heroes[from], sound: false);
        heroSlot[to].SetSlot(Squad.Heroes[to], sound: true);
        heroSlot[to].UpDownScaler();
        SelectSlotHero(to);
        Refresh();
        NoteChange();
    }

    /// <summary>
    /// Saves the squad if the player has changed it. The towers' page calls this whichever way it is left. The other screens don't need it: they send their
    /// squad whenever they are left, or note changes by themselves.
    /// </summary>
    /// <param name="save">Sends the squad to the server.</param>
    public void Keep(Action save)
    {
        if (IsChanged(saved))
        {
            saved = Squad.Keys;
            save();
        }
    }

    /// <summary>Tells the player that changes of the squad were dropped, if there were any. Only a draft is ever left without saving.</summary>
    /// <param name="before">The keys of the squad that stays.</param>
    public void TellDropped(int[] before)
    {
        if (IsChanged(before))
        {
            Popups.Toast(Tov_Language.STR("value_squad_dropped"));
        }
    }

    /// <summary>Follows a hero who is dragged from one slot to another.</summary>
    protected override void OnUpdate()
    {
        Input input = Stage.Input;
        if (input.WentDown)
        {
            int slot = SlotUnderPointer();
            dragged = slot >= 0 && !heroSlot[slot].isEmpty ? slot : -1;
        }

        if (dragged < 0 || input is { IsHeld: true, WentUp: false })
        {
            return;
        }

        int target = input.WentUp ? SlotUnderPointer() : -1;
        if (target >= 0 && target != dragged)
        {
            Swap(dragged, target);
        }

        dragged = -1;
    }

    /// <summary>The slot that the player points at, or -1. One that lies under something else doesn't count.</summary>
    private int SlotUnderPointer() => Stage.Input.WidgetAt(Stage.Input.Pointer) is { } widget
        ? Array.IndexOf(heroSlot, widget.Node.GetAbove<Tov_SlotUI>())
        : -1;

    private void NoteChange()
    {
        changed?.Invoke();
        saving?.Stop();
        if (Squad is { CanBeSaved: true } changedSquad)
        {
            saving = After(SaveDelay, () => Save(changedSquad));
        }
    }

    private void Save(PlayerSquad squad)
    {
        saved = squad.Keys;

        // After a failure nobody knows what the server has.
        this.Ask(squad.SaveRequest(), failed: _ => saved = [], busy: false, quiet: true);
    }

    /// <summary>Whether the squad has other heroes than before, or has them in other places.</summary>
    private bool IsChanged(int[] before) => !Squad.Keys.SequenceEqual(before);

    /// <summary>Forgets the chosen hero, because the list has nobody left to choose.</summary>
    private void ChooseNobody()
    {
        chosen = null;
        HighlightNone();
        ShowNextStep();
    }

    /// <summary>Whether a slot may be changed. Once a battle is starting, the squad must stay as the server has it.</summary>
    private bool MayChange(int index)
    {
        bool exists = index >= 0 && index < Squad.Heroes.Length;
        return exists && Tov_MainUI.InstanceOrNone is not { gameStart: true };
    }

    private void HighlightNone() => SelectSlotHero(-1);

    /// <summary>Highlights the hero in a slot, and nobody else. For -1, which is the slot of a hero outside the squad, it highlights nobody.</summary>
    private void SelectSlotHero(int index)
    {
        foreach ((int i, Tov_SlotUI slot) in heroSlot.Index())
        {
            slot.SelectSlot(i == index);
        }
    }

    /// <summary>Shows everything that depends on the squad's heroes.</summary>
    private void Refresh()
    {
        inventory.MarkSquad(Squad);
        Strength?.Show(Squad);
        ShowNextStep();
    }

    /// <summary>The message for a hero who may not join, or null if the hero may.</summary>
    private string? WhyNot(Tov_InventorySlotInfo cell)
    {
        bool isCopyOfMember = cell.isDuplicate;
        return isCopyOfMember ? Tov_Language.STR(MessageKey.OnlyOneCopyInSquad) : refusal?.Invoke(cell.Hero);
    }

    /// <summary>Shows where the chosen hero can go, and tells the player what to do next.</summary>
    private void ShowNextStep()
    {
        Tov_InventorySlotInfo? candidate = chosen is { IsMember: false } ? chosen : null;
        string? obstacle = candidate == null ? null : WhyNot(candidate);
        bool canPlace = candidate != null && obstacle == null;
        bool canMove = isMoving && chosen is { IsMember: true };
        Array.ForEach(heroSlot, slot => slot.select?.SetActive((canPlace || canMove) && slot.isEmpty));
        string? refusalToTell = isPressed ? obstacle : null;
        bool looksForSomebody = isPressed && candidate != null;
        string nextStep = Squad.IsFull && !looksForSomebody ? FullHint() : Tov_Language.STR(HintKey(canPlace && isPressed));
        string? move = canMove ? Tov_Language.STR("value_squad_hint_member") : null;
        hint.Value = fixedHint ?? refusalToTell ?? move ?? nextStep;
    }

    /// <summary>
    /// Shows while the squad is full and the player looks for nobody else. It says what the first hero does for the squad. The smaller team of an expedition
    /// doesn't fight, so nobody leads it.
    /// </summary>
    private string FullHint() => Squad.Heroes.Length == SquadRules.Size
        ? Tov_Language.STR("value_squad_hint_leader", HeroSkillBlock.LeaderText(Squad.Heroes[0]!.heroId, Squad.Heroes[0]!.grade))
        : Tov_Language.STR("value_squad_hint_save");

    private string HintKey(bool canPlace)
    {
        if (Squad.IsFull)
        {
            return tapRemoves ? "value_squad_hint_full_tap" : "value_squad_hint_full";
        }

        if (canPlace)
        {
            return "value_squad_hint_slot";
        }

        // Another copy of a member can't join.
        bool allServe = Tov_UserInfo.Instance.heroInven.GetItems().All(hero => Array.Exists(Squad.Heroes, member => member?.heroId == hero.heroId));
        return allServe ? "value_squad_hint_all" : "value_squad_hint_hero";
    }
}
