using ContentBuilder.Tables.Design;
using Hollin.TovRPG;

namespace ContentBuilder.Tables.Making;

/// <summary>Makes the tables of what heroes cost to raise, and of what they leave when they retire. The game has its own names for these tables.</summary>
internal static class GrowthTables
{
    public static void Make(GameDesign design, GameTables tables)
    {
        tables.Add<PromotionInfo, PromotionInfo.Param>(design.MakeRows(design.Rarities, rarity => LevelCosts(design, rarity)));
        tables.Add<GradeUpMaterial, GradeUpMaterial.Param>(design.MakeRows(design.Rarities, rarity => PromotionCosts(design, rarity)));

        // A sheet for each step of overpower, with a row for each hero.
        IEnumerable<int> steps = Enumerable.Range(0, Balance.Overpower.Length);
        tables.Add<OverpowerData, OverpowerData.Param>(
            [.. steps.Select(step => design.MakeRows(design.Heroes, hero => OverpowerCosts(design, hero, step)))]);

        // A sheet for each rarity, with a row for each grade.
        tables.Add<DecompositionData, DecompositionData.Param>([.. design.Rarities.Select(rarity => LeftByRetired(design, rarity))]);
    }

    /// <summary>The experience that heroes of a rarity need in each band of levels: for one level, and from level 1 to the end of the band.</summary>
    private static PromotionInfo.Param LevelCosts(GameDesign design, Rarity rarity)
    {
        var forOneLevel = new List<int>();
        var untilEnd = new List<int>();
        int total = 0;
        int level = 1;
        foreach (Band band in design.Bands)
        {
            int experience = Balance.Experience(rarity.experience, band.experience);
            total += experience * (band.lastLevel - level);
            level = band.lastLevel;
            forOneLevel.Add(experience);
            untilEnd.Add(total);
        }

        return new PromotionInfo.Param
        {
            worth = design.Rarities.IndexOf(rarity),
            getExp = [.. forOneLevel],
            maxExp = [.. untilEnd],
            maxLevel = HeroTables.LastLevels(design),
        };
    }

    /// <summary>The stones and the gold that promotions cost heroes of a rarity, by the grade from which they start.</summary>
    private static GradeUpMaterial.Param PromotionCosts(GameDesign design, Rarity rarity) => new()
    {
        worth = design.Rarities.IndexOf(rarity),
        mcount = rarity.promotionStones,
        cost = rarity.promotionGold,
    };

    /// <summary>What a step of overpower costs a hero (stones, and a copy of the hero that is at the same step), and what it brings.</summary>
    private static OverpowerData.Param OverpowerCosts(GameDesign design, HeroRow hero, int step)
    {
        // Each step opens one more band of levels, and the last step the last band.
        Band[] openedBands = [.. design.Bands.TakeLast(Balance.Overpower.Length)];
        return new OverpowerData.Param
        {
            heroId = hero.id,

            // One copy, for which the lowest level and grade will do.
            matId = [hero.id],
            level = [1],
            grade = [0],
            cost = design.Rarities[design.WorthOf(hero)].overpowerStones[step],
            attack = Balance.Overpower[step],
            health = Balance.Overpower[step],
            maxlevel = openedBands[step].lastLevel,
        };
    }

    /// <summary>The elixir and the stones that retired heroes of a rarity leave, grade by grade.</summary>
    private static List<DecompositionData.Param> LeftByRetired(GameDesign design, Rarity rarity)
    {
        IEnumerable<int> grades = Enumerable.Range(0, rarity.retiredElixir.Length);
        return
        [
            .. grades.Select(grade => design.Reader.WithPlaceOf(rarity, new DecompositionData.Param
            {
                garde = grade,

                // The first stone stands for that of the hero's own element, and 0 ends the list.
                Item = [(int)Tov_Property.Upgrade_1, (int)Tov_Property.Promotion_1, 0],
                count = [rarity.retiredElixir[grade], rarity.retiredStones[grade], 0],
            })),
        ];
    }
}
