using System.Reflection;
using System.Text.Json;
using Hollin.TovRPG;
using Xunit;

namespace Tests.Net;

/// <summary>
/// Holds the request classes against <c>wire.json</c>. Client and server share these classes, so no other test would notice that a renamed field has
/// changed the protocol. The list is written by hand: whoever means to change a request changes its line there too.
/// </summary>
public sealed class WireTests
{
    /// <summary>The types that aren't records, and their names in the list.</summary>
    private static readonly Dictionary<Type, string> Plain = new()
    {
        [typeof(int)] = "int",
        [typeof(long)] = "long",
        [typeof(float)] = "float",
        [typeof(string)] = "string",
        [typeof(bool)] = "bool",
        [typeof(DateTime)] = "time",
    };

    private readonly JsonElement list = JsonDocument.Parse(typeof(WireTests).Assembly.GetManifestResourceStream("wire.json")!).RootElement;

    /// <summary>A new request needs no entry in the list.</summary>
    [Fact]
    public void Every_listed_request_has_its_page_and_its_keys_in_order()
    {
        JsonElement[] requests = [.. list.GetProperty("requests").EnumerateArray()];
        HashSet<string> listed = [.. requests.Select(NameOf)];
        IEnumerable<Type> classes = typeof(Tov_NetProtocol).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Tov_NetProtocol)) && listed.Contains(type.Name));
        Assert.Equal(requests.OrderBy(NameOf).Select(ListedRequest), classes.OrderBy(static type => type.Name).Select(BuiltRequest));
    }

    private static string NameOf(JsonElement request) => request.GetProperty("class").GetString()!;

    /// <summary>A request's class, with its page and the keys of what it sends and gets.</summary>
    private static string BuiltRequest(Type type)
    {
        string body = BuiltRecord(type.GetField("data")!.FieldType);
        string answer = BuiltRecord(type.GetField("resultInfo")!.FieldType);
        return $"{type.Name} {Make(type).page} {body} -> {answer}";
    }

    /// <summary>Makes a request. All that its constructor may want is a choice, for which no will do.</summary>
    private static Tov_NetProtocol Make(Type type)
    {
        ConstructorInfo constructor = type.GetConstructors().Single();
        return (Tov_NetProtocol)constructor.Invoke([.. constructor.GetParameters().Select(static p => p.HasDefaultValue ? p.DefaultValue : false)]);
    }

    private static string Record(IEnumerable<string> keys) => $"{{{string.Join(", ", keys)}}}";

    private static string BuiltRecord(Type record) =>
        Record(from field in record.GetFields() where !field.IsLiteral select $"{field.Name}: {BuiltType(field.FieldType)}");

    private static string BuiltType(Type type) =>
        type.IsArray ? $"{BuiltType(type.GetElementType()!)}[]" : Plain.GetValueOrDefault(type) ?? BuiltRecord(type);

    /// <summary>A request of the list, written like those of <see cref="BuiltRequest"/>.</summary>
    private string ListedRequest(JsonElement request)
    {
        string name = NameOf(request);
        string body = ListedRecord(name, request.GetProperty("body"));
        string answer = ListedRecord(name, request.GetProperty("answer"));
        return $"{name} {request.GetProperty("page")} {body} -> {answer}";
    }

    /// <param name="request">The class of the request that has the record.</param>
    /// <param name="record">Its keys, with the names of their types.</param>
    private string ListedRecord(string request, JsonElement record) =>
        Record(record.EnumerateObject().Select(key => $"{key.Name}: {ListedType(request, key.Value.GetString()!)}"));

    /// <summary>A type of the list, with the keys of its record in place of the record's name.</summary>
    private string ListedType(string request, string type)
    {
        if (type.EndsWith("[]", StringComparison.Ordinal))
        {
            return $"{ListedType(request, type[..^2])}[]";
        }

        return Plain.ContainsValue(type) ? type : ListedRecord(request, Find(request, type));
    }

    /// <summary>Finds a record by its name. The request's own goes before one that all share, and that one before those of other requests.</summary>
    private JsonElement Find(string request, string name)
    {
        JsonElement records = list.GetProperty("records");
        if (records.TryGetProperty($"{request}.{name}", out JsonElement own))
        {
            return own;
        }

        return records.TryGetProperty(name, out JsonElement shared)
            ? shared
            : records.EnumerateObject().First(record => record.Name.EndsWith($".{name}", StringComparison.Ordinal)).Value;
    }
}
