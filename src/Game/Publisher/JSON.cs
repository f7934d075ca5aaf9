using System.Text.Encodings.Web;
using System.Text.Json;

namespace ZenvoPlus;

/// <summary>Writes what is sent to the publisher: compact, with the members in their order and with Korean letters as they are.</summary>
public static class JSON
{
    private static readonly JsonSerializerOptions Compact = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static string ToJson(object map) => JsonSerializer.Serialize(map, Compact);
}
