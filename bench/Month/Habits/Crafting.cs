using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>Makes equipment of the best grade that scraps and spare gold allow.</summary>
internal sealed class Crafting(Visit visit) : Habit(visit)
{
    /// <summary>The most pieces that the player makes at a time, since more would bore a person.</summary>
    private const int MostPieces = 4;

    /// <summary>The number of grades of which equipment can be made. The highest one isn't among them.</summary>
    private const int CraftedGrades = 5;

    public override void Follow()
    {
        for (int made = 0; made < MostPieces; made++)
        {
            TreasureUp.Param? recipe = Data.GetTreasureUps().Take(CraftedGrades).LastOrDefault(CanMake);
            if (recipe == null)
            {
                return;
            }

            Ways.Select(Ways.FromLobby<Tov_EquipmentUI>("equipment").tabs, Tov_EquipmentUI.Crafting);
            Hands.Tap($"material{recipe.grade}");
            Hands.Tap("craft");

            Hands.Repeat("the new piece", () => Hands.TopPopup is Tov_Popup_EquipMakeSuccess, AgreeToPrice);
            Hands.Confirm<Tov_Popup_EquipMakeSuccess>();
        }
    }

    /// <summary>Says yes to the question that comes first if the piece takes more than half of the gold.</summary>
    private void AgreeToPrice()
    {
        if (Hands.TopPopup is Tov_Popup_Message question)
        {
            Hands.TouchFirst(question.btnOk?.Node);
        }
    }

    private static bool CanMake(TreasureUp.Param recipe) =>
        Player.Amount(Tov_Property.Equip_Material_0 + recipe.grade) >= recipe.material
        && Company.GoldFor(MissionEvent.EquipmentMade) >= recipe.makeCost && Player.equipInven.Count < Player.equipInven.MaxCount;
}
