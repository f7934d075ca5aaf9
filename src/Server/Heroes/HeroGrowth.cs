namespace Hollin.TovRPG.Server;

/// <summary>How heroes gain levels. Each grade, and after the last one each overpower step, is a band with its own price and its own last level.</summary>
internal static class HeroGrowth
{
    /// <summary>Nobody is promoted beyond it.</summary>
    public const int TopGrade = 4;

    /// <summary>Experience that the hero can still take in before he must be promoted.</summary>
    public static int Room(HeroCopy copy, Call call) => Math.Max(0, Prices(copy, call).maxExp[LastBand(copy)] - copy.exp);

    /// <summary>The stone of the hero's element, which promotes and overpowers him.</summary>
    public static Tov_Property StoneOf(HeroCopy copy, Call call) => Tov_Property.Promotion_1 + HeroBook.ElementOf(copy, call);

    /// <summary>Adds experience as far as there is room, and gives the number of levels gained.</summary>
    public static int Learn(HeroCopy copy, int amount, Call call)
    {
        copy.exp += Math.Min(amount, Room(copy, call));
        int before = copy.level;
        copy.level = Math.Max(before, LevelAt(copy.exp, Prices(copy, call), LastBand(copy)));
        return copy.level - before;
    }

    private static int LastBand(HeroCopy copy) => copy.grade < TopGrade ? copy.grade : TopGrade + copy.overpower;

    private static int LevelAt(int exp, PromotionInfo.Param row, int last)
    {
        int band = 0;
        while (band < last && exp >= row.maxExp[band])
        {
            band++;
        }

        return band == 0 ? exp / row.getExp[0] : row.maxLevel[band - 1] - 1 + ((exp - row.maxExp[band - 1]) / row.getExp[band]);
    }

    private static PromotionInfo.Param Prices(HeroCopy copy, Call call) => call.Data.GetPromotionParam(HeroBook.WorthOf(copy, call), 0)
        ?? throw new InvalidDataException($"Nobody knows how hero {copy.hero} grows.");
}
