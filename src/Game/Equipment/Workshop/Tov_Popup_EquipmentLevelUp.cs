using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Upgrades a piece by one level, for gold and for other pieces of its kind. <see cref="Tov_Popup.actionOk"/> runs after each try, since the
/// materials are gone whether it succeeds or not.
/// </summary>
public sealed partial class Tov_Popup_EquipmentLevelUp : EquipPopup
{
    /// <summary>The highest rank that can serve as a material. Picking a piece of this rank brings a warning.</summary>
    private const int TopMaterial = RankLook.S;

    public CellList equipItem;

    /// <summary>The least number of cells. Empty ones fill the list up.</summary>
    public int initCount;

    public Text itemName, defaultOption;

    /// <summary>The extra option that the next level opens.</summary>
    public Text plusOption;

    /// <summary>The points of the picked materials, and those that the next level takes.</summary>
    public Text pointCount, needCount;

    public Picture slotGauge;

    /// <summary>The hint that shows while no material is picked.</summary>
    public Node slotMessage;

    /// <summary>What the picked materials still lack or, when they are enough, the chance of success.</summary>
    public Text riskMessage;

    public CostTag cost;
    public Forge levelupAnim;
    public ButtonLook levelUpButton;

    /// <summary>The picked materials in their order.</summary>
    [State]
    public List<Tov_InvenEquipData> materialEquip = [];

    /// <summary>The points that materials must bring for the next level. Each material is worth some.</summary>
    public int needPoint => IsAtLastLevel ? 0 : Prices(equipData).levelPoint[equipData.level];

    /// <summary>The price of the next level in gold.</summary>
    public int needCost => IsAtLastLevel ? 0 : Prices(equipData).levelCost[equipData.level];

    /// <summary>The points of the picked materials.</summary>
    public int curPoint => materialEquip.Sum(Points);

    public bool onLevelUp => levelupAnim.IsBusy;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private bool IsAtLastLevel => equipData.level >= equipData.maxLevel;

    public override void SetPopup()
    {
        base.SetPopup();
        materialEquip.Clear();
        ShowNextLevel();
        cost.Show(Tov_Property.GoldCoin, needCost);
        SetInventory();
        UpdateLevelUpInfo();
    }

    /// <summary>Lists the spare pieces of the same kind, the lowest rank first.</summary>
    public void SetInventory()
    {
        Tov_InvenEquipData[] pieces = Player.equipInven.LowestRankFirst();
        equipItem.Show<Tov_EquipInvenItem, Tov_InvenEquipData?>(pieces.Where(IsMaterial).PadTo(initCount), FillCell, SelectItem);
    }

    /// <summary>Picks a material, or takes it back.</summary>
    public void SelectItem(Tov_InvenEquipData? piece)
    {
        if (piece == null || onLevelUp)
        {
            return;
        }

        if (materialEquip.Contains(piece))
        {
            RemoveSlot(piece.invenKey);
        }
        else if (curPoint >= needPoint)
        {
            Popups.Toast(Tov_Language.STR(MessageKey.EnoughForUpgrade));
        }
        else
        {
            AddSlot(piece);
        }
    }

    public void AddSlot(Tov_InvenEquipData piece)
    {
        materialEquip.Add(piece);
        if (piece.grade == TopMaterial)
        {
            Popups.Toast(Tov_Language.STR(MessageKey.PreciousMaterials));
        }

        TakeBackSurplus();
        UpdateLevelUpInfo();
    }

    /// <summary>Takes back materials that aren't needed any more since the last one was picked, the most valuable first, and tells the player so.</summary>
    private void TakeBackSurplus()
    {
        // The last one itself always stays: before it was picked, the others weren't enough.
        int picked = materialEquip.Count;
        foreach (Tov_InvenEquipData piece in materialEquip.OrderByDescending(Points).ToArray())
        {
            if (curPoint - Points(piece) >= needPoint)
            {
                materialEquip.Remove(piece);
            }
        }

        if (materialEquip.Count < picked)
        {
            Popups.Toast(Tov_Language.STR("value_menu_equip_material_kept"));
        }
    }

