using System.Text.Encodings.Web;
using System.Text.Json;

namespace ZenvoPlus;

/// <summary>
/// Writes what the game and the publisher tell each other as compact JSON. Of an object it writes the properties, in their order, but no fields. Korean letters
/// aren't escaped.
/// </summary>
public static class JSON
{
    private static readonly JsonSerializerOptions Compact = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static string ToJson(object map) => JsonSerializer.Serialize(map, Compact);
}
