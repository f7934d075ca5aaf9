using System.Runtime.CompilerServices;

namespace ContentBuilder.Sounds.Synth;

/// <summary>Chance that comes out the same in every build: a xorshift generator, seeded by the FNV hash of the sound's name.</summary>
internal sealed class Dice
{
    private ulong state = 14695981039346656037;

    public Dice(string seed)
    {
        foreach (char letter in seed)
        {
            state = (state ^ letter) * 1099511628211;
        }

        // From 0 no other number would ever come.
        state |= 1;
    }

    /// <summary>The next random number, from 0 up to 1.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public double Next()
    {
        state ^= state << 13;
        state ^= state >> 7;
        state ^= state << 17;
        return (state >> 11) * (1.0 / (1UL << 53));
    }

    /// <summary>The next random number, from -1 up to 1.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public double Both() => (2 * Next()) - 1;
}
