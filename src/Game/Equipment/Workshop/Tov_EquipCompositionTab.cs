using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The page on which five spare pieces of one rank become a new piece of that rank or the next. Each time the rank's gauge rises, and once it is full the
/// next rank is sure. Only rank S has no gauge.
/// </summary>
public sealed class Tov_EquipCompositionTab : CombineTab<Tov_InvenEquipData, Tov_EquipInvenItem>
{
    [State]
    public Tov_Popup_EquipComposition? equipCompositionPopup;

    protected override string TooFew => Tov_Language.STR(MessageKey.ChooseMaterials);

    protected override List<CombineChance.Param> Outcomes => Tov_Data.Instance.GetCombineChances(CombineChance.Equipment);

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>Combines the five picks, after the player has agreed.</summary>
    public void DoComposition() => RequestComposition([.. compSelect.Select(static piece => piece.invenKey)]);

    /// <summary>Clears the page once the player has seen the new piece, and shows how the gauge of the combined rank stands now.</summary>
    public void ResultClose()
    {
        SetInven();
        SetMileage(selectWorth);
    }

    protected override IEnumerable<Tov_InvenEquipData> SpareEntries() =>
        Player.equipInven.BestFirst().Where(static piece => piece is { isLock: false, isEquiped: false });

    protected override int RankOf(Tov_InvenEquipData entry) => entry.grade;

    protected override void Fill(Tov_EquipInvenItem cell, Tov_InvenEquipData? entry, bool picked) => cell.Show(entry, picked);

    protected override (int Now, int Full) Gauge(int rank) =>
        (Player.equipComposeMileage[rank], Tov_Data.Instance.GetTreasureCompostionData()[rank].maxmileage);

    protected override void Confirm() => equipCompositionPopup = Popups.Open<Tov_Popup_EquipComposition>(popup =>
    {
        popup.selectEquip = [.. compSelect];
        popup.isRiseSure = IsRiseSure;
        popup.actionOk = DoComposition;
    });

    private static void TakeAnswer(int[] spent, Tov_NetEquipComposition.ResultInfo answer)
    {
        Player.equipComposeMileage =
            [answer.equip_compose_d_mileage, answer.equip_compose_c_mileage, answer.equip_compose_b_mileage, answer.equip_compose_a_mileage];
        Array.ForEach(spent, Player.equipInven.RemoveItem);
        var made = Tov_InvenEquipData.From(answer.equip_info!);
        Player.equipInven.SetItem(made);

        Player.missionManager.Count(MissionEvent.EquipmentCombined);
        if (made.grade > TopMaterialRank)
        {
            Player.missionManager.Count(MissionEvent.TopEquipmentGot);
        }
    }

    private void RequestComposition(int[] keys) => this.Ask(
        new Tov_NetEquipComposition { data = new() { rare = selectWorth, idx_list = keys } },
        apply: answer => TakeAnswer(keys, answer),
        show: ResultComposition);

    private void ResultComposition(Tov_NetEquipComposition.ResultInfo answer)
    {
        equipCompositionPopup?.Close();
        (menuUI as Tov_EquipmentUI)?.RefreshCounts();
        Tov_InvenEquipData made = Player.equipInven.GetItem(answer.equip_info!.idx)!;
        Popups.Open<Tov_Popup_EquipCompResult>(popup =>
        {
            popup.equipData = made;
            popup.closed = ResultClose;
        });
    }
}
