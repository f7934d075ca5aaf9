using System.Text.Json;
using System.Text.Json.Serialization;
using ContentBuilder.Building;
using Hollin.TovRPG;

namespace ContentBuilder.Tables;

/// <summary>All tables while they are made, by package and name.</summary>
internal sealed class GameTables
{
    private static readonly JsonSerializerOptions Json = new()
    {
        IncludeFields = true,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault,
    };

    /// <summary>The classes of those tables that have another name.</summary>
    private static readonly Dictionary<string, string> Classes = new()
    {
        ["TreasureUpData"] = nameof(TreasureUp),
        ["GuildLevelData"] = nameof(GuildLevel),
        ["GuildWarMap"] = nameof(GuildWarMapData),
    };

    private readonly SortedDictionary<(string Package, string Name), object> tables = [];

    public IEnumerable<object> All => tables.Values;

    /// <summary>The class of a table, by the name of its asset; null when the game knows no such table.</summary>
    public static Type? ClassOf(string asset) =>
        typeof(Tov_Data).Assembly.GetType($"{typeof(Tov_Data).Namespace}.{Classes.GetValueOrDefault(asset, asset)}");

    public void Add(string package, string name, object table) => tables.Add((package, name), table);

    /// <summary>Adds a table of package "data" under its own name, made of sheets.</summary>
    public void Add<TTable, TRow>(params IEnumerable<TRow>[] sheets)
        where TTable : StaticTable<TRow>, new()
        where TRow : class => Add("data", typeof(TTable).Name, new TTable
        {
            sheets = [.. sheets.Select(rows => new StaticTable<TRow>.Sheet { list = [.. rows] })],
        });

    /// <summary>The table of a class. There must be one.</summary>
    public T Get<T>()
        where T : class => tables.Values.OfType<T>().FirstOrDefault() ?? throw new InvalidDataException($"There is no table {typeof(T).Name}");

    public object? Find(Type table) => tables.Values.FirstOrDefault(table.IsInstanceOfType);

    /// <summary>All tables of a class, of which there may be many, such as one for each map.</summary>
    public IEnumerable<(string Name, T Table)> OfKind<T>() =>
        tables.Where(static entry => entry.Value is T).Select(static entry => (entry.Key.Name, (T)entry.Value));

    public void Write(Output output)
    {
        foreach (((string package, string name), object table) in tables)
        {
            output.Add(package, $"table/{name}", JsonSerializer.SerializeToUtf8Bytes(table, table.GetType(), Json));
        }
    }
}
