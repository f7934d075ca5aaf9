using System.Text.Encodings.Web;
using System.Text.Json;

namespace ZenvoPlus;

/// <summary>The text form of what goes to the publisher: compact, members in their order, Korean as it is.</summary>
public static class JSON
{
    private static readonly JsonSerializerOptions Compact = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static string ToJson(object map) => JsonSerializer.Serialize(map, Compact);
}
