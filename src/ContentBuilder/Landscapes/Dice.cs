namespace ContentBuilder.Landscapes;

/// <summary>Small repeatable dice: the same seed always gives the same landscape.</summary>
internal sealed class Dice(uint seed)
{
    // Neighbouring seeds would begin alike, so they are spread over all numbers first.
    private uint state = (seed * 2654435761u) + 97u;

    /// <summary>The next random number, from 0 to just below 1.</summary>
    public double Next()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return state / 4294967296.0;
    }

    public double Between(double least, double most) => least + ((most - least) * Next());

    public int Pick(int count) => (int)(Next() * count);
}
