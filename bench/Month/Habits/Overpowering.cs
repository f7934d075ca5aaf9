using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>
/// Merges copies of the favourites into them, with stones that no promotion needs soon. If the guide asks for it, any pair and any stones will do.
/// </summary>
internal sealed class Overpowering(Visit visit) : Habit(visit)
{
    /// <summary>Stones are put by for a promotion as soon as the hero needs fewer levels than these to reach it.</summary>
    private const int LevelsBeforePromotion = 10;

    public override void Follow()
    {
        while (NextPair() is { } pair)
        {
            (Tov_InvenHeroData hero, Tov_InvenHeroData copy) = pair;
            Tov_HeroMenuInfoUI page = Ways.ToHero(hero);
            Ways.Select(page.tabs, (int)Tov_HeroMenuInfoUI.TapInfo.Overpower);
            Hands.TapCell<Tov_HeroInvenItem>(page.overpowerPanel.inventory, cell => cell.heroData?.invenKey == copy.invenKey);
            Hands.Tap("overpower");
            Hands.Await("the overpower step", () => Player.heroInven.GetItem(copy.invenKey) == null && !page.IsGrowing);
        }
    }

    /// <summary>The next hero to make stronger, with the copy that this uses up, or null if there is none.</summary>
    private static (Tov_InvenHeroData Hero, Tov_InvenHeroData Copy)? NextPair()
    {
        Tov_InvenHeroData[] favourites = Company.Favourites, reserves = Company.Reserves;
        bool isAskedFor = Wishes.Include(MissionEvent.HeroOverpowered);

        // Of several copies the strongest takes the step.
        IEnumerable<Tov_InvenHeroData> heroes = favourites.Concat(reserves.OrderByDescending(static hero => hero.level));
        foreach (Tov_InvenHeroData hero in heroes.Where(hero => (isAskedFor || HelpsFavourite(hero)) && HasStonesFor(hero)))
        {
            if (Array.Find(reserves, reserve => OverpowerRules.IsMaterial(reserve, hero) && reserve.level <= hero.level) is { } copy)
            {
                return (hero, copy);
            }
        }

        return null;

        // The hero is a favourite, or a copy that must reach the favourite's step before the two can be merged.
        bool HelpsFavourite(Tov_InvenHeroData hero) =>
            favourites.Any(favourite => favourite.heroId == hero.heroId && favourite.overpower >= hero.overpower);

        bool HasStonesFor(Tov_InvenHeroData hero)
        {
            int spare = Player.Amount(hero.Stone) - (isAskedFor ? 0 : PutBy(hero.Stone));
            return spare >= Data.GetOverPowerParam(hero.heroId, hero.overpower)?.cost;
        }

        int PutBy(Tov_Property stone) => favourites
            .Where(hero => hero.Stone == stone && hero.Growth.MaxLevel - (hero.level + 1) < LevelsBeforePromotion)
            .Sum(static hero => Company.Promotion(hero).Stones);
    }
}
