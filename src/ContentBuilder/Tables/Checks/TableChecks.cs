using Hollin.TovRPG;

namespace ContentBuilder.Tables.Checks;

/// <summary>What the game relies on in its tables, beyond their references: orders, lengths and ranges. Each feature has a class of its own.</summary>
internal abstract class TableChecks(GameTables tables, RowReader reader)
{
    /// <summary>Grades of a hero, and entries of every list that goes by grade.</summary>
    protected const int Grades = HeroGrowth.TopGrade + 1;

    protected const int EquipmentGrades = 6;
    protected const int HeroRarities = 6;
    protected const int Elements = 4;

    protected GameTables Tables { get; } = tables;

    public static void Run(GameTables tables, RowReader reader)
    {
        TableChecks[] all =
        [
            new HeroChecks(tables, reader),
            new GrowthChecks(tables, reader),
            new EquipmentChecks(tables, reader),
            new CampaignChecks(tables, reader),
            new ShopChecks(tables, reader),
            new MissionChecks(tables, reader),
            new ArenaChecks(tables, reader),
            new GuildChecks(tables, reader),
        ];
        Array.ForEach(all, static checks => checks.Check());
    }

    protected abstract void Check();

    /// <summary>Tells a broken rule, with the place of the row that breaks it.</summary>
    /// <param name="rule">What has to hold, as a sentence.</param>
    protected void Must(bool isRight, object row, string rule)
    {
        if (!isRight)
        {
            reader.Problem($"{reader.Place(row)}: this rule is broken: {rule}");
        }
    }

    /// <summary>Tells a rule that a whole table breaks, for example because a row is missing.</summary>
    /// <param name="rule">What has to hold, as a sentence that begins with the table's name.</param>
    protected void MustHave<TTable>(bool isRight, string rule)
    {
        if (!isRight)
        {
            // A problem of the tables begins with a file and a line. A missing row has neither, so the tables' folder stands there.
            reader.Problem($"{TablesStep.Folder}(1): this rule is broken: {typeof(TTable).Name} {rule}");
        }
    }

    /// <summary>Checks that no two rows have the same key.</summary>
    protected void Unique<TRow, TKey>(List<TRow> rows, Func<TRow, TKey> key)
        where TRow : class
    {
        foreach (TRow twin in rows.GroupBy(key).SelectMany(static same => same.Skip(1)))
        {
            Must(false, twin, $"{key(twin)} stands in one row only");
        }
    }

    /// <summary>Checks that the rows' keys count up without gaps, since the game finds such rows by their position.</summary>
    protected void CountsUp<TRow>(List<TRow> rows, Func<TRow, float> key, int from)
        where TRow : class
    {
        for (int i = 0; i < rows.Count; i++)
        {
            Must(key(rows[i]) == from + i, rows[i], $"the rows count from {from}, so {from + i} must stand here");
        }
    }
}
