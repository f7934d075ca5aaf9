using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

// The squad: a hero goes in by two touches, on the hero and on a free place or on the hero again, and out by one.
public sealed partial class Tov_Popup_ScenarioSlot
{
    private const int NeededForBonus = 3;
    private const string BonusColour = "#FFD61A";

    public Tov_SlotInventory slotInventory;
    public Tov_SlotUI[] heroSlot = [];

    /// <summary>One for each squad.</summary>
    public Picture[] squadButton = [];

    /// <summary>Shows with enough heroes of one element.</summary>
    public Node attributeOn;

    public Picture attribute;
    public Text tipText;
    public Text battlePoint;

    [State]
    public int selectSquad;

    /// <summary>Key of the hero that was touched last, or -1.</summary>
    [State]
    public int selectHero = -1;

    [State]
    public int selectSlotNum = -1;

    [State]
    public int curBattlePoint;

    /// <summary>Got the last hero.</summary>
    [State]
    public Tov_SlotUI? selectSlot;

    [State]
    public Tov_InventorySlotInfo? selectInvenItem;

    [State]
    public string[] squadOnSprite = ["UI_Menu21", "UI_Menu23", "UI_Menu25"];

    [State]
    public string[] squadOffSprite = ["UI_Menu20", "UI_Menu22", "UI_Menu24"];

    [State]
    public string[] spAttribute = ["UI_Element00_o", "UI_Element01_o", "UI_Element02_o", "UI_Element03_o"];

    /// <summary>Heroes of each element in the squad.</summary>
    [State]
    public int[] slotAttribute = new int[4];

    /// <summary>Squads that the server doesn't know as they are.</summary>
    private readonly SortedSet<int> changed = [];

    /// <summary>The squad is on its way into the battle: the server has it as it is.</summary>
    private static bool IsLeaving => Tov_MainUI.InstanceOrNone is { gameStart: true };

    /// <summary>A squad's button.</summary>
    public void OnSelectSquad(int squad)
    {
        if (squad == selectSquad || IsLeaving)
        {
            return;
        }

        ShowSquad(squad);
        slotInventory.selectSquad = squad;
        slotInventory.SetSlotInto();
        FillSlots();
    }

    /// <summary>A hero of the list was touched.</summary>
    public void SelectHero(Tov_InventorySlotInfo invenItem)
    {
        int key = invenItem.heroIcon.invenId;

        // A list that is filled anew chooses its first hero by itself: that is another cell, and no second touch.
        bool isSecondTouch = selectHero == key && selectInvenItem == invenItem;
        selectInvenItem = invenItem;
        int free = -1;
        foreach ((int i, Tov_SlotUI slot) in heroSlot.Index())
        {
            if (!slot.isEmpty && slot.invenId == key)
            {
                selectHero = key;
                HideHighlights();
                return;
            }

            if (slot.isEmpty && !invenItem.isEquip)
            {
                slot.select?.SetActive(true);
                free = free < 0 ? i : free;
            }
        }

        selectSlot?.SelectSlot(false);
        selectSlot = null;
        if (isSecondTouch)
        {
            SelectSlot(free);
        }
        else
        {
            selectHero = key;
        }
    }

    /// <summary>A place was touched.</summary>
    public void SelectSlot(int index)
    {
        if (index < 0 || index >= heroSlot.Length || IsLeaving)
        {
            return;
        }

        if (!heroSlot[index].isEmpty)
        {
            UnsetHeroSlot(index);
        }
        else if (selectHero >= 0 && selectInvenItem != null)
        {
            selectSlotNum = index;
            EquipSlot(selectInvenItem);
            HideHighlights();
        }
    }

    public void EquipSlot(Tov_InventorySlotInfo invenItem)
    {
        if (selectSlotNum < 0 || invenItem.isEquip || Player.heroInven.GetItem(invenItem.heroIcon.invenId) is not { } hero)
        {
            return;
        }

        if (invenItem.isDuplicate || hero.isPrisoner)
        {
            Tov_MessageManager.Instance.ShowToast(Tov_Language.STR(invenItem.isDuplicate ? "ToastMessage_14" : "ToastMessage_66"), 0);
            return;
        }

        selectSlot = heroSlot[selectSlotNum];
        selectSlot.SetSlot(hero, true);
        Player.SetScenarioHero(selectSquad, selectSlotNum, hero.invenKey);
        changed.Add(selectSquad);
        selectSlotNum = -1;
        slotInventory.SetDuplicated(hero.heroId, hero.invenKey);
        Count(hero, 1);
        ShowStrength();
    }

    public void UnsetHeroSlot(int index)
    {
        Tov_SlotUI slot = heroSlot[index];
        slot.UnsetSlot();
        Tov_InvenHeroData? hero = Player.heroInven.GetItem(slot.invenId);
        Player.UnSetScenarioHero(selectSquad, index);
        changed.Add(selectSquad);
        slot.invenId = -1;
        slot.select?.SetActive(Player.heroInven.GetItem(selectHero) is { isEquiped: false });
        if (hero != null)
        {
            slotInventory.UnsetDuplicated(hero.heroId, hero.invenKey);
            Count(hero, -1);
            ShowStrength();
        }
    }

    /// <summary>Saves what was changed, and the squad in view in any case.</summary>
    public void SaveSquads()
    {
        changed.Add(selectSquad);
        foreach (int squad in changed)
        {
            actionSave?.Invoke(squad);
        }

        changed.Clear();
    }

    private void ShowSquad(int squad)
    {
        selectSquad = squad;
        Player.scenarioSquad = squad;
        Player.scenarioHeroSlot.selectSquad = squad;
        foreach ((int i, Picture button) in squadButton.Index())
        {
            button.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", (i == squad ? squadOnSprite : squadOffSprite)[i]);
        }
    }

    private void FillSlots()
    {
        Array.Clear(slotAttribute);
        curBattlePoint = 0;
        foreach ((int i, Tov_SlotUI slot) in heroSlot.Index())
        {
            Tov_InvenHeroData? hero = Player.heroInven.GetItem(Player.scenarioHeroSlot.SlotInfo(selectSquad, i).invenKey);
            slot.SetSlot(hero, false);
            slot.SelectSlot(false);
            if (hero != null)
            {
                Count(hero, 1);
            }
            else
            {
                slot.invenId = -1;
            }
        }

        // Places for the hero who is chosen.
        Array.ForEach(heroSlot, slot => slot.select?.SetActive(slot.isEmpty && selectInvenItem is { isEquip: false, isDuplicate: false }));
        ShowStrength();
    }

    private void Count(Tov_InvenHeroData hero, int change)
    {
        slotAttribute[hero.element] += change;
        curBattlePoint += change * hero.battlePoint;
    }

    private void ShowStrength()
    {
        battlePoint.Value = curBattlePoint.ToString("N0", CultureInfo.InvariantCulture);
        int element = Array.FindIndex(slotAttribute, static count => count >= NeededForBonus);
        Player.slotElement = element;
        attributeOn.SetActive(element >= 0);
        if (element >= 0)
        {
            attribute.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", spAttribute[element]);
            tipText.Value = Tov_Language.STR_C("value_popup_hero_element_info", BonusColour, Tov_Language.STR($"element_{element}"));
        }
    }

    private void HideHighlights() => Array.ForEach(heroSlot, static slot => slot.select?.SetActive(false));
}
