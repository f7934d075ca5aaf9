using System.Collections;
using System.Globalization;
using System.Reflection;
using ContentBuilder.Texts;
using Hollin.TovRPG;

namespace ContentBuilder.Tables.Checks;

/// <summary>Finds cells that name a text or a row of another table which doesn't exist.</summary>
internal sealed class ReferenceCheck(GameTables tables, GameTexts texts)
{
    /// <summary>The ids of the tables that were looked up already.</summary>
    private readonly Dictionary<(Type Table, int Sheet), HashSet<int>> known = [];

    public static void Run(GameTables tables, GameTexts texts, RowReader reader)
    {
        var check = new ReferenceCheck(tables, texts);
        foreach (object table in tables.All)
        {
            foreach (object row in SheetsOf(table).SelectMany(static sheet => sheet.Cast<object>()))
            {
                foreach (string problem in row.GetType().GetFields().SelectMany(field => check.Problems(row, field)))
                {
                    reader.Problem($"{reader.Place(row)}: {table.GetType().Name}.{problem}");
                }
            }
        }
    }

    /// <summary>What is wrong with a cell. Each problem begins with the name of its column.</summary>
    private IEnumerable<string> Problems(object row, FieldInfo field) =>
        MissingTexts(row, field).Concat(MissingRows(row, field)).Select(problem => $"{field.Name} {problem}");

    private IEnumerable<string> MissingTexts(object row, FieldInfo field) => field.IsDefined(typeof(TextKeyAttribute))
        ? Values(field.GetValue(row)).Cast<string>()
            .Where(key => key.Length > 0 && !texts.Data.ContainsKey(key))
            .Select(static key => $"wants the text {key}, which no language has")
        : [];

    private IEnumerable<string> MissingRows(object row, FieldInfo field)
    {
        if (field.GetCustomAttribute<RowOfAttribute>() is not { } target)
        {
            return [];
        }

        if (!known.TryGetValue((target.Table, target.Sheet), out HashSet<int>? ids))
        {
            known[(target.Table, target.Sheet)] = ids = IdsOf(tables.Find(target.Table), target.Sheet);
        }

        // An id of 0 means that there is nothing.
        return Values(field.GetValue(row)).Cast<object>().Select(Number)
            .Where(id => id != 0 && !ids.Contains(id))
            .Select(id => $"names {id}, which {target.Table.Name} doesn't have");
    }

    /// <summary>The rows of each sheet. A table without sheets counts as one.</summary>
    private static IEnumerable<IList> SheetsOf(object table) => ValueOf(table, "sheets") is IList sheets
        ? sheets.Cast<object>().Select(static sheet => (IList)ValueOf(sheet, "list")!)
        : [(IList)ValueOf(table, "param")!];

    private static object? ValueOf(object owner, string field) => owner.GetType().GetField(field)?.GetValue(owner);

    /// <summary>The ids of a sheet's rows, which stand in the first column.</summary>
    private static HashSet<int> IdsOf(object? table, int sheet) => table == null
        ? []
        : [.. SheetsOf(table).ElementAt(sheet).Cast<object>().Select(static row => Number(row.GetType().GetFields()[0].GetValue(row)!))];

    /// <summary>The entries of a list, or a single value.</summary>
    private static IEnumerable Values(object? value) => value is Array list ? list : new[] { value };

    private static int Number(object value) => Convert.ToInt32(value, CultureInfo.InvariantCulture);
}
