using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace ContentBuilder.Sounds.Synth;

/// <summary>A value that may move: one number or note name, or a list of them, evenly spread over the layer or over <see cref="Layer.Over"/>.</summary>
[JsonConverter(typeof(Reader))]
internal sealed class Glide(params double[] points)
{
    /// <summary>Whether there is a ratio between any two points: 0 and what lies below it have none.</summary>
    private readonly bool hasRatios = points.All(point => point > 0);

    /// <summary>The value at a share of the time, 0 to 1. Between two points it moves by equal ratios, as the ear hears pitches, or else in a line.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public double At(double share)
    {
        if (points.Length == 1)
        {
            return points[0];
        }

        double place = Math.Clamp(share, 0, 1) * (points.Length - 1);
        int index = Math.Min((int)place, points.Length - 2);
        (double from, double to, double rest) = (points[index], points[index + 1], place - index);
        return hasRatios ? from * Math.Pow(to / from, rest) : from + ((to - from) * rest);
    }

    private sealed class Reader : JsonConverter<Glide>
    {
        public override Glide Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            if (reader.TokenType != JsonTokenType.StartArray)
            {
                return new Glide(Point(ref reader));
            }

            var points = new List<double>();
            while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            {
                points.Add(Point(ref reader));
            }

            return new Glide([.. points]);
        }

        public override void Write(Utf8JsonWriter writer, Glide value, JsonSerializerOptions options) => throw new NotSupportedException();

        private static double Point(ref Utf8JsonReader reader) =>
            reader.TokenType == JsonTokenType.String ? Pitch.Hertz(Pitch.Midi(reader.GetString()!)) : reader.GetDouble();
    }
}
