namespace Hollin.TovRPG;

/// <summary>The box on the campaign's map, which opens for every few stars. Client and server share these numbers.</summary>
public static class StarBox
{
    /// <summary>The number of stars from one box to the next.</summary>
    public const int Stars = 6;

    /// <summary>The gems in a box.</summary>
    public const int Gems = 20;
}
