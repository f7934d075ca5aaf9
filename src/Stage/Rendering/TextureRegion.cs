using System.Numerics;
using Microsoft.Xna.Framework.Graphics;

namespace Stagecraft;

/// <summary>The place of an image on the graphics card. Its edges are parts of the texture's size, counted from the upper left corner.</summary>
internal sealed class TextureRegion(Texture2D texture, float left, float top, float right, float bottom)
{
    /// <summary>The inside of an image whose rim, which is one pixel wide, begins at a pixel of the texture.</summary>
    public TextureRegion(Texture2D texture, SpriteImage image, int x, int y)
        : this(texture, (x + 1f) / texture.Width, (y + 1f) / texture.Height, (x + 1f + image.Width) / texture.Width, (y + 1f + image.Height) / texture.Height)
    {
    }

    public Texture2D Texture => texture;

    public float Left => left;

    public float Top => top;

    public float Right => right;

    public float Bottom => bottom;

    public TexturePart Whole => new(texture, left, top, right, bottom);

    /// <summary>The frame in which the region was last wanted.</summary>
    public long LastUse { get; set; }

    /// <summary>The texture coordinates of a point of the image, which is given as parts of its size with y up.</summary>
    public Vector2 At(Vector2 part) => new(left + (part.X * (right - left)), bottom + (part.Y * (top - bottom)));
}
