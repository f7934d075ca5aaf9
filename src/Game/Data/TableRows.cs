namespace Hollin.TovRPG;

/// <summary>The ways in which rows are looked up. The key is passed along, so that a look-up leaves no garbage.</summary>
internal static class TableRows
{
    /// <summary>The first row that fits the key, or null.</summary>
    public static TRow? First<TRow, TKey>(this List<TRow> rows, TKey key, Func<TRow, TKey, bool> fits)
        where TRow : class
    {
        foreach (TRow row in rows)
        {
            if (fits(row, key))
            {
                return row;
            }
        }

        return null;
    }

    /// <summary>The last row that fits the key, or null.</summary>
    public static TRow? Last<TRow, TKey>(this List<TRow> rows, TKey key, Func<TRow, TKey, bool> fits)
        where TRow : class
    {
        for (int i = rows.Count - 1; i >= 0; i--)
        {
            if (fits(rows[i], key))
            {
                return rows[i];
            }
        }

        return null;
    }

    /// <summary>The row at a position, counted from 0, or null.</summary>
    public static TRow? At<TRow>(this List<TRow> rows, int position)
        where TRow : class => position >= 0 && position < rows.Count ? rows[position] : null;

    /// <summary>
    /// The row for a key, in a table whose keys count upwards from 0 or from 1. A key beyond the end of the table gets the last row. Where keys count from 1,
    /// the last row's own key equals the number of rows.
    /// </summary>
    public static TRow? Capped<TRow>(this List<TRow> rows, int key, Func<TRow, int, bool> fits)
        where TRow : class => key < rows.Count ? rows.First(key, fits) : rows.At(rows.Count - 1);
}
