using System.Globalization;
using System.Reflection;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Hollin.TovRPG.Server;

/// <summary>The name under which a record is stored. It stays when the class gets another one.</summary>
[AttributeUsage(AttributeTargets.Class)]
internal sealed class StoredAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>One record of a player, or of all players together, with its stored text. New members of its class begin with their defaults.</summary>
internal sealed class StoredRecord
{
    private static readonly JsonSerializerOptions Format = new()
    {
        IncludeFields = true,

        // Letters such as those of Korean names are stored as they are.
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new Times() },
    };

    private static readonly Lazy<Dictionary<string, Type>> Types = new(static () => ByName(typeof(StoredRecord).Assembly.GetTypes()));

    private readonly string name;

    /// <summary>The record's text in the database, or null if there is none.</summary>
    private string? stored;

    private StoredRecord(int owner, string name, object content, string? stored)
    {
        Owner = owner;
        this.name = name;
        Content = content;
        this.stored = stored;
    }

    /// <summary>The player's key, or <see cref="Call.Everybody"/>.</summary>
    public int Owner { get; }

    public object Content { get; }

    /// <summary>Whether nothing is stored under the name yet.</summary>
    public bool IsNew => stored == null;

    /// <summary>Checks that no two classes are stored under the same name, since each would overwrite what the other has stored.</summary>
    public static void RequireUniqueNames() => _ = Types.Value;

    /// <summary>Picks out the classes whose records are stored, by the names of the records.</summary>
    public static Dictionary<string, Type> ByName(IEnumerable<Type> types)
    {
        Dictionary<string, Type> named = [];
        foreach (Type type in types)
        {
            if (type.GetCustomAttribute<StoredAttribute>()?.Name is { } name && !named.TryAdd(name, type))
            {
                throw new InvalidOperationException($"{named[name].Name} and {type.Name} are both stored as \"{name}\".");
            }
        }

        return named;
    }

    public static StoredRecord Read(Database database, int owner, Type type)
    {
        string name = type.GetCustomAttribute<StoredAttribute>()?.Name
            ?? throw new InvalidOperationException($"{type.Name} has no name to be stored under.");
        string? text = database.Ask(
            "SELECT text FROM part WHERE owner = $0 AND name = $1",
            [owner, name],
            static row => row.GetString(0)).FirstOrDefault();
        object? content = text == null ? null : JsonSerializer.Deserialize(text, type, Format);
        return new StoredRecord(owner, name, content ?? Activator.CreateInstance(type)!, text);
    }

    /// <summary>The records that their classes can't read. Those that no class knows may belong to a newer version, and are left alone.</summary>
    public static (int Owner, string Name)[] Unreadable(Database database)
    {
        List<(int Owner, string Name, string Text)> rows = database.Ask(
            "SELECT owner, name, text FROM part",
            [],
            static row => (row.GetInt32(0), row.GetString(1), row.GetString(2)));
        rows.RemoveAll(static row => !Types.Value.TryGetValue(row.Name, out Type? type) || CanRead(row.Text, type));
        return [.. rows.Select(static row => (row.Owner, row.Name))];
    }

    public void Write(Database database)
    {
        string text = JsonSerializer.Serialize(Content, Content.GetType(), Format);
        if (text != stored)
        {
            database.Do("INSERT INTO part (owner, name, text) VALUES ($0, $1, $2) ON CONFLICT DO UPDATE SET text = excluded.text", Owner, name, text);
            stored = text;
        }
    }

    private static bool CanRead(string text, Type type)
    {
        try
        {
            return JsonSerializer.Deserialize(text, type, Format) != null;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    /// <summary>
    /// Writes times with their zone, except midnight: it stands for a whole day, which has no zone. Older saves gave days a zone too, as in
    /// 2026-05-01T00:00:00+09:00. Reading ignores it.
    /// </summary>
    private sealed class Times : JsonConverter<DateTime>
    {
        private const string Midnight = "T00:00:00";

        public override DateTime Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            string[] parts = reader.GetString()?.Split(Midnight) ?? [];
            bool isDayWithZone = parts is [_, ['+' or '-', ..]];
            return isDayWithZone && DateTime.TryParse(parts[0], CultureInfo.InvariantCulture, out DateTime day) ? day : reader.GetDateTime();
        }

        public override void Write(Utf8JsonWriter writer, DateTime value, JsonSerializerOptions options)
        {
            bool isDay = value.TimeOfDay == TimeSpan.Zero;
            writer.WriteStringValue(isDay ? DateTime.SpecifyKind(value, DateTimeKind.Unspecified) : value);
        }
    }
}
