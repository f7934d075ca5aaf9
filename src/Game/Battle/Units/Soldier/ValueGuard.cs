namespace Hollin.TovRPG;

/// <summary>The arithmetic of hits, and the value by which the server knows a battle that was really won.</summary>
public static class ValueGuard
{
    /// <summary>Health after a hit. Defence is the part of the damage that is kept off.</summary>
    public static float HealthAfter(float health, float defence, float damage) => health - Math.Max(0, damage * (1 - defence));

    /// <summary>Goes with the report of a won battle; never 0. The server works out the same one.</summary>
    /// <param name="level">The player's.</param>
    /// <param name="heroCount">Heroes that the player owned when the battle began.</param>
    /// <param name="startTime">Seconds since 1970, as the server gave them.</param>
    public static int CheckValue(int level, int heroCount, int startTime)
    {
        // The start and the factor of an FNV-1a hash.
        const uint Basis = 2166136261, Prime = 16777619;
        uint value = Basis;
        foreach (int part in (ReadOnlySpan<int>)[level, heroCount, startTime])
        {
            value = (value ^ (uint)part) * Prime;
            value ^= value >> 15;
        }

        return Math.Max(1, (int)(value & int.MaxValue));
    }
}
