using Hollin.TovRPG;

namespace Bench.Month;

/// <summary>Decides which heroes the player raises, which ones it sends into battle, and which ones it can spare.</summary>
internal static class Company
{
    /// <summary>The number of the best heroes from whom a squad is chosen.</summary>
    private const int Shortlist = 10;

    /// <summary>
    /// The experience that a hero is going to get in the next weeks. It makes the player forget the little that it has given to its first heroes.
    /// </summary>
    private const double ComingExperience = 10_000;

    /// <summary>What each step of a hero's rarity and each overpower step add to the player's liking.</summary>
    private const double WorthStep = 0.13, OverpowerStep = 0.11;

    /// <summary>Gold is put by for a promotion as soon as the hero needs fewer levels than these to reach it.</summary>
    private const int LevelsBeforePromotion = 4;

    /// <summary>All heroes of the player.</summary>
    public static Tov_InvenHeroData[] All => Tov_UserInfo.Instance.heroInven.GetItems();

    /// <summary>The five who get nearly all elixir and stones. A rarer hero takes the place of one who hasn't cost much yet.</summary>
    public static Tov_InvenHeroData[] Favourites => Best(All, Liking);

    /// <summary>The five who are strongest today.</summary>
    public static Tov_InvenHeroData[] Squad => Strongest(All);

    /// <summary>Those who are in no squad and aren't being raised.</summary>
    public static Tov_InvenHeroData[] Reserves => [.. All.Where(static hero => !hero.IsEquiped()).Except(Favourites).Except(Squad)];

    /// <summary>Reserves who are needed neither for an expedition nor to overpower a favourite. The least rare ones come first.</summary>
    public static Tov_InvenHeroData[] Spares
    {
        get
        {
            int[] overpowered = [.. Favourites.Select(static hero => hero.heroId)];
            int[] explorers = [.. Tov_UserInfo.Instance.exploreManager.exploreInfos.SelectMany(static expedition => expedition.slot)];
            return
            [
                .. Reserves.Where(hero => HeroParting.MayLeave(hero) && !overpowered.Contains(hero.heroId) && !explorers.Contains(hero.invenKey))
                    .OrderBy(static hero => hero.worth),
            ];
        }
    }

    /// <summary>Gold that is put by for the favourites' levels and for the promotions that are near.</summary>
    public static int Savings => Favourites.Sum(static hero =>
    {
        int levelsToGo = hero.Growth.MaxLevel - (hero.level + 1);
        bool isPromotionNear = hero.grade < HeroGrowth.TopGrade && levelsToGo < LevelsBeforePromotion;
        return hero.Growth.LevelCost + (isPromotionNear ? Promotion(hero).Gold : 0);
    });

    /// <summary>Gold that may be spent on other things.</summary>
    public static int SpareGold => Tov_UserInfo.Instance.gold - Savings;

    /// <summary>Gold that may be spent on a certain deed. If a mission asks for it, the savings may be spent too.</summary>
    public static int GoldFor(MissionEvent deed) => Wishes.Include(deed) ? Tov_UserInfo.Instance.gold : SpareGold;

    /// <summary>What the hero's next promotion costs.</summary>
    public static (int Stones, int Gold) Promotion(Tov_InvenHeroData hero)
    {
        GradeUpMaterial.Param prices = Tov_Data.Instance.GetGradeUpParam(hero.worth)!;
        return (prices.mcount.ElementAtOrDefault(hero.grade), prices.cost.ElementAtOrDefault(hero.grade));
    }

    /// <summary>The stones that the favourites' next promotions need beyond those at hand. Negative if there are more than enough.</summary>
    public static int MissingStones(Tov_Property stone) =>
        Favourites.Where(hero => hero.Stone == stone).Sum(static hero => Promotion(hero).Stones) - Tov_UserInfo.Instance.Amount(stone);

    /// <summary>The strongest squad among these heroes. Those who are on an expedition can't fight.</summary>
    public static Tov_InvenHeroData[] Strongest(IEnumerable<Tov_InvenHeroData> heroes) =>
        Best(heroes.Where(static hero => !hero.isExplore), static hero => hero.battlePoint);

    /// <summary>Whether a squad consists of these heroes, in any order.</summary>
    public static bool Matches(this PlayerSquad squad, Tov_InvenHeroData[] heroes) =>
        squad.Heroes.OfType<Tov_InvenHeroData>().ToHashSet().SetEquals(heroes);

    /// <summary>How much the player likes a hero: for the rarity, the overpower steps and the experience.</summary>
    private static double Liking(Tov_InvenHeroData hero)
    {
        double forRarity = 1 + (WorthStep * hero.worth);
        double forOverpower = 1 + (OverpowerStep * hero.overpower);
        return forRarity * forOverpower * Math.Sqrt(hero.exp + ComingExperience);
    }

    /// <summary>The best five different heroes, counting the bonus for three of one element.</summary>
    private static Tov_InvenHeroData[] Best(IEnumerable<Tov_InvenHeroData> heroes, Func<Tov_InvenHeroData, double> value)
    {
        Tov_InvenHeroData[] best =
        [
            .. heroes.OrderByDescending(value).ThenBy(static hero => hero.invenKey).DistinctBy(static hero => hero.heroId).Take(Shortlist),
        ];

        // Tries the five best, and for each element a squad around up to three of its heroes.
        int?[] elements = [null, 0, 1, 2, 3];
        return elements
            .Select(element => best.Where(hero => hero.element == element).Take(SquadRules.NeededForBonus).Union(best).Take(SquadRules.Size).ToArray())
            .MaxBy(ValueOf)!;

        double ValueOf(Tov_InvenHeroData[] squad)
        {
            bool hasBonus = SquadRules.SharedElement(squad) >= 0;
            return squad.Sum(value) * (hasBonus ? 1 + HeroPower.SharedElementBonus : 1);
        }
    }
}
