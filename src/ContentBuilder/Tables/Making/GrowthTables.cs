using ContentBuilder.Tables.Design;
using Hollin.TovRPG;

namespace ContentBuilder.Tables.Making;

/// <summary>Makes the tables of what heroes cost to raise, and of what they leave when they retire.</summary>
internal static class GrowthTables
{
    public static void Make(GameDesign design, GameTables tables)
    {
        RowReader reader = design.Reader;
        tables.Add<PromotionInfo, PromotionInfo.Param>(
            design.Rarities.Select((rarity, worth) => reader.MadeFrom(rarity, Experience(design, rarity, worth))));
        tables.Add<GradeUpMaterial, GradeUpMaterial.Param>(
            design.Rarities.Select((rarity, worth) => reader.MadeFrom(rarity, Promotion(rarity, worth))));
        tables.Add<OverpowerData, OverpowerData.Param>([.. Balance.Overpower.Select((_, step) =>
            design.Heroes.Select(hero => reader.MadeFrom(hero, Overpower(design, hero, step))))]);
        tables.Add<DecompositionData, DecompositionData.Param>([.. design.Rarities.Select(rarity =>
            rarity.retiredElixir.Select((_, grade) => reader.MadeFrom(rarity, Retirement(rarity, grade))))]);
    }

    /// <summary>The experience that a rarity needs in each band of levels.</summary>
    private static PromotionInfo.Param Experience(GameDesign design, Rarity rarity, int worth)
    {
        int[] levels = HeroTables.LastLevels(design);
        int[] experience = [.. design.Bands.Select(band => Balance.Experience(rarity.experience, band.experience))];
        var total = new int[levels.Length];
        for (int i = 0; i < levels.Length; i++)
        {
            // Heroes start at level 1, so the first band has a step less.
            total[i] = i == 0 ? experience[0] * (levels[0] - 1) : total[i - 1] + (experience[i] * (levels[i] - levels[i - 1]));
        }

        return new PromotionInfo.Param { worth = worth, getExp = experience, maxExp = total, maxLevel = levels };
    }

    /// <summary>What the promotions of a rarity cost, by the grade from which they start.</summary>
    private static GradeUpMaterial.Param Promotion(Rarity rarity, int worth) =>
        new() { worth = worth, mcount = rarity.promotionStones, cost = rarity.promotionGold };

    /// <summary>What a hero of a rarity and a grade leaves when it retires. The list of items ends with a 0.</summary>
    private static DecompositionData.Param Retirement(Rarity rarity, int grade) => new()
    {
        garde = grade,
        Item = [(int)Tov_Property.Upgrade_1, (int)Tov_Property.Promotion_1, 0],
        count = [rarity.retiredElixir[grade], rarity.retiredStones[grade], 0],
    };

    /// <summary>What a step of overpower costs a hero: stones, and a copy of the hero that is at the same step.</summary>
    private static OverpowerData.Param Overpower(GameDesign design, HeroRow hero, int step) => new()
    {
        heroId = hero.id,
        matId = [hero.id],
        level = [1],
        grade = [0],
        cost = design.Rarities[design.WorthOf(hero)].overpowerStones[step],
        attack = Balance.Overpower[step],
        health = Balance.Overpower[step],
        maxlevel = design.Bands[design.Bands.Count - Balance.Overpower.Length + step].lastLevel,
    };
}
