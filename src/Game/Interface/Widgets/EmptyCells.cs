namespace Hollin.TovRPG;

/// <summary>For a <see cref="CellList"/> that shows empty cells after its entries.</summary>
public static class EmptyCells
{
    /// <summary>The entries, and after them nulls until there are at least so many.</summary>
    public static List<T?> PadTo<T>(this IEnumerable<T> entries, int count)
        where T : class
    {
        List<T?> padded = [.. entries];
        padded.AddRange(new T?[Math.Max(0, count - padded.Count)]);
        return padded;
    }

    /// <summary>The same, but without entries there are no cells either, so that the list can say why.</summary>
    public static List<T?> PadUnlessEmpty<T>(this IEnumerable<T> entries, int count)
        where T : class
    {
        T[] some = [.. entries];
        return some.Length > 0 ? some.PadTo(count) : [];
    }
}
