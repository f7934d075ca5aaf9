using System.Reflection;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Hollin.TovRPG.Server;

/// <summary>The name under which a record of the player's state is stored. It stays when the class gets another one.</summary>
[AttributeUsage(AttributeTargets.Class)]
internal sealed class StoredAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>One record of a player's state, between reading and writing. New members of its class begin with their defaults.</summary>
internal sealed class Part
{
    private static readonly JsonSerializerOptions Format = new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly int owner;
    private readonly string name;
    private readonly string before;

    private Part(int owner, string name, object content, bool isFresh)
    {
        this.owner = owner;
        this.name = name;
        Content = content;
        IsFresh = isFresh;
        before = Text;
    }

    public object Content { get; }

    /// <summary>Nothing was stored under the name.</summary>
    public bool IsFresh { get; }

    private string Text => JsonSerializer.Serialize(Content, Content.GetType(), Format);

    public static Part Read(Database database, int owner, Type type)
    {
        string name = type.GetCustomAttribute<StoredAttribute>()?.Name ?? throw new InvalidOperationException($"{type.Name} has no name to be stored under.");
        string? text = database.Ask("SELECT text FROM part WHERE owner = $0 AND name = $1", [owner, name], static row => row.GetString(0)).FirstOrDefault();
        object? content = text == null ? null : JsonSerializer.Deserialize(text, type, Format);
        return new Part(owner, name, content ?? Activator.CreateInstance(type)!, isFresh: content == null);
    }

    public void Write(Database database)
    {
        string text = Text;
        if (text != before)
        {
            database.Do("INSERT INTO part (owner, name, text) VALUES ($0, $1, $2) ON CONFLICT DO UPDATE SET text = excluded.text", owner, name, text);
        }
    }
}
