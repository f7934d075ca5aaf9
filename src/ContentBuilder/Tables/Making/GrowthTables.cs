using ContentBuilder.Tables.Design;
using Hollin.TovRPG;

namespace ContentBuilder.Tables.Making;

/// <summary>Makes the tables of what heroes cost to raise, and of what they leave when they retire.</summary>
internal static class GrowthTables
{
    public static void Make(GameDesign design, GameTables tables)
    {
        T From<T>(object source, T row)
            where T : class => design.Reader.MadeFrom(source, row);

        tables.Add<PromotionInfo, PromotionInfo.Param>(design.Rarities.Select((rarity, worth) => From(rarity, Promotion(design, rarity, worth))));
        tables.Add<GradeUpMaterial, GradeUpMaterial.Param>(design.Rarities.Select((rarity, worth) =>
            From(rarity, new GradeUpMaterial.Param { worth = worth, mcount = rarity.promotionStones, cost = rarity.promotionGold })));
        tables.Add<OverpowerData, OverpowerData.Param>([.. Balance.Overpower.Select((_, step) =>
            design.Heroes.Select(hero => From(hero, Overpower(design, hero, step))))]);
        tables.Add<DecompositionData, DecompositionData.Param>([.. design.Rarities.Select(rarity =>
            rarity.retiredElixir.Select((elixir, grade) => From(rarity, new DecompositionData.Param
            {
                garde = grade,
                Item = [(int)Tov_Property.Upgrade_1, (int)Tov_Property.Promotion_1, 0],
                count = [elixir, rarity.retiredStones[grade], 0],
            })))]);
    }

    /// <summary>The experience that a rarity needs in each band of levels.</summary>
    private static PromotionInfo.Param Promotion(GameDesign design, Rarity rarity, int worth)
    {
        int[] levels = HeroTables.Ends(design);
        int[] experience = [.. design.Bands.Select(band => Balance.Experience(rarity.experience, band.experience))];
        var total = new int[levels.Length];
        for (int i = 0; i < levels.Length; i++)
        {
            // Heroes start at level 1, so the first band has a step less.
            total[i] = i == 0 ? experience[0] * (levels[0] - 1) : total[i - 1] + (experience[i] * (levels[i] - levels[i - 1]));
        }

        return new PromotionInfo.Param { worth = worth, getExp = experience, maxExp = total, maxLevel = levels };
    }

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
