namespace Hollin.TovRPG.Server;

/// <summary>
/// The squads of residents. They are made up anew each time: the hero and the equipment in each place come from the resident's own random numbers, and their
/// strength from the resident's progress.
/// </summary>
internal sealed partial class SquadProfile
{
    /// <summary>
    /// How far apart the pieces of two heroes are in <see cref="ResidentChance.Equipment"/>. Any number above that of the kinds would do, but another one would
    /// give all residents other equipment.
    /// </summary>
    private const int PieceNumbers = 200;

    public static SquadProfile Of(Resident resident, Call call)
    {
        ProgressCurve.Param progress = resident.Progress(call);
        var heroes = new List<HeroCopy>();
        for (int place = 1; place <= SquadRules.Size; place++)
        {
            heroes.Add(Hero(resident, progress, place, heroes, call));
        }

        UserEquipData[] pieces =
        [
            .. from copy in heroes
               from kind in Enumerable.Range(1, EquipBook.Types)
               let piece = Piece(resident, progress, copy, kind, call)
               where piece != null
               select piece,
        ];
        int[] lanterns = [.. Enumerable.Repeat(progress.airship, HeroBook.Elements)];
        var calculator = new PowerCalculator(heroes, pieces, lanterns, call);
        Train(heroes, progress.power, calculator, call);
        return new SquadProfile(resident.key, resident.name, progress.level, resident.profile, [.. heroes], pieces, lanterns, calculator);
    }

    /// <summary>
    /// Raises or lowers the heroes' levels until their squad has about the power that the table gives to somebody as far in the game.
    /// </summary>
    public static void Train(List<HeroCopy> heroes, int power, PowerCalculator calculator, Call call)
    {
        const int Rounds = 4;
        const float CloseEnough = 0.98f;

        // The highest level without overpower, which counts from 0 here and is the same for all rarities.
        int topLevel = new HeroGrowth(Worth: 0, HeroGrowth.TopGrade, Overpower: 0, Exp: 0).MaxLevel - 1;
        for (int round = 0; round < Rounds; round++)
        {
            // The power grows roughly with the square of the level that players see, which is higher by 1. So each round brings it closer.
            float growth = MathF.Sqrt((float)power / heroes.Sum(calculator.Power));
            heroes.ForEach(hero => hero.level = Math.Clamp((int)MathF.Round((hero.level + 1) * growth) - 1, 0, topLevel));
        }

        heroes.ForEach(hero => hero.grade = call.Data.HeroLevelGrade(hero.level));

        // At that level only overpower steps make heroes stronger. They are added to one hero after the other.
        for (int step = 0; step < OverpowerRules.LastStep * heroes.Count && heroes.Sum(calculator.Power) < power * CloseEnough; step++)
        {
            HeroCopy hero = heroes[step % heroes.Count];
            hero.overpower += hero.level == topLevel ? 1 : 0;
        }
    }

    /// <summary>
    /// Makes up the hero in one place of a resident's squad. It stays the same hero as long as the resident's heroes have the same rarity, and grows with the
    /// resident.
    /// </summary>
    private static HeroCopy Hero(Resident resident, ProgressCurve.Param progress, int place, List<HeroCopy> others, Call call)
    {
        Random dice = resident.Dice(ResidentChance.SquadHero, place);
        int worth = Rarity(progress.worth, dice);
        CollectionBookData.Param[] choices = [.. call.Data.GetCollectionBookData(CollectionBookData.Heroes)
            .Where(row => row.worth == worth && !others.Exists(other => other.hero == row.id))];

        // Up to a tenth above or below the usual level.
        float level = progress.heroLevel * (0.9f + (0.2f * dice.NextSingle()));
        return new HeroCopy { key = place, hero = choices[dice.Next(choices.Length)].id, level = Math.Max(0, (int)level - 1), isNew = false };
    }

    /// <summary>Makes up what a resident's hero wears of one kind of equipment; null where there is nothing of the resident's rarity.</summary>
    private static UserEquipData? Piece(Resident resident, ProgressCurve.Param progress, HeroCopy copy, int kind, Call call)
    {
        // A copy's key is its place in the squad, from 1.
        Random dice = resident.Dice(ResidentChance.Equipment, ((copy.key - 1) * PieceNumbers) + kind);
        int grade = Rarity(progress.equipment, dice);

        // What only one hero can wear is left out.
        TreasureData.Param[] pieces = [.. RandomRewards.Pieces(grade, kind, call).Where(static row => row.hero == 0)];
        if (pieces.Length == 0)
        {
            return null;
        }

        UserEquipData piece = RandomRewards.Roll(pieces[dice.Next(pieces.Length)], call, dice);

        // The key is made of the hero's place and the kind, so each piece of the squad has another one.
        piece.idx = (copy.key * 10) + kind;
        piece.user_key = resident.key;
        piece.is_slot = copy.key;
        piece.is_new = 0;
        piece.element = HeroBook.ElementOf(copy, call);

        // Residents leave out the last level, whose upgrade fails most often.
        piece.reinforce = Math.Max(0, EquipBook.MaxLevel(piece) - 1);
        return piece;
    }

    /// <summary>Draws a rarity next to a mean: with 2.5 it is a 2 as often as a 3.</summary>
    private static int Rarity(float mean, Random dice) => (int)mean + (dice.NextSingle() < mean - (int)mean ? 1 : 0);
}
