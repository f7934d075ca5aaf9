using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>
/// Merges copies of the favourites into them, with stones that no promotion needs soon. If the guide asks for it, any pair and any stones will do.
/// </summary>
internal sealed class Overpowering(Visit visit) : Habit(visit)
{
    /// <summary>The number of missing levels from which on stones are put by for a promotion.</summary>
    private const int LevelsBeforePromotion = 10;

    public override void Follow()
    {
        while (NextPair() is var (hero, copy))
        {
            Tov_HeroMenuInfoUI page = Ways.ToHero(hero);
            Ways.Select(page.tabs, (int)Tov_HeroMenuInfoUI.TapInfo.Overpower);
            Hands.TapCell<Tov_HeroInvenItem>(page.overpowerPanel.inventory, cell => cell.heroData?.invenKey == copy.invenKey);
            Hands.Tap("overpower");
            Hands.Await("the overpower step", () => Player.heroInven.GetItem(copy.invenKey) == null && !page.IsGrowing);
        }
    }

    private static (Tov_InvenHeroData Hero, Tov_InvenHeroData Copy)? NextPair()
    {
        Tov_InvenHeroData[] favourites = Company.Favourites, reserves = Company.Reserves;
        bool isAskedFor = Wishes.Include(MissionEvent.HeroOverpowered);
        return (from hero in favourites.Concat(reserves)
                where isAskedFor || favourites.Any(favourite => favourite.heroId == hero.heroId && favourite.overpower >= hero.overpower)
                where Player.Amount(hero.Stone) - (isAskedFor ? 0 : PutBy(hero.Stone)) >= Data.GetOverPowerParam(hero.heroId, hero.overpower)?.cost
                from copy in reserves
                where Tov_HeroOverpowerUI.IsMaterial(copy, hero) && copy.level <= hero.level
                select ((Tov_InvenHeroData, Tov_InvenHeroData)?)(hero, copy)).FirstOrDefault();

        int PutBy(Tov_Property stone) => favourites
            .Where(hero => hero.Stone == stone && hero.Growth.MaxLevel - hero.level <= LevelsBeforePromotion)
            .Sum(static hero => Company.Promotion(hero).Stones);
    }
}
