using SkiaSharp;

namespace ContentBuilder.Landscapes;

/// <summary>What tells one sprite of a theme from another.</summary>
/// <param name="At">Its depth, which decides about haze, edge and shadow.</param>
/// <param name="Main">The colour of the class "main".</param>
/// <param name="Side">The colour of a party.</param>
internal sealed record SpriteKey(string Piece, string At, double Size = 1, bool Mirrored = false, SKColor? Main = null, SKColor? Side = null)
{
    public string Name => string.Join('-',
    [
        Piece,
        At,
        $"{Size * 100:0}{(Mirrored ? "m" : "")}",
        .. new[] { Main, Side }.OfType<SKColor>().Select(static colour => Paper.Tone.Hex(colour)[1..].ToLowerInvariant()),
    ]);
}

/// <summary>A sprite with its hold point, in world units of the layer.</summary>
/// <param name="Scale">What is left of the sprite's size.</param>
/// <param name="Flipped">Turned round by the game: so far away nobody sees the light on the wrong side.</param>
internal sealed record Placed(SpriteKey Sprite, double X, double Y, double Scale = 1, bool Flipped = false);

/// <summary>Everything that moves together.</summary>
/// <param name="Repeat">Width after which it begins anew; 0 if it ends.</param>
internal sealed record Layer(ThemeCard Card, double Scroll, double Repeat, IReadOnlyList<Placed> Things, double Wind = 0);
