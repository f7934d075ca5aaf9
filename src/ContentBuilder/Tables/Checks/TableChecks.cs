namespace ContentBuilder.Tables.Checks;

/// <summary>What the game relies on in its tables, beyond their references: orders, lengths and ranges. One file a feature.</summary>
internal sealed partial class TableChecks(GameTables tables, RowReader reader)
{
    /// <summary>Grades of a hero, and entries of every list that goes by grade.</summary>
    private const int Grades = 5;

    private const int Difficulties = 5;

    public static void Run(GameTables tables, RowReader reader)
    {
        var checks = new TableChecks(tables, reader);
        checks.Heroes();
        checks.Growth();
        checks.Equipment();
        checks.Campaign();
        checks.Shops();
        checks.Missions();
        checks.Arena();
        checks.Guild();
    }

    private void Must(bool isRight, object row, string what)
    {
        if (!isRight)
        {
            reader.Problem($"{reader.Place(row)}: {what}");
        }
    }

    /// <summary>For a whole sheet: there is no row to blame when one is missing.</summary>
    private void MustHave<TTable>(bool isRight, string what)
    {
        if (!isRight)
        {
            reader.Problem($"{TablesStep.Folder}(1): {typeof(TTable).Name} {what}");
        }
    }

    private void Unique<TRow, TKey>(List<TRow> rows, Func<TRow, TKey> key)
        where TRow : class
    {
        foreach (TRow twin in rows.GroupBy(key).SelectMany(static same => same.Skip(1)))
        {
            Must(false, twin, $"{key(twin)} is there twice");
        }
    }

    /// <summary>The rows are found by position or without gaps.</summary>
    private void Counts<TRow>(List<TRow> rows, Func<TRow, float> key, int from)
        where TRow : class
    {
        for (int i = 0; i < rows.Count; i++)
        {
            Must(key(rows[i]) == from + i, rows[i], $"the rows count from {from}, so {from + i} must stand here");
        }
    }
}
