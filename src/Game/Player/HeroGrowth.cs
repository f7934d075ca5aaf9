namespace Hollin.TovRPG;

/// <summary>
/// How far a hero has grown. Client and server both count levels by it. Each grade, and after the last grade each overpower step, is a band of levels
/// with its own price per level and its own cap. A point of experience costs one elixir and one piece of gold.
/// </summary>
/// <param name="Worth">The hero's rarity, from 0.</param>
/// <param name="Grade">The number of the hero's stars. A new hero has none.</param>
/// <param name="Overpower">The overpower steps taken.</param>
/// <param name="Exp">All experience since the first level.</param>
public readonly record struct HeroGrowth(int Worth, int Grade, int Overpower, int Exp)
{
    /// <summary>Nobody is promoted beyond this grade.</summary>
    public const int TopGrade = 4;

    /// <summary>The table's sheet with the bands of all rarities.</summary>
    private const int BandSheet = 0;

    /// <summary>The level, counted from 0. Players see one more.</summary>
    public int Level => FirstLevel(Band) + ((Math.Min(Exp, MaxExp) - FirstExp(Band)) / LevelCost);

    /// <summary>The highest level that the hero's grade and overpower allow, counted from 1 as players see it.</summary>
    public int MaxLevel => Prices.maxLevel[LastBand];

    /// <summary>The total experience at <see cref="MaxLevel"/>.</summary>
    public int MaxExp => Prices.maxExp[LastBand];

    /// <summary>The experience that the hero can still gain before reaching the cap.</summary>
    public int ExpToCap => Math.Max(0, MaxExp - Exp);

    public bool IsAtCap => ExpToCap == 0;

    public bool CanBePromoted => IsAtCap && Grade < TopGrade;

    /// <summary>The experience that the whole of the present level takes.</summary>
    public int LevelCost => Prices.getExp[Band];

    /// <summary>The experience already gained within the present level.</summary>
    public int ExpInLevel => IsAtCap ? 0 : Exp - ExpAt(Level);

    /// <summary>The experience that is missing for the next level; 0 at the cap.</summary>
    public int ExpToNextLevel => IsAtCap ? 0 : LevelCost - ExpInLevel;

    /// <summary>How full a gauge of the present level is, from 0 to 1. It is full at the cap.</summary>
    public float Fill => IsAtCap ? 1 : (float)ExpInLevel / LevelCost;

    private PromotionInfo.Param Prices => Tov_Data.Instance.GetPromotionParam(Worth, BandSheet)
        ?? throw new InvalidDataException($"Table {nameof(PromotionInfo)} has no row for rarity {Worth}.");

    /// <summary>The last band that the hero can reach now: that of its grade, and beyond the last grade that of its overpower.</summary>
    private int LastBand
    {
        get
        {
            int band = Grade < TopGrade ? Grade : TopGrade + Math.Max(0, Overpower);
            return Math.Min(band, Prices.maxLevel.Length - 1);
        }
    }

    /// <summary>The band in which the next point of experience falls.</summary>
    private int Band
    {
        get
        {
            int band = 0;
            while (band < LastBand && Exp >= Prices.maxExp[band])
            {
                band++;
            }

            return band;
        }
    }

    /// <summary>A hero who has just reached a level, with the lowest grade and overpower that allow it.</summary>
    /// <param name="worth">The hero's rarity, from 0.</param>
    /// <param name="level">Counted from 0.</param>
    public static HeroGrowth AtLevel(int worth, int level)
    {
        var fresh = new HeroGrowth(worth, Grade: 0, Overpower: 0, Exp: 0);
        int band = fresh.BandThatReaches(level);
        int grade = Math.Min(band, TopGrade);
        int overpower = Math.Max(0, band - TopGrade);
        return new HeroGrowth(worth, grade, overpower, Exp: 0).Gain(fresh.ExpAt(level));
    }

    /// <summary>The hero after gaining experience. What would pass the cap is lost.</summary>
    public HeroGrowth Gain(int amount) => this with { Exp = Exp + Math.Clamp(amount, 0, ExpToCap) };

    /// <summary>The total experience at which a level begins, whatever the cap.</summary>
    /// <param name="level">Counted from 0.</param>
    public int ExpAt(int level)
    {
        int band = BandThatReaches(level);
        return FirstExp(band) + ((level - FirstLevel(band)) * Prices.getExp[band]);
    }

    /// <summary>The first band in which a hero can reach a level.</summary>
    /// <param name="level">Counted from 0.</param>
    private int BandThatReaches(int level)
    {
        int band = Array.FindIndex(Prices.maxLevel, cap => level < cap);
        return band >= 0 ? band : Prices.maxLevel.Length - 1;
    }

    /// <summary>The level at which a band begins, counted from 0. It is the cap of the band before, which the table counts from 1.</summary>
    private int FirstLevel(int band) => band == 0 ? 0 : Prices.maxLevel[band - 1] - 1;

    private int FirstExp(int band) => band == 0 ? 0 : Prices.maxExp[band - 1];
}
