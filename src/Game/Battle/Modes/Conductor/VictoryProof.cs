namespace Hollin.TovRPG;

/// <summary>The number that goes with the report of a won battle, so that the server believes it.</summary>
public static class VictoryProof
{
    /// <summary>Client and server both work it out. It is never 0, which stands for a lost battle.</summary>
    /// <param name="level">The player's.</param>
    /// <param name="heroCount">Heroes that the player owned when the battle began.</param>
    /// <param name="startTime">Seconds since 1970, as the server gave them.</param>
    public static int Of(int level, int heroCount, int startTime)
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
