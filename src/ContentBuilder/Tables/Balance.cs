using ContentBuilder.Tables.Design;
using Hollin.TovRPG;

namespace ContentBuilder.Tables;

/// <summary>
/// The formulas of the game's balance. All enemies are measured by strength: a squad of heroes of rarity B at level 1 has strength 1, and every stage,
/// floor and dungeon says how strong its enemies are. The numbers in the formulas have no deeper reason: they were tried in many fights until the game
/// was as hard as it should be.
/// </summary>
internal static class Balance
{
    /// <summary>
    /// The power of a squad of strength 1: five heroes with an attack of 100 and a health of 1,000, of which ten points count like one of attack.
    /// </summary>
    public const float PowerOfStrength = 1000;

    /// <summary>
    /// The power that players have at the last stage of each chapter, for each point of the stage's strength. It falls, because skills of higher grades and
    /// many options of equipment help in a fight, but power doesn't count them.
    /// </summary>
    private static readonly float[] PowerInCampaign = [950, 950, 925, 854, 827, 760, 782, 726, 723, 718, 698, 704, 697, 701, 697];

    /// <summary>The power that players have at a stage of the campaign, for each point of its strength. Stages count from 1.</summary>
    public static float CampaignPower(int stage)
    {
        (int chapter, int place) = Math.DivRem(stage - 1, Tov_Data.StagesInChapter);
        return float.Lerp(PowerInCampaign[Math.Max(chapter - 1, 0)], PowerInCampaign[chapter], (place + 1f) / Tov_Data.StagesInChapter);
    }

    /// <summary>The power for which a fight is made, as players read it: in whole hundreds.</summary>
    public static int ToldPower(float power) => (int)MathF.Round(power / 100) * 100;

    // Heroes.

    /// <summary>The factor on attack and health after each step of overpower.</summary>
    public static readonly float[] Overpower = [1.1f, 1.22f, 1.36f, 1.52f, 1.7f];

    /// <summary>A hero's attack, from the factors of its role, its rarity and its band of levels. The average hero has 100 at level 1.</summary>
    public static float HeroAttack(float role, float rarity, float band) => 100 * role * rarity * band;

    /// <summary>A hero's health, from the same factors. The average hero has 1000 at level 1.</summary>
    public static float HeroHealth(float role, float rarity, float band) => 1000 * role * rarity * band;

    /// <summary>The experience that a level costs, from the factor of the hero's rarity and the usual cost in the band.</summary>
    public static int Experience(float rarity, int usualCost) => (int)MathF.Round(rarity * usualCost);

    // Soldiers, in all battles.

    /// <summary>The highest level of soldiers. Up to the campaign's last stage, a soldier's level is the number of a stage.</summary>
    public const int SoldierLevels = 200;

    /// <summary>The factor on a soldier's strength for each level beyond the campaign's last stage.</summary>
    public const float SoldierGrowth = 1.03f;

    public static (float Attack, float Health) Soldier(SoldierRow kind, float strength) =>
        (100 * kind.attackPart * strength, 1000 * kind.healthPart * strength);

    // Captains and bosses of the campaign and the dungeons. Each stage is tuned by a factor of its own, from the column "heroes": attack gets all of it, and
    // health its root.

    /// <summary>The part of their skill that is charged when the fight begins.</summary>
    public const float CaptainCharge = 0.2f, BossCharge = 0.5f;

    /// <summary>Factor on the size of a hero who stands in as a boss.</summary>
    public const float HeroAsBossScale = 1.35f;

    public static (float Attack, float Health) Captain(float strength, float tuning) =>
        (80 * strength * tuning, 1800 * strength * MathF.Sqrt(tuning));

    public static (float Attack, float Health) Boss(bool big, float strength, float tuning) =>
        ((big ? 140 : 125) * strength * tuning, (big ? 4700 : 3500) * strength * MathF.Sqrt(tuning));

    // The heroes and bosses who defend the towers. Rarity doesn't count there, only the role.

    /// <summary>Their number on each floor.</summary>
    public const int EnemiesOnFloor = 5;

    /// <summary>The part of their skill that is charged when the fight begins.</summary>
    public const float TowerCharge = 0.3f;

    /// <summary>Factors of a boss, in place of those of a hero's role.</summary>
    public const float TowerBossAttack = 1.3f, TowerBossHealth = 2.2f;

    /// <summary>The strength of a floor, counted from 1. The element towers, which admit fewer heroes, are easier than the first one.</summary>
    public static float FloorStrength(int tower, int floor) => 4.5f * MathF.Pow(1 + (0.16f * (floor - 1)), 1.2f) * (tower == 0 ? 1 : 0.8f);

    /// <summary>
    /// The attack and the health of a hero whose role has these factors. A squad of the floor's strength wins every other time, and one that is a quarter
    /// stronger nine times in ten.
    /// </summary>
    public static (float Attack, float Health) TowerHero(float attack, float health, float strength) => (118 * attack * strength, 2350 * health * strength);

    // Rewards of a stage, numbered from 1.

    public static int Elixir(int stage) => Whole(24 + (0.75 * stage) + (0.0075 * stage * stage));

    public static int Gold(int stage) => 10 * Whole(4 + (0.5 * stage) + (0.003 * stage * stage));

    public static int HeroExperience(int stage) => Whole(4 + (0.35 * stage) + (0.004 * stage * stage));

    public static int PlayerExperience(int tickets) => 10 * tickets;

    /// <summary>Guild coins grow by one every three chapters.</summary>
    public static int GuildCoins(int stage) => 2 + ((stage - 1) / (3 * Tov_Data.StagesInChapter));

    private static int Whole(double value) => (int)Math.Round(value);
}
