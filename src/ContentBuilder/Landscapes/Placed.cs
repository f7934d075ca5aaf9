using SkiaSharp;

namespace ContentBuilder.Landscapes;

/// <summary>Says how a sprite of a theme looks. Things for which all of this is the same share a sprite.</summary>
/// <param name="Piece">The drawing.</param>
/// <param name="Depth">The name of its depth, which decides about haze, edge and shadow.</param>
/// <param name="Size">Factor on the drawing. Things that share a sprite can still be smaller than it: see <see cref="Placed"/>.</param>
/// <param name="Mirrored">Whether the drawing is mirrored here, with its light still from the top left. It takes a sprite of its own.</param>
/// <param name="Main">The colour of the class "main".</param>
/// <param name="Side">The colour of the party that the thing belongs to.</param>
internal sealed record SpriteKey(string Piece, string Depth, double Size = 1, bool Mirrored = false, SKColor? Main = null, SKColor? Side = null)
{
    public string Name => string.Join('-',
    [
        Piece,
        Depth,
        $"{Size * 100:0}{(Mirrored ? "m" : "")}",
        .. new[] { Main, Side }.OfType<SKColor>().Select(static colour => Paper.Tone.Hex(colour)[1..].ToLowerInvariant()),
    ]);
}

/// <summary>A sprite with the place at which it is held, in world units of the layer.</summary>
/// <param name="Scale">Factor on the sprite, which is made for the largest of its kind.</param>
/// <param name="Flipped">Whether the game mirrors the finished sprite. Its light then comes from the wrong side, so this is for far things only.</param>
internal sealed record Placed(SpriteKey Sprite, double X, double Y, double Scale = 1, bool Flipped = false);

/// <summary>All things that move together when the camera moves.</summary>
/// <param name="Scroll">Its share of the camera's way.</param>
/// <param name="Repeat">Width after which it begins anew; 0 if it ends.</param>
/// <param name="Wind">World units that its things drift in a second.</param>
internal sealed record Layer(ThemeCard Card, double Scroll, double Repeat, IReadOnlyList<Placed> Things, double Wind = 0);
