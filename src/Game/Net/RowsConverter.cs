using System.Text.Json;
using System.Text.Json.Serialization;

namespace Hollin.TovRPG;

/// <summary>
/// Writes long lists of which few rows change from one answer to the next. The text of a row that is as it was the last time is used again. Rows are
/// compared by their content, so nobody has to tell what has changed.
/// </summary>
/// <param name="keyOf">Gives the key that tells a row from the others of its list.</param>
/// <param name="copy">Makes a copy of a row, which keeps its present content.</param>
internal sealed class RowsConverter<TRow>(Func<TRow, int> keyOf, Func<TRow, TRow> copy, JsonSerializerOptions options) : JsonConverter<TRow[]>
    where TRow : class, IEquatable<TRow>
{
    /// <summary>The number of rows that are remembered, which is enough for several players. After that the memory is emptied.</summary>
    private const int Most = 2000;

    private readonly Dictionary<int, (TRow Row, byte[] Json)> written = [];

    public override TRow[]? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions _) => JsonSerializer.Deserialize<TRow[]>(ref reader, options);

    public override void Write(Utf8JsonWriter writer, TRow[] value, JsonSerializerOptions _)
    {
        writer.WriteStartArray();
        lock (written)
        {
            foreach (TRow row in value)
            {
                writer.WriteRawValue(Json(row), skipInputValidation: true);
            }
        }

        writer.WriteEndArray();
    }

    private byte[] Json(TRow row)
    {
        int key = keyOf(row);
        if (!written.TryGetValue(key, out (TRow Row, byte[] Json) last) || !last.Row.Equals(row))
        {
            if (written.Count >= Most)
            {
                written.Clear();
            }

            last = written[key] = (copy(row), JsonSerializer.SerializeToUtf8Bytes(row, options));
        }

        return last.Json;
    }
}
