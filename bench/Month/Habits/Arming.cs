using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>Takes the equipment from heroes who aren't among the favourites any more, and gives the favourites the best free pieces.</summary>
internal sealed class Arming(Visit visit) : Habit(visit)
{
    private const int Slots = 4;

    public override void Follow()
    {
        Tov_InvenHeroData[] favourites = Company.Favourites;
        foreach (Tov_InvenHeroData other in Company.All.Except(favourites).Where(static hero => hero.equipInvenKey.Any(static key => key > 0)))
        {
            Ways.ToHero(other);
            Hands.Tap("unequipAll");
            Hands.Settle();
        }

        foreach (Tov_InvenHeroData hero in favourites.Where(static hero => Enumerable.Range(0, Slots).Any(slot => BetterPiece(hero, slot) != null)))
        {
            Ways.ToHero(hero);

            // From here on this record of the hero is out of date, but it is asked about each slot only before that changes.
            foreach ((int slot, string button) in new[] { "weapon", "armour", "helmet", "ring" }.Index())
            {
                if (BetterPiece(hero, slot) is { } piece)
                {
                    Hands.TapCell<Tov_EquipInvenItem>(Ways.Open<Tov_Popup_EquipmentEquip>(button).items, cell => cell.equipData == piece);
                    Hands.Tap("putOn");
                    Hands.Settle();
                }
            }
        }
    }

    /// <summary>The best free piece for a hero's slot, if it is better than what the hero wears there.</summary>
    private static Tov_InvenEquipData? BetterPiece(Tov_InvenHeroData hero, int slot)
    {
        Tov_InvenEquipData? best = Player.equipInven.GetItems().Where(piece => !piece.isEquiped && MayWear(piece)).MaxBy(Value);
        return Value(best) > Value(Player.equipInven.GetItem(hero.equipInvenKey[slot])) ? best : null;

        // Some pieces fit only one hero.
        bool MayWear(Tov_InvenEquipData piece) => piece.type == slot && (piece.privateHero <= 0 || piece.privateHero == hero.heroId);

        // A grade is worth eight levels. The hero's own element decides between pieces that are nearly equal. An empty slot is worth less than any piece.
        double Value(Tov_InvenEquipData? piece)
        {
            const double LevelsForGrade = 8, OwnElement = 0.3;
            if (piece == null)
            {
                return 0;
            }

            double forElement = piece.element == hero.element ? OwnElement : 0;
            return piece.grade + 1 + (piece.level / LevelsForGrade) + forElement;
        }
    }
}