    public void RemoveSlot(int key)
    {
        materialEquip.RemoveAll(piece => piece.invenKey == key);
        UpdateLevelUpInfo();
    }

    public void OnClearAllMaterial()
    {
        if (materialEquip.Count == 0)
        {
            Popups.Refuse(Tov_Language.STR(MessageKey.ChooseMaterials));
        }
        else if (!onLevelUp)
        {
            materialEquip.Clear();
            UpdateLevelUpInfo();
        }
    }

    /// <summary>Shows what the picked materials are worth, and whether they are enough.</summary>
    public void UpdateLevelUpInfo()
    {
        equipItem.Refresh();
        pointCount.Value = Format.Number(curPoint);
        needCount.Value = "/" + Format.Number(needPoint);
        slotGauge.Fill = needPoint > 0 ? Math.Min(1, (float)curPoint / needPoint) : 0;
        slotMessage.SetActive(materialEquip.Count == 0);
        riskMessage.Node.SetActive(materialEquip.Count > 0);
        riskMessage.Value = curPoint < needPoint ? Tov_Language.STR("value_menu_equip_lack", Format.Number(needPoint - curPoint)) : ChanceOfSuccess();
        ButtonState(materialEquip.Count > 0 && curPoint >= needPoint && cost.CanAfford);

        string ChanceOfSuccess()
        {
            float chance = Tov_Data.Instance.GetUpgradeChance(equipData.grade, equipData.level);
            return Tov_Language.STR("value_menu_equip_chance", Format.Number((int)MathF.Round(chance * 100)));
        }
    }

    public void ButtonState(bool enable) => levelUpButton.Show(enable);

    private static TreasureUp.Param Prices(Tov_InvenEquipData piece) => Tov_Data.Instance.GetTreasureUp(piece.grade)!;

    private static int Points(Tov_InvenEquipData material) => Prices(material).point[material.level];

    /// <summary>Whether a piece can be used up for the upgrade.</summary>
    private bool IsMaterial(Tov_InvenEquipData piece)
    {
        bool isSpare = piece is { isEquiped: false, isLock: false } && piece != equipData;
        return isSpare && piece.type == equipData.type && piece.grade <= TopMaterial;
    }

    private void FillCell(Tov_EquipInvenItem cell, Tov_InvenEquipData? piece)
    {
        cell.Show(piece, piece != null && materialEquip.Contains(piece));
        if (piece != null)
        {
            cell.SetPoint(Points(piece));
        }
    }

    /// <summary>Writes what the piece is now, and what the next level makes of it.</summary>
    private void ShowNextLevel()
    {
        int level = equipData.level;
        int next = level + 1;

        string nameNow = level > 0 ? $"{EquipTexts.Name(equipData)} {EquipTexts.Level(level)}" : EquipTexts.Name(equipData);
        itemName.Value = NowAndThen(nameNow, EquipTexts.Level(next));
        defaultOption.Value = EquipTexts.BaseOptions(equipData.option, ValueNowAndThen);

        int? opened = IsAtLastLevel ? null : EquipTexts.OptionOpenedAt(next);
        plusOption.Node.Parent!.SetActive(opened != null);
        plusOption.Value = opened is { } index
            ? $"{EquipTexts.OptionName(equipData.option[index])} : {EquipTexts.ExtraValue(equipData, index, sign: "+")}"
            : "";

        // Gives a text such as "9 > +11". The option's name and a plus sign stand before it.
        string ValueNowAndThen(int index)
        {
            string nextValue = EquipTexts.BaseValue(equipData, index, next);
            return NowAndThen(EquipTexts.BaseValue(equipData, index, level), "+" + nextValue);
        }

        string NowAndThen(string now, string then) => IsAtLastLevel ? now : $"{now} > {EquipTexts.Highlight(then)}";
    }

    /// <summary>Offers to go to the shop for gold (1) or gems (2), and closes if the player agrees. Reserved: no control calls it.</summary>
    public void ShortagePopup(int type) => Popups.Shortage((Tov_Property)type, leaving: PressCancel);
}
