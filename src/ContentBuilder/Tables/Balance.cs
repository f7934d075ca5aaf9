using ContentBuilder.Tables.Design;

namespace ContentBuilder.Tables;

/// <summary>
/// The formulas of the game's balance. All enemies are measured by strength: a squad of heroes of rarity B at level 1 has strength 1, and every stage,
/// floor and dungeon says how strong its enemies are.
/// </summary>
internal static class Balance
{
    /// <summary>The factor on attack and health after each step of overpower.</summary>
    public static readonly float[] Overpower = [1.1f, 1.22f, 1.36f, 1.52f, 1.7f];

    // Heroes. The first factor is the attack or health of an average hero at level 1.

    public static float HeroAttack(float roleAndLean, float rarity, float band) => 100 * roleAndLean * rarity * band;

    public static float HeroHealth(float roleAndLean, float rarity, float band) => 1000 * roleAndLean * rarity * band;

    /// <summary>The experience that a level costs.</summary>
    public static int Experience(float rarity, int band) => (int)MathF.Round(rarity * band);

    // Enemies of the campaign and the dungeons. "heroes" is the factor by which a stage is tuned: attack gets all of it, and health its root.

    public static (float Attack, float Health) Soldier(SoldierRow kind, float strength) =>
        (100 * kind.attackPart * strength, 1000 * kind.healthPart * strength);

    public static (float Attack, float Health) Captain(float strength, float heroes) =>
        (80 * strength * heroes, 1800 * strength * MathF.Sqrt(heroes));

    public static (float Attack, float Health) Boss(bool big, float strength, float heroes) =>
        ((big ? 140 : 125) * strength * heroes, (big ? 4700 : 3500) * strength * MathF.Sqrt(heroes));

    /// <summary>The part of an enemy's skill that is charged when the fight begins.</summary>
    public const float CaptainCharge = 0.2f, BossCharge = 0.5f, TowerCharge = 0.3f;

    /// <summary>Factor on the size of a hero's double that stands in as a boss.</summary>
    public const float DoubleScale = 1.35f;

    /// <summary>The factor on a soldier's strength for each level beyond the campaign's last stage.</summary>
    public const float SoldierGrowth = 1.03f;

    /// <summary>The highest level of soldiers.</summary>
    public const int SoldierLevels = 200;

    // Towers. Rarity doesn't count there, only the role.

    /// <summary>The strength of a floor, counted from 1. The element towers, which admit fewer heroes, are easier than the first one.</summary>
    public static float FloorStrength(int tower, int floor) => 4.5f * MathF.Pow(1 + (0.16f * (floor - 1)), 1.2f) * (tower == 0 ? 1 : 0.8f);

    /// <summary>
    /// The attack and the health of a hero who defends a floor. With the floor's own tuning, a squad of its strength wins every other time, and one that
    /// is a quarter stronger nine times in ten.
    /// </summary>
    public static (float Attack, float Health) TowerHero(float attack, float health, float strength) => (118 * attack * strength, 2350 * health * strength);

    /// <summary>Factors of a boss in a tower, in place of those of a hero's role.</summary>
    public const float TowerBossAttack = 1.3f, TowerBossHealth = 2.2f;

    // Rewards of a stage, numbered from 1.

    public static int Elixir(int stage) => Whole(24 + (0.75 * stage) + (0.0075 * stage * stage));

    public static int Gold(int stage) => 10 * Whole(4 + (0.5 * stage) + (0.003 * stage * stage));

    public static int HeroExperience(int stage) => Whole(4 + (0.35 * stage) + (0.004 * stage * stage));

    public static int PlayerExperience(int tickets) => 10 * tickets;

    /// <summary>Guild coins grow by one every three chapters.</summary>
    public static int GuildCoins(int stage) => 2 + ((stage - 1) / 24);

    // The guild raid, with those who stand there at the start.

    /// <summary>The id of the first boss, who leads the waves in turn with the one of the next id.</summary>
    public const int RaidBoss = 9005;

    public const int RaidLevel = 30;
    public const float RaidAttack = 2.5f;
    public const float RaidHealth = 7;

    /// <summary>Skills that hit many count once for each, so the number of soldiers moves the scores more than anything else.</summary>
    public const int RaidSoldiers = 3;

    /// <summary>The seconds from wave to wave.</summary>
    public const int RaidWaveSeconds = 30;

    // What each further wave adds to the level, and to the factors on attack and health.

    public const int RaidLevelPlus = 10;
    public const float RaidAttackPlus = 0.25f;
    public const float RaidHealthPlus = 1.5f;

    private static int Whole(double value) => (int)Math.Round(value);
}
