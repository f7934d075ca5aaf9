namespace Hollin.TovRPG;

/// <summary>The number that goes with the report of a won battle, so that the server believes it.</summary>
public static class VictoryProof
{
    /// <summary>Works the number out, as client and server both do. It is never 0, which stands for a lost battle.</summary>
    /// <param name="level">The player's level, counted from 0.</param>
    /// <param name="heroCount">The number of heroes that the player had when the battle began.</param>
    /// <param name="startTime">
    /// The time at which the battle began, in seconds since 1970, as the server has told it. In the guild war, where it tells none, this is 0.
    /// </param>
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
