using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>
/// Uses the equipment that nobody wears: five pieces of a grade are combined into a better one, and others serve to upgrade pieces that are worn.
/// </summary>
internal sealed class Forging(Visit visit) : Habit(visit)
{
    /// <summary>The most upgrades at a time, since more would bore a person.</summary>
    private const int MostUpgrades = 4;

    /// <summary>The number of pieces of one grade that are combined into a better one.</summary>
    private const int PiecesToCombine = 5;

    /// <summary>The highest grade of the pieces that the player gives away. Those of the next grade are the best in the game.</summary>
    private const int BestSpareGrade = 4;

    /// <summary>
    /// The player upgrades the piece of the lowest level first, but lets better ones get ahead by this many levels for each grade: a piece at level 5 has the
    /// same turn as one of the grade below at level 3.
    /// </summary>
    private const int LevelsAheadForGrade = 2;

    private static IEnumerable<Tov_InvenEquipData> Spares => Player.equipInven.GetItems()
        .Where(static piece => piece is { isEquiped: false, isLock: false, grade: <= BestSpareGrade })
        .OrderBy(static piece => piece.grade);

    public override void Follow()
    {
        if (Wishes.Include(MissionEvent.EquipmentCombined))
        {
            Combine();
        }

        for (int done = 0; done < MostUpgrades; done++)
        {
            // While the guide asks for a combination, the player saves the spare pieces up for it. Each upgrade may bring the guide to that mission.
            bool savesForCombination = Wishes.Guide?.counted == MissionEvent.EquipmentCombined;
            if (savesForCombination || NextUpgrade() is not var (piece, materials))
            {
                break;
            }

            Upgrade(piece, materials);
        }

        Combine();
    }

    /// <summary>The first piece that the player can afford to upgrade, with the spare pieces that this uses up.</summary>
    private static (Tov_InvenEquipData Piece, Tov_InvenEquipData[] Materials)? NextUpgrade()
    {
        // For a mission a spare piece will do, if no worn one can be upgraded.
        bool takesSpares = Wishes.Include(MissionEvent.EquipmentImproved);
        IEnumerable<Tov_InvenEquipData> pieces = Player.equipInven.GetItems()
            .Where(piece => piece.level < piece.maxLevel && (piece.isEquiped || takesSpares))
            .OrderBy(static piece => !piece.isEquiped)
            .ThenBy(static piece => piece.level - (LevelsAheadForGrade * piece.grade));
        foreach (Tov_InvenEquipData piece in pieces)
        {
            int gold = Data.GetTreasureUp(piece.grade)!.levelCost[piece.level];
            if (MaterialsFor(piece) is { } materials && Company.GoldFor(MissionEvent.EquipmentImproved) >= gold)
            {
                return (piece, materials);
            }
        }

        return null;
    }

    /// <summary>The spare pieces that bring the points for an upgrade, or null if there aren't enough.</summary>
    private static Tov_InvenEquipData[]? MaterialsFor(Tov_InvenEquipData piece)
    {
        List<Tov_InvenEquipData> materials = [];
        int missing = Data.GetTreasureUp(piece.grade)!.levelPoint[piece.level];
        foreach (Tov_InvenEquipData spare in Spares.Where(spare => spare != piece && spare.type == piece.type && spare.grade <= piece.grade))
        {
            if (missing <= 0)
            {
                break;
            }

            materials.Add(spare);
            missing -= Data.GetTreasureUp(spare.grade)!.point[spare.level];
        }

        return missing <= 0 ? [.. materials] : null;
    }

    private void Upgrade(Tov_InvenEquipData piece, Tov_InvenEquipData[] materials)
    {
        Pick(Open<Tov_EquipInfoTab>().invenUI.items, piece);
        Tov_Popup_EquipmentLevelUp forge = Ways.Open<Tov_Popup_EquipmentLevelUp>("upgrade");
        Pick(forge.equipItem, materials);

        // The forge has taken back what the last pick has made needless. No material is of a higher grade than the piece, so it asks only about upgraded ones.
        bool asks = forge.materialEquip.Exists(static material => material.level > 0);
        Hands.Tap("forgeIt");
        if (asks)
        {
            Hands.Confirm<Tov_Popup_Loss>();
        }

        Hands.Await("the forge", () => Hands.TopPopup != forge);
        Hands.Repeat("the forge to close", () => Hands.TopPopup == null, Hands.PressBack);
    }

    private void Combine()
    {
        while (Spares.GroupBy(static piece => piece.grade).FirstOrDefault(static grade => grade.Count() >= PiecesToCombine) is { } equal)
        {
            Pick(Open<Tov_EquipCompositionTab>().inventory, [.. equal.Take(PiecesToCombine)]);
            Hands.Tap("combine");
            Hands.Confirm<Tov_Popup_EquipComposition>();
            Hands.Confirm<Tov_Popup_EquipCompResult>();
        }
    }

    private TTab Open<TTab>()
    {
        Tov_EquipmentUI menu = Ways.FromLobby<Tov_EquipmentUI>("equipment");
        Ways.Select(menu.tabs, Array.FindIndex(menu.tabPanel, static tab => tab is TTab));
        return menu.tabPanel.OfType<TTab>().Single();
    }

    private void Pick(CellList list, params Tov_InvenEquipData[] pieces) =>
        Array.ForEach(pieces, piece => Hands.TapCell<Tov_EquipInvenItem>(list, cell => cell.equipData == piece));
}
