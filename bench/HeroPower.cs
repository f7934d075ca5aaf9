using Hollin.TovRPG;

namespace Bench;

/// <summary>
/// Tells how strong heroes on the field are, and makes them as strong as a measurement needs them. Ten points of health count like one of attack.
/// </summary>
internal static class HeroPower
{
    /// <summary>
    /// What all heroes of a squad gain in attack and health if three of them share an element, as a part of their own. The game's own number stands in
    /// <see cref="HeroStatistics"/>. This is a copy, so that the bench "promises" notices when that one changes.
    /// </summary>
    public const float SharedElementBonus = 0.1f;

    public static float Of(Tov_UnitStatus numbers) => numbers.attack + (numbers.health / 10);

    public static float Of(IEnumerable<Tov_Soldier> heroes) => heroes.Sum(static hero => Of(hero.status));

    public static float Of(Tov_SideLayer side) => Of(Heroes(side));

    /// <summary>Makes the player's heroes stronger or weaker, until together they have the given power.</summary>
    public static void SetPlayers(float power)
    {
        float factor = power / Of(Tov_SideLayer.Player);
        foreach (Tov_Soldier hero in Heroes(Tov_SideLayer.Player))
        {
            Multiply(hero, factor, factor);
        }
    }

    /// <summary>Makes a hero stronger or weaker: the present numbers, and the original ones, of which buffs take their part.</summary>
    public static void Multiply(Tov_Soldier hero, float attack, float health)
    {
        foreach (Tov_UnitStatus numbers in (ReadOnlySpan<Tov_UnitStatus>)[hero.status, hero.originalStatus])
        {
            numbers.attack *= attack;
            numbers.health *= health;
        }
    }

    private static IEnumerable<Tov_Soldier> Heroes(Tov_SideLayer side) => Tov_UnitManager.Instance.GetUnits(side, Tov_UnitType.HERO);
}
