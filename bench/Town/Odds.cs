namespace Bench.Town;

/// <summary>
/// Draws how the player's fights end, so that whole months take seconds. The shares are those of real battles: with equal power half are won, and with a
/// quarter more three in four.
/// </summary>
internal static class Odds
{
    /// <summary>The higher this is, the more surely the stronger squad wins: 1.25 to this power is 3, which are three victories for a defeat.</summary>
    private const double Decisiveness = 4.92;

    /// <summary>What squads of some power score in a raid on automatic, in whole points: the medians of real raids on the days 3 to 60.</summary>
    private static readonly (double Power, double Score)[] Raids =
        [(6_300, 105), (12_900, 455), (22_000, 1_230), (30_700, 2_300), (42_000, 3_650), (76_000, 8_200)];

    public static bool IsWon(double power, double opponent, Random dice) => dice.NextDouble() < 1 / (1 + Math.Pow(opponent / Math.Max(1, power), Decisiveness));

    /// <summary>What a raid brings, in whole points: up to a fifth more or less than usual.</summary>
    public static double RaidScore(double power, Random dice)
    {
        int next = Math.Clamp(Array.FindIndex(Raids, raid => raid.Power >= power), 1, Raids.Length - 1);
        next = power > Raids[^1].Power ? Raids.Length - 1 : next;
        ((double fromPower, double fromScore), (double toPower, double toScore)) = (Raids[next - 1], Raids[next]);
        double share = Math.Log(power / fromPower) / Math.Log(toPower / fromPower);
        return fromScore * Math.Pow(toScore / fromScore, share) * (0.8 + (0.4 * dice.NextDouble()));
    }
}
