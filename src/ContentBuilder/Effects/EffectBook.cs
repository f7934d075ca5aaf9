using System.Text.Json;
using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.Effects;

/// <summary>What effects.json holds.</summary>
internal sealed record EffectBook(Dictionary<string, Effect> Effects)
{
    public static EffectBook Read(string file) => JsonSerializer.Deserialize<EffectBook>(File.ReadAllText(file), ArtText.Options)!;
}

/// <param name="Kind">spot, body, shot, area, drop, screen or weather.</param>
/// <param name="Time">Its length in seconds; for a shot, the time of its flight.</param>
/// <param name="At">The part of a unit where it plays: foot, middle or head.</param>
/// <param name="Elements">It also comes in the colour of each element.</param>
/// <param name="Behind">It is so large that it would hide heroes, and is drawn behind everybody who stands near it.</param>
internal sealed record Effect(
    string Kind,
    double Time,
    EffectPart[] Parts,
    string At = "middle",
    bool Loop = false,
    bool Elements = false,
    bool Behind = false)
{
    /// <summary>Shots fly as long as they must, and what covers the screen or lies on the ground stays.</summary>
    public bool Ends => !Loop && Kind is "spot" or "body" or "area";
}

/// <summary>A piece and its way through the effect.</summary>
/// <param name="Piece">One of the folder "effect", or a path such as "built/anchor".</param>
/// <param name="Keys">Rows of seconds, x, y, turn, wide, high, alpha.</param>
/// <param name="Ring">Copies around the place.</param>
/// <param name="Fan">The first and the last angle of Count copies.</param>
/// <param name="Row">The first and the last x of Count copies.</param>
/// <param name="Late">Seconds from copy to copy.</param>
internal sealed record EffectPart(
    string Piece,
    double[][] Keys,
    SKColor? Main = null,
    int Ring = 0,
    double[]? Fan = null,
    double[]? Row = null,
    int Count = 1,
    double Late = 0,
    string Ease = "out")
{
    private const double Sharp = 2;

    public string Path => Piece.Contains('/') ? Piece : "effect/" + Piece;

    public int Copies => Math.Max(Ring, Count);

    /// <summary>Its greatest size: the sprite is made for it, so that nothing is blown up. What grows beyond <see cref="Sharp"/> is gone in a moment.</summary>
    public double Largest => Math.Min(Sharp, Keys.Max(static key => Math.Max(Math.Abs(key[4]), Math.Abs(key[5]))));

    /// <summary>How the game's clips name the same way to reach a key.</summary>
    public string Way => Ease == "even" ? "line" : Ease;
}
