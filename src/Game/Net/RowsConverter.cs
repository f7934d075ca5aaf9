using System.Text.Json;
using System.Text.Json.Serialization;

namespace Hollin.TovRPG;

/// <summary>
/// Writes long lists quickly. Nearly all rows are as they were the last time, so their text is kept and sent again. Rows are compared by what they hold,
/// so nobody has to say what has changed. But an array in a row must be replaced to count as changed, since nobody looks into it.
/// </summary>
/// <param name="keyOf">Tells the rows of a list apart.</param>
/// <param name="copy">Makes a row that keeps what this one holds now.</param>
/// <param name="options">How each row is written. They must not have this converter themselves, or it would call itself without end.</param>
internal sealed class RowsConverter<TRow>(Func<TRow, int> keyOf, Func<TRow, TRow> copy, JsonSerializerOptions options) : JsonConverter<TRow[]>
    where TRow : class, IEquatable<TRow>
{
    /// <summary>How many rows are remembered, which is enough for several players. Beyond that the memory is emptied.</summary>
    private const int Most = 2000;

    private readonly Dictionary<int, (TRow Row, byte[] Json)> written = [];

    public override TRow[]? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions _) =>
        JsonSerializer.Deserialize<TRow[]>(ref reader, options);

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

            last = (copy(row), JsonSerializer.SerializeToUtf8Bytes(row, options));
            written[key] = last;
        }

        return last.Json;
    }
}
