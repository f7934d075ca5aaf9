using System.Numerics;
using Microsoft.Xna.Framework.Graphics;

namespace Stagecraft;

// Sprites whose corners keep their size: three columns by three rows, of which the middle ones stretch.
internal sealed partial class SpriteBrush
{
    /// <summary>Lays the sprite's body on an area. Its margin hangs over the edges, and its corners keep their size.</summary>
    public void DrawSliced(Sprite sprite, Box body, in Matrix3x2 toPixels, Colour colour, bool flipX, bool grey)
    {
        Box area = AddMargin(sprite, body);
        if (sprite.Border == Vector4.Zero)
        {
            Draw(sprite, area, toPixels, colour, flipX, flipY: false, grey);
            return;
        }

        if (textures.Get(sprite, grey) is not { } region)
        {
            // The picture isn't on the graphics card yet.
            return;
        }

        // Corners shrink together when the area is too small for them. Without borders a division gives infinity, and so no limit.
        Vector4 border = sprite.Border;
        float fit = Math.Min(1, Math.Min(area.Size.X / (border.X + border.Z), area.Size.Y / (border.Y + border.W)));

        // The edges of the columns from the left and those of the rows from below: first on the area, and then on the texture.
        Span<float> xs = [area.Min.X, area.Min.X + (border.X * fit), area.Max.X - (border.Z * fit), area.Max.X];
        Span<float> ys = [area.Min.Y, area.Min.Y + (border.Y * fit), area.Max.Y - (border.W * fit), area.Max.Y];
        Vector2 lower = region.At(new Vector2(border.X, border.Y) / sprite.Size);
        Vector2 upper = region.At(Vector2.One - (new Vector2(border.Z, border.W) / sprite.Size));
        Span<float> textureXs = [region.Left, lower.X, upper.X, region.Right];
        Span<float> textureYs = [region.Bottom, lower.Y, upper.Y, region.Top];
        uint ink = Ink(colour);
        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                var min = new Vector2(xs[column], ys[row]);
                var max = new Vector2(xs[column + 1], ys[row + 1]);
                if (max.X <= min.X || max.Y <= min.Y)
                {
                    continue;
                }

                if (flipX)
                {
                    (min.X, max.X) = (area.Min.X + area.Max.X - max.X, area.Min.X + area.Max.X - min.X);
                }

                var slice = new TexturePart(
                    region.Texture, Left: textureXs[column], Top: textureYs[row + 1], Right: textureXs[column + 1], Bottom: textureYs[row]);
                if (sprite.Tiled && column == 1)
                {
                    // The pattern of the middle column is the same from either side, so it isn't flipped.
                    Tile(slice, min, max, step: (sprite.Size.X - border.X - border.Z) * fit, toPixels, ink);
                }
                else
                {
                    Quad(flipX ? slice.FlippedX : slice, min, max, toPixels, ink);
                }
            }
        }
    }

    /// <summary>The area that a whole sprite covers when its body lies on a given one.</summary>
    private static Box AddMargin(Sprite sprite, Box body)
    {
        var least = new Vector2(sprite.Margin.X, sprite.Margin.Y);
        Vector2 margins = least + new Vector2(sprite.Margin.Z, sprite.Margin.W);
        if (sprite.Border == Vector4.Zero)
        {
            // The whole picture is stretched, and its margin with it.
            Vector2 stretch = body.Size / Vector2.Max(sprite.Size - margins, Vector2.One);
            least *= stretch;
            margins *= stretch;
        }

        return new Box(body.Min - least, body.Size + margins);
    }

    /// <summary>Fills a rectangle with copies of a picture side by side, each about a step wide. See <see cref="Quad"/>.</summary>
    private void Tile(in TexturePart picture, Vector2 min, Vector2 max, float step, in Matrix3x2 toPixels, uint ink)
    {
        // Whole steps, a little stretched, so that the pattern closes.
        int count = Math.Max(1, (int)MathF.Round((max.X - min.X) / Math.Max(1, step)));
        float width = (max.X - min.X) / count;
        for (int i = 0; i < count; i++)
        {
            float left = min.X + (i * width);
            float right = min.X + ((i + 1) * width);
            Quad(picture, min with { X = left }, max with { X = right }, toPixels, ink);
        }
    }
}
