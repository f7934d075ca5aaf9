namespace Hollin.TovRPG;

/// <summary>Adds empty cells to the entries of a <see cref="CellList"/>.</summary>
public static class EmptyCells
{
    /// <summary>The entries, followed by nulls until there are at least as many as the count says.</summary>
    public static List<T?> PadTo<T>(this IEnumerable<T> entries, int count)
        where T : class
    {
        List<T?> padded = [.. entries];
        padded.AddRange(new T?[Math.Max(0, count - padded.Count)]);
        return padded;
    }

    /// <summary>Does the same, but without entries there are no cells either, so that the list can show why it is empty.</summary>
    public static List<T?> PadUnlessEmpty<T>(this IEnumerable<T> entries, int count)
        where T : class
    {
        T[] some = [.. entries];
        return some.Length > 0 ? some.PadTo(count) : [];
    }
}
