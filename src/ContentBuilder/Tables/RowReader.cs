using System.Globalization;
using System.Reflection;
using CsvHelper;

namespace ContentBuilder.Tables;

/// <summary>Reads rows from CSV files: a column fills the field of its name, lists are separated by "|". It remembers where each row stands.</summary>
internal sealed class RowReader(string root, Action<string> problem)
{
    private static readonly CsvReaderOptions Format = new() { Separator = ',', TrackLineNumbers = true };

    /// <summary>Where each row stands, as "file(line)".</summary>
    private readonly Dictionary<object, string> places = new(ReferenceEqualityComparer.Instance);

    /// <summary>Tells a fault of the content.</summary>
    public Action<string> Problem => problem;

    /// <summary>"file(line)" of a row, or of the row that it was made from.</summary>
    public string Place(object row) => places.GetValueOrDefault(row, row.GetType().FullName!);

    /// <summary>Gives a row the place of the one that it is made from, so that a fault in it is told with that file and line.</summary>
    public T WithPlaceOf<T>(object source, T row)
        where T : class
    {
        places[row] = Place(source);
        return row;
    }

    /// <summary>Reads all rows of a file. Whatever can't be read is told and left as it is in a new row.</summary>
    /// <param name="path">The file, from the root on.</param>
    public List<T> Read<T>(string path)
        where T : class, new()
    {
        using var csv = CsvReader.FromFile(Path.Combine(root, path), Format);
        var rows = new List<T>();
        FieldInfo?[] columns = [.. csv.Headers.ToArray().Select(name => Column(typeof(T), name, path))];
        while (csv.Read())
        {
            string place = $"{path}({csv.LineNumber})";
            var row = new T();
            places[row] = place;
            rows.Add(row);
            if (csv.FieldCount != columns.Length)
            {
                problem($"{place}: {csv.FieldCount} cells under {columns.Length} columns");
                continue;
            }

            for (int i = 0; i < columns.Length; i++)
            {
                if (columns[i] is { } field && !csv.IsEmpty(i))
                {
                    Fill(row, field, csv.GetString(i), place);
                }
            }
        }

        return rows;
    }

    /// <summary>The field that a column fills. Those whose name begins with "note" are comments, and fill none.</summary>
    private FieldInfo? Column(Type row, string name, string path)
    {
        FieldInfo? field = row.GetField(name);
        if (field == null && !name.StartsWith("note", StringComparison.Ordinal))
        {
            problem($"{path}(1): {row.DeclaringType?.Name ?? row.Name} has no column {name}");
        }

        return field;
    }

    private void Fill(object row, FieldInfo field, string text, string place)
    {
        try
        {
            field.SetValue(row, Value(field.FieldType, text));
        }
        catch (Exception fault) when (fault is FormatException or OverflowException or ArgumentException)
        {
            problem($"{place}: {field.Name} can't be \"{text}\"");
        }
    }

    /// <summary>Turns a cell's text into a value of a type.</summary>
    private static object Value(Type type, string text)
    {
        if (type.IsArray)
        {
            string[] pieces = text.Split('|');
            var list = Array.CreateInstance(type.GetElementType()!, pieces.Length);
            for (int i = 0; i < pieces.Length; i++)
            {
                list.SetValue(Value(type.GetElementType()!, pieces[i]), i);
            }

            return list;
        }

        if (type == typeof(bool))
        {
            return text switch { "yes" => true, "no" => false, _ => throw new FormatException() };
        }

        if (type.IsEnum)
        {
            // Parse also takes numbers, even those without a name.
            object value = Enum.Parse(type, text, ignoreCase: true);
            return Enum.IsDefined(type, value) ? value : throw new FormatException();
        }

        return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
    }
}
