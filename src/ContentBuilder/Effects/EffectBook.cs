using System.Text.Json;
using System.Text.Json.Serialization;
using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.Effects;

/// <summary>The contents of content/art/stages/effects.json or skills.json: effects by name.</summary>
internal sealed record EffectBook(Dictionary<string, Effect> Effects)
{
    public static EffectBook Read(string file) => JsonSerializer.Deserialize<EffectBook>(File.ReadAllText(file), ArtText.Options)!;
}

/// <summary>Something that plays for a moment, such as a spark, or for as long as it is shown, such as rain.</summary>
/// <param name="Kind">
/// "spot" plays at a place, "body" at a unit and "area" over a part of the field. "shot" is what flies. "drop" is on the ground until the game takes it away,
/// such as a find or a hazard. "screen" covers the whole screen, and so does "weather", whose pieces have no cut edge.
/// </param>
/// <param name="Time">Its length in seconds. A shot flies for as long as the game wants, whatever this says.</param>
/// <param name="At">
/// The part of a unit at which the game shows it: "foot", "middle" or "head". This moves nothing, since whoever shows the effect puts it there. It only decides
/// that an effect at the feet is drawn less far in front than the others.
/// </param>
/// <param name="Loop">Whether it begins anew when its time is over.</param>
/// <param name="Elements">Whether it also comes in the colour of each element.</param>
/// <param name="Behind">Whether it is so large that it would hide heroes. It is then drawn behind everybody who stands near it.</param>
internal sealed record Effect(
    string Kind,
    double Time,
    EffectPart[] Parts,
    string At = "middle",
    bool Loop = false,
    bool Elements = false,
    bool Behind = false)
{
    /// <summary>Whether the effect vanishes by itself. All others stay until whoever shows them takes them away, as a shot when it has hit.</summary>
    public bool Ends => !Loop && Kind is "spot" or "body" or "area";
}

/// <summary>Where a part of an effect is at a moment. The books have it as a list of these seven numbers.</summary>
/// <param name="Time">Seconds from the effect's beginning.</param>
/// <param name="X">World units to the right of the effect's place.</param>
/// <param name="Y">World units above it.</param>
/// <param name="Turn">Degrees clockwise.</param>
/// <param name="Width">A factor on the piece's own width.</param>
/// <param name="Height">A factor on its height.</param>
[JsonConverter(typeof(EffectKeyReader))]
internal readonly record struct EffectKey(double Time, double X, double Y, double Turn, double Width, double Height, double Alpha);

/// <summary>A piece and its path through the effect.</summary>
/// <param name="Piece">One of the folder "effect", or a path such as "built/anchor".</param>
/// <param name="Keys">Where the piece is at some moments.</param>
/// <param name="Main">The colour of the piece's class "main", if not that of the landscapes.</param>
/// <param name="Ring">How many copies stand in a circle around the place.</param>
/// <param name="Fan">The first and the last angle, in degrees clockwise, of <paramref name="Count"/> copies.</param>
/// <param name="Row">The first and the last x, in world units, of <paramref name="Count"/> copies.</param>
/// <param name="Count">How many copies there are without a ring.</param>
/// <param name="Late">Seconds by which each copy comes later than the one before.</param>
/// <param name="Ease">How the piece goes from key to key: "even", or an easing of the game's clips. Late copies in a loop always go evenly.</param>
internal sealed record EffectPart(
    string Piece,
    EffectKey[] Keys,
    SKColor? Main = null,
    int Ring = 0,
    double[]? Fan = null,
    double[]? Row = null,
    int Count = 1,
    double Late = 0,
    string Ease = "out")
{
    /// <summary>The greatest factor for which a sprite is made. A part that grows beyond it is drawn larger than its sprite, and so a little blurred.</summary>
    private const double Sharp = 2;

    /// <summary>The piece's folder and name.</summary>
    public string Path => Piece.Contains('/') ? Piece : "effect/" + Piece;

    public int Copies => Math.Max(Ring, Count);

    /// <summary>The factor on the piece's size for which the sprite is made: that of its largest moment.</summary>
    public double Largest => Math.Min(Sharp, Keys.Max(static key => Math.Max(Math.Abs(key.Width), Math.Abs(key.Height))));

    /// <summary>The word for <see cref="Ease"/> in the game's clips.</summary>
    public string ClipEase => Ease == "even" ? "line" : Ease;
}

/// <summary>Reads a key from its list of numbers.</summary>
internal sealed class EffectKeyReader : JsonConverter<EffectKey>
{
    public override EffectKey Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        JsonSerializer.Deserialize<double[]>(ref reader, options) is [var time, var x, var y, var turn, var width, var height, var alpha]
            ? new EffectKey(time, x, y, turn, width, height, alpha)
            : throw new JsonException("A key has seven numbers.");

    public override void Write(Utf8JsonWriter writer, EffectKey value, JsonSerializerOptions options) => throw new NotSupportedException();
}
