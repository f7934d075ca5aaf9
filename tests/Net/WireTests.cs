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
        HashSet<string> listed = [.. list.GetProperty("requests").EnumerateArray().Select(static request => request.GetProperty("class").GetString()!)];
        IEnumerable<string> written = from request in list.GetProperty("requests").EnumerateArray()
                                      let name = request.GetProperty("class").GetString()!
                                      let body = Keys(name, request.GetProperty("body"))
                                      let answer = Keys(name, request.GetProperty("answer"))
                                      orderby name
                                      select $"{name} {request.GetProperty("page")} {body} -> {answer}";
        IEnumerable<string> built = from type in typeof(Tov_NetProtocol).Assembly.GetTypes()
                                    where type.IsSubclassOf(typeof(Tov_NetProtocol)) && listed.Contains(type.Name)
                                    orderby type.Name
                                    select $"{type.Name} {Make(type).page} {Keys(type, "data")} -> {Keys(type, "resultInfo")}";

        Assert.Equal(written, built);
    }

    private static Tov_NetProtocol Make(Type type)
    {
        ConstructorInfo constructor = type.GetConstructors().Single();
        return (Tov_NetProtocol)constructor.Invoke([.. constructor.GetParameters().Select(static p => p.HasDefaultValue ? p.DefaultValue : false)]);
    }

    private static string Keys(Type request, string field) => Keys(request.GetField(field)!.FieldType);

    private static string Keys(Type record) => $"{{{string.Join(", ",
        from field in record.GetFields()
        select $"{field.Name}: {Name(field.FieldType)}")}}}";

    private static string Name(Type type) => type.IsArray ? $"{Name(type.GetElementType()!)}[]" : Plain.GetValueOrDefault(type) ?? Keys(type);

    private string Keys(string owner, JsonElement record) => $"{{{string.Join(", ",
        from key in record.EnumerateObject()
        select $"{key.Name}: {Name(owner, key.Value.GetString()!)}")}}}";

    /// <summary>A type of the list, with the keys of its record in place of the record's name.</summary>
    /// <param name="owner">The request's class, whose own records go before others of the same name.</param>
    /// <param name="type">As the list has it.</param>
    private string Name(string owner, string type)
    {
        if (type.EndsWith("[]", StringComparison.Ordinal))
        {
            return $"{Name(owner, type[..^2])}[]";
        }

        if (Plain.ContainsValue(type))
        {
            return type;
        }

        JsonElement records = list.GetProperty("records");
        JsonProperty record = records.EnumerateObject()
            .Where(known => known.Name == $"{owner}.{type}" || known.Name == type || known.Name.EndsWith($".{type}", StringComparison.Ordinal))
            .MinBy(known => known.Name == $"{owner}.{type}" ? 0 : known.Name == type ? 1 : 2);
        return Keys(owner, record.Value);
    }
}
