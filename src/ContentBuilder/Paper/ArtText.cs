using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;
using SkiaSharp;

namespace ContentBuilder.Paper;

/// <summary>The short forms in the JSON files of content/art/stages: colours, and lists written in one line.</summary>
internal static class ArtText
{
    public static readonly JsonSerializerOptions Options = new(JsonSerializerDefaults.Web)
    {
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters =
        {
            new Text<SKColor>(SKColor.Parse),
            new Text<string[]>(static text => text.Split(' ')),
            new Text<SKColor[]>(static text => [.. text.Split(' ').Select(SKColor.Parse)]),
            new Text<Spot>(ReadSpot),
            new Text<Spot[]>(static text => [.. text.Split(", ").Select(ReadSpot)]),
        },
    };

    /// <summary>Reads a thing as <see cref="Spot"/> describes it. Size and side may be left out.</summary>
    private static Spot ReadSpot(string text)
    {
        string[] words = text.Split(' ');
        double Number(int i) => double.Parse(words[i], CultureInfo.InvariantCulture);
        double size = words.Length > 3 ? Number(3) : 1;
        SKColor? side = words.Length > 4 ? SKColor.Parse(words[4]) : null;
        return new Spot(words[0], Number(1), Number(2), Math.Abs(size), IsMirrored: size < 0, side);
    }

    private sealed class Text<T>(Func<string, T> read) : JsonConverter<T>
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => read(reader.GetString()!);

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}
