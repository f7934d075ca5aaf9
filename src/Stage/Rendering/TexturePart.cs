using Microsoft.Xna.Framework.Graphics;

namespace Stagecraft;

/// <summary>A rectangle of a texture, as it is laid on a quad. The edges are parts of the texture's size. If two are exchanged, the picture is mirrored.</summary>
internal readonly record struct TexturePart(Texture2D Texture, float Left, float Top, float Right, float Bottom)
{
    /// <summary>The same picture, looking the other way.</summary>
    public TexturePart FlippedX => this with { Left = Right, Right = Left };

    /// <summary>The same picture, standing on its head.</summary>
    public TexturePart FlippedY => this with { Top = Bottom, Bottom = Top };
}
