using System.Buffers;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Reflection;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using System.Text.RegularExpressions;

namespace Hollin.TovRPG;

/// <summary>How records travel between client and server: JSON with the records' own field names, and times as text.</summary>
public static partial class Wire
{
    private const string TimeFormat = "yyyy-MM-dd HH:mm:ss";

    /// <summary>Members that open an account or prove a purchase.</summary>
    private const string SecretMembers = @"(?:unique|auth|zp|sns|app)_key|\w*(?:token|secret|session_id)\w*|transaction_id|developer_payload";

    private static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        PropertyNameCaseInsensitive = true,
        WriteIndented = true,
        NewLine = "\n",
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new FractionConverter(), new TimeConverter() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { FillAbsent } },
    };

    private static readonly JsonSerializerOptions Compact = new(Options) { WriteIndented = false };

    /// <summary>
    /// How answers of the server are written. Their lists of heroes and equipment are long, so the text of each row is remembered until the row changes.
    /// </summary>
    private static readonly JsonSerializerOptions AnswerOptions = new(Compact)
    {
        Converters =
        {
            new RowsConverter<UserGeneralData>(static row => row.user_general_idx, copy: static row => row with { }, Compact),
            new RowsConverter<UserEquipData>(static row => row.idx, copy: static row => row with { }, Compact),
        },
    };

    public static string Write(object? record) => JsonSerializer.Serialize(record, Options);

    /// <summary>Writes a record on one line, without its line feed.</summary>
    public static string WriteLine(object record) => JsonSerializer.Serialize(record, Compact);

    /// <summary>Writes an answer as it is sent.</summary>
    public static void WriteAnswer(ReciveData answer, IBufferWriter<byte> target)
    {
        using var writer = new Utf8JsonWriter(target, new JsonWriterOptions { Encoder = AnswerOptions.Encoder, SkipValidation = true });
        JsonSerializer.Serialize(writer, answer, AnswerOptions);
    }

    /// <summary>Reads a record from a text or from the data of an envelope.</summary>
    public static bool TryRead<T>(object? json, [NotNullWhen(true)] out T? record)
        where T : class
    {
        try
        {
            record = json switch
            {
                string text => JsonSerializer.Deserialize<T>(text, Options),
                JsonElement element => element.Deserialize<T>(Options),
                _ => null,
            };
        }
        catch (JsonException)
        {
            record = null;
        }

        return record != null;
    }

    /// <summary>The record as an answer without any member would give it.</summary>
    public static T Blank<T>()
        where T : class => JsonSerializer.Deserialize<T>("{}", Options)!;

    /// <summary>Replaces the secrets in a text by stars, before it is stored or shown.</summary>
    public static string Mask(string text) => Secrets().Replace(text, "$1***");

    /// <summary>Local time. An absent or unreadable text is the earliest time there is.</summary>
    public static DateTime ReadTime(string? text) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.None, out DateTime time) ? time : DateTime.MinValue;

    /// <summary>Writes a time without its part of a second. For a time until which the player waits, see <see cref="WholeSecondAfter"/>.</summary>
    public static string WriteTime(DateTime time) => time.ToString(TimeFormat, CultureInfo.InvariantCulture);

    /// <summary>
    /// Rounds a time up to whole seconds. The server does so before it writes the end of something for which the player waits. Otherwise a client that asks as
    /// soon as its clock has reached that time would come too early.
    /// </summary>
    public static DateTime WholeSecondAfter(DateTime time)
    {
        long fraction = time.Ticks % TimeSpan.TicksPerSecond;
        return fraction == 0 ? time : time.AddTicks(TimeSpan.TicksPerSecond - fraction);
    }

    /// <summary>A secret member of a JSON object: its name up to the value's first quotation mark, and then the value.</summary>
    [GeneratedRegex("""("(?:""" + SecretMembers + """)"\s*:\s*")(?:\\.|[^"\\])*""", RegexOptions.IgnoreCase)]
    private static partial Regex Secrets();

    /// <summary>
    /// Makes sure that texts and lists which a record declares without a question mark are never null once it is read: absent ones become empty. A list
    /// with a null in it counts as unreadable.
    /// </summary>
    private static void FillAbsent(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object)
        {
            return;
        }

        var nullability = new NullabilityInfoContext();
        (FieldInfo Field, object Empty)[] fields =
        [
            .. from field in type.Type.GetFields(BindingFlags.Public | BindingFlags.Instance)
               where field.FieldType == typeof(string) || field.FieldType.IsArray
               where nullability.Create(field).ReadState == NullabilityState.NotNull
               select (field, EmptyOf(field.FieldType)),
        ];
        if (fields.Length == 0)
        {
            return;
        }

        type.OnDeserialized = record =>
        {
            foreach ((FieldInfo field, object empty) in fields)
            {
                if (field.GetValue(record) == null)
                {
                    field.SetValue(record, empty);
                }
                else if (field.GetValue(record) is object?[] list && Array.IndexOf(list, null) >= 0)
                {
                    throw new JsonException($"The list {field.Name} has a null in it.");
                }
            }
        };
    }

    private static object EmptyOf(Type type) => type.IsArray ? Array.CreateInstance(type.GetElementType()!, 0) : "";

    /// <summary>Writes whole numbers of a fractional field with their fraction, 1 as 1.0, since that is how the protocol has them.</summary>
    private sealed class FractionConverter : JsonConverter<float>
    {
        /// <summary>From here on a number is written with an exponent, as a long row of digits would say more than a float knows.</summary>
        private const float Huge = 1e9f;

        public override float Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => reader.GetSingle();

        public override void Write(Utf8JsonWriter writer, float value, JsonSerializerOptions options)
        {
            if (float.IsInteger(value) && MathF.Abs(value) < Huge)
            {
                writer.WriteRawValue(value.ToString("0.0", CultureInfo.InvariantCulture));
            }
            else
            {
                writer.WriteNumberValue(value);
            }
        }
    }

    private sealed class TimeConverter : JsonConverter<DateTime>
    {
        public override DateTime Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => ReadTime(reader.GetString());

        public override void Write(Utf8JsonWriter writer, DateTime value, JsonSerializerOptions options) => writer.WriteStringValue(WriteTime(value));
    }
}
