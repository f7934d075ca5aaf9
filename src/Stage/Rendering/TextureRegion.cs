using System.Numerics;
using Microsoft.Xna.Framework.Graphics;

namespace Stagecraft;

/// <summary>The place of an image on the graphics card. Its edges are parts of the texture's size, counted from the upper left corner.</summary>
internal sealed class TextureRegion(Texture2D texture, float left, float top, float right, float bottom)
{
    public Texture2D Texture => texture;

    public float Left => left;

    public float Top => top;

    public float Right => right;

    public float Bottom => bottom;

    public TexturePart Whole => new(texture, left, top, right, bottom);

    /// <summary>The frame in which an image of the atlas was last wanted. A large image has that in its <see cref="TextureUpload"/>.</summary>
    public long LastUse { get; set; }

    /// <summary>The texture coordinates of a point of the image, which is given as parts of its size with y up.</summary>
    public Vector2 At(Vector2 part) => new(left + (part.X * (right - left)), bottom + (part.Y * (top - bottom)));

    /// <summary>
    /// The place of an image whose upper left corner lies on a pixel of a texture. The image has a rim, one pixel wide, which isn't part of the region.
    /// </summary>
    public static TextureRegion Of(SpriteImage image, Texture2D texture, int x, int y)
    {
        float left = x + 1, top = y + 1;
        return new TextureRegion(
            texture,
            left / texture.Width,
            top / texture.Height,
            (left + image.Width) / texture.Width,
            (top + image.Height) / texture.Height);
    }
}
