using Stagecraft;

namespace Hollin.TovRPG;

// From the press of the button to the result.
public sealed partial class Tov_Popup_EquipmentLevelUp
{
    /// <summary>The highest number of pieces that the question before an upgrade shows.</summary>
    private const int MostShown = 4;

    /// <summary>Upgrades the piece, or says what is missing. It asks first if that uses up something valuable.</summary>
    public void LevelUpProcess()
    {
        if (onLevelUp)
        {
            return;
        }

        if (WhyNot() is { } refusal)
        {
            Popups.Refuse(Tov_Language.STR(refusal));
            return;
        }

        Tov_InvenEquipData[] valuable = [.. materialEquip.Where(IsValuable)];
        if (valuable.Length > 0)
        {
            // The best come first, since only a few can be shown.
            IEnumerable<Tov_InvenEquipData> best = valuable.OrderByDescending(static piece => (piece.grade, piece.level)).Take(MostShown);
            var loss = new Loss(Tov_Language.STR("value_menu_equip_material_warn"), [.. best.Select(AsLoss)]);
            Popups.Lose(title: "Text_equip_upgrade", verb: "Text_equip_upgrade", keep: "Text_keep_things", loss, ok: Upgrade);
        }
        else
        {
            Upgrade();
        }

        bool IsValuable(Tov_InvenEquipData piece) => piece.level > 0 || piece.grade > equipData.grade;

        // The forge hammers first, and then sends the request.
        void Upgrade() => levelupAnim.Work(RequestLevelUP);
    }

    /// <summary>Runs when the player has read of a success. It closes the popup if the piece has reached its last level.</summary>
    public void PopupClose()
    {
        if (IsAtLastLevel)
        {
            PressCancel();
        }
    }

    /// <summary>The key of the text that tells what is missing for an upgrade, or null if nothing is.</summary>
    private string? WhyNot()
    {
        if (materialEquip.Count == 0)
        {
            return MessageKey.ChooseMaterials;
        }

        if (!cost.CanAfford)
        {
            return "NET_NOT_ENOUGH_GOLD";
        }

        return curPoint < needPoint ? MessageKey.NotEnoughForUpgrade : null;
    }

    private static LostThing AsLoss(Tov_InvenEquipData piece) =>
        new(Tov_EquipIcon.Picture(piece.equipId), piece.level > 0 ? EquipTexts.Level(piece.level) : "");

    private static void TakeAnswer(Tov_InvenEquipData piece, int[] materials, Tov_NetEquipLevelUp.ResultInfo answer)
    {
        Player.SetAmount(Tov_Property.GoldCoin, answer.now_money);
        Array.ForEach(materials, Player.equipInven.RemoveItem);
        if (answer.equip_info is { } row)
        {
            piece.level = row.reinforce;
            piece.element = row.element;
        }

        if (answer.is_success > 0)
        {
            Player.RefreshBattlePoints();
            Player.missionManager.Count(MissionEvent.EquipmentImproved);
        }
    }

    private Wait RequestLevelUP()
    {
        int[] materials = [.. materialEquip.Select(static piece => piece.invenKey)];

        // The lobby asks, because the back key may close this popup meanwhile, and the result must still be shown.
        Wait answered = Tov_MainUI.Instance.Ask(
            new Tov_NetEquipLevelUp { data = new() { equip_idx = equipData.invenKey, idx_list = materials } },
            apply: answer => TakeAnswer(equipData, materials, answer),
            show: ResulteLevelUp);

        // This event counts every try, and EquipmentImproved only the successes. The missions ask the server for the new count, which includes this try
        // because its request goes first.
        Player.missionManager.Count(MissionEvent.EquipmentRaised);
        return answered;
    }

    private void ResulteLevelUp(Tov_NetEquipLevelUp.ResultInfo answer)
    {
        if (!IsDestroyed)
        {
            SetPopup();
        }

        actionOk?.Invoke();
        if (answer.is_success > 0)
        {
            LevelUpSuccess();
        }
        else
        {
            LevelUpFailed();
        }
    }

    private void LevelUpSuccess() => Popups.Open<Tov_Popup_EquipLevelUpSuccess>(popup =>
    {
        popup.equipData = equipData;
        popup.closed = PopupClose;
    });

    private void LevelUpFailed()
    {
        Tov_SoundManager.Play(SoundId.Anvil);
        Popups.Open<Tov_Popup_EquipLevelUpFailed>(popup => popup.equipData = equipData);
    }
}
