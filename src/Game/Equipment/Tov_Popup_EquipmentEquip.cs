using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Lists the pieces that fit one slot of a hero, and puts the chosen one on. The opener redraws the hero in <see cref="Tov_Popup.closed"/>.
/// </summary>
public sealed class Tov_Popup_EquipmentEquip : Tov_Popup
{
    public CellList items;

    /// <summary>The least number of cells. Empty ones fill the list up.</summary>
    public int initCount;

    /// <summary>A picture for each kind of equipment. Only that of the slot's kind shows.</summary>
    public Picture[] sortImage = [];

    /// <summary>The selected piece.</summary>
    public EquipDetails statObject;

    /// <summary>What the selected piece gives to this hero in all or, if the hero wears another one, what the change does to the hero's power.</summary>
    public Text gift;

    /// <summary>Shows while no piece is selected, with one of two texts: the player is to choose one, or there is none to choose.</summary>
    public Node emptyMessage, chooseMessage, nothingMessage;

    public ButtonLook equipButton;

    /// <summary>The hero's key in the player's inventory, not the number of its row in the tables.</summary>
    [State]
    public int heroId;

    /// <summary>The key of the piece in the slot, or 0.</summary>
    [State]
    public int invenId;

    /// <summary>The slot, counted from 0. Its number is also the kind of piece that it takes.</summary>
    [State]
    public int slot;

    /// <summary>The selected piece.</summary>
    [State]
    public Tov_InvenEquipData? equipData;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public override void SetPopup()
    {
        statObject.Node.SetActive(false);
        gift.Value = "";
        emptyMessage.SetActive(true);
        SetInven();
    }

    /// <summary>Shows the kind of the slot, and lists what fits.</summary>
    public void SetInven()
    {
        foreach ((int kind, Picture picture) in sortImage.Index())
        {
            picture.Node.SetActive(kind == slot);
        }

        ResetInven();
    }

    /// <summary>Lists the pieces that fit, and selects the one that the hero wears.</summary>
    public void ResetInven()
    {
        Tov_InvenEquipData[] fitting = FittingPieces();
        items.Show<Tov_EquipInvenItem, Tov_InvenEquipData?>(
            fitting.PadTo(initCount),
            (cell, piece) => cell.Show(piece, isSelected: piece == equipData),
            SelectItem);
        items.ScrollTo(0);
        bool hasChoice = fitting.Length > 0;
        chooseMessage.SetActive(hasChoice);
        nothingMessage.SetActive(!hasChoice);
        equipButton.Node.SetActive(hasChoice);
        btnCancel!.Keys = hasChoice ? ButtonKeys.None : ButtonKeys.Enter;
        SelectItem(Array.Find(fitting, static piece => piece.isEquiped));
    }

    /// <summary>
    /// The pieces that fit: first the one that the hero wears, then those of the highest rank, and among them those that give this hero most.
    /// </summary>
    private Tov_InvenEquipData[] FittingPieces()
    {
        Tov_InvenHeroData? hero = Player.heroInven.GetItem(heroId);
        HeroSheet? sheet = hero == null ? null : new HeroSheet(hero);
        return
        [
            .. Player.equipInven.BestFirst().Where(Fits)
                .OrderByDescending(static piece => piece.isEquiped)
                .ThenByDescending(static piece => piece.grade)
                .ThenByDescending(Worth),
        ];

        bool Fits(Tov_InvenEquipData piece)
        {
            bool suits = piece.privateHero <= 0 || piece.privateHero == hero?.heroId;
            bool isFree = !piece.isEquiped || piece.equipHero == heroId;
            return piece.type == slot && suits && isFree;
        }

        // Points of attack and of health can't be added, but their parts of what the hero has can.
        float Worth(Tov_InvenEquipData piece)
        {
            if (sheet == null)
            {
                return 0;
            }

            (int attack, int health) = HeroSheet.Gain(piece, hero!);
            return ((float)attack / sheet.Attack) + ((float)health / sheet.Health);
        }
    }

