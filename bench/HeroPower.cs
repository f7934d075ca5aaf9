using Hollin.TovRPG;

namespace Bench;

/// <summary>How strong heroes stand on the field, and how a measurement makes them as strong as it needs them.</summary>
internal static class HeroPower
{
    public static float Of(Tov_UnitStatus numbers) => numbers.attack + (numbers.health / 10);

    public static float Of(IEnumerable<Tov_Soldier> heroes) => heroes.Sum(static hero => Of(hero.status));

    public static float Of(Tov_SideLayer side) => Of(Heroes(side));

    /// <summary>Brings the player's heroes to a power.</summary>
    public static void SetPlayers(float power)
    {
        float factor = power / Of(Tov_SideLayer.Player);
        foreach (Tov_Soldier hero in Heroes(Tov_SideLayer.Player))
        {
            Multiply(hero, factor, factor);
        }
    }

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