    /// <summary>Shows a piece beside the list. An empty cell changes nothing.</summary>
    public void SelectItem(Tov_InvenEquipData? piece)
    {
        if (piece == null)
        {
            return;
        }

        equipData = piece;
        items.Refresh();
        emptyMessage.SetActive(false);
        statObject.Node.SetActive(true);
        Tov_InvenHeroData? hero = Player.heroInven.GetItem(heroId);
        statObject.Show(piece, hero);
        bool isChange = invenId > 0 && piece.invenKey != invenId;
        gift.Value = hero == null ? "" : isChange ? Change(hero, piece) : EquipTexts.GiftLine(piece, hero);
        equipButton.Show(piece.invenKey != invenId);
    }

    /// <summary>
    /// Compares the hero's power now with that after the change. Power leaves out most bonuses of equipment, so the line reminds of them if any is open.
    /// </summary>
    private string Change(Tov_InvenHeroData hero, Tov_InvenEquipData piece)
    {
        var points = new BattlePoints(HeroOwner.Player());
        int now = points.Of(hero);
        hero.equipInvenKey[slot] = piece.invenKey;
        int then = points.Of(hero);
        hero.equipInvenKey[slot] = invenId;
        bool hasBonus = piece.IsOpen(0) || Player.equipInven.GetItem(invenId)?.IsOpen(0) == true;
        string key = hasBonus ? "value_menu_equip_change_bonus" : "value_menu_equip_change";
        string change = Tov_Language.STR(key, Format.Number(now), Format.Number(then));
        return then < now ? $"<color={Ink.Loss}>{change}</color>" : change;
    }

    /// <summary>Puts the selected piece on, or says why that makes no sense.</summary>
    public void OnEquip()
    {
        if (equipData == null)
        {
            Popups.Toast(Tov_Language.STR(MessageKey.ChooseEquipment));
        }
        else if (equipData.invenKey == invenId)
        {
            Popups.Toast(Tov_Language.STR(MessageKey.AlreadyEquipped));
        }
        else
        {
            RequestEquip(equipData);
        }
    }

    /// <summary>
    /// Puts the piece on. The lobby sends the request, because the hero must be redrawn even if the back key closes this popup meanwhile. The server
    /// counts the slots from 1.
    /// </summary>
    private void RequestEquip(Tov_InvenEquipData piece) => Tov_MainUI.Instance.Ask(
        new Tov_NetEquipmentEquip { data = new() { idx = piece.invenKey, slot = slot + 1, user_general_idx = heroId } },
        apply: answer => PutOn(piece, answer),
        show: ResultEquip);

    /// <summary>Notes who wears the piece now, and that the one before is free.</summary>
    private static void PutOn(Tov_InvenEquipData piece, Tov_NetEquipmentEquip.ResultInfo answer)
    {
        if (Player.heroInven.GetItem(answer.user_general_idx) is not { } hero)
        {
            return;
        }

        int wornSlot = answer.slot - 1;
        if (Player.equipInven.GetItem(hero.equipInvenKey[wornSlot]) is { } before)
        {
            before.isEquiped = false;
            before.equipHero = 0;
        }

        piece.isEquiped = true;
        piece.equipHero = hero.invenKey;
        hero.equipInvenKey[wornSlot] = answer.idx;
        Player.RefreshBattlePoints();
    }

    private void ResultEquip(Tov_NetEquipmentEquip.ResultInfo answer)
    {
        invenId = answer.idx;
        Tov_SoundManager.Play(SoundId.Slot);
        Popups.Toast(Tov_Language.STR(MessageKey.Equipped));
        if (IsDestroyed)
        {
            // The back key has closed the popup before the answer. The opener has redrawn the hero without the new piece, and must do so again.
            closed?.Invoke();
        }
        else
        {
            PressCancel();
        }
    }
}
