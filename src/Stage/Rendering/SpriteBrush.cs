using System.Numerics;
using Microsoft.Xna.Framework.Graphics;
using Matrix3x2 = System.Numerics.Matrix3x2;

namespace Stagecraft;

/// <summary>Turns sprites into quads: whole, in nine slices, tiled or partly filled.</summary>
internal sealed class SpriteBrush(DrawList list, TextureShelf textures)
{
    /// <summary>Whether the colours are added to what is there, like a light, instead of covering it.</summary>
    public bool Adds { get; set; }

    /// <summary>Draws the whole sprite on a rectangle of the local coordinates that a matrix takes to pixels.</summary>
    public void Draw(Sprite sprite, Box area, in Matrix3x2 toPixels, Colour colour, bool flipX = false, bool flipY = false, bool grey = false)
    {
        if (textures.Get(sprite, grey) is { } region)
        {
            (float u0, float u1) = flipX ? (region.Right, region.Left) : (region.Left, region.Right);
            (float v0, float v1) = flipY ? (region.Bottom, region.Top) : (region.Top, region.Bottom);
            Quad(region.Texture, area.Min, area.Max, u0, v0, u1, v1, toPixels, Ink(colour));
        }
    }

    /// <summary>Draws what lies on a part of the area. A sprite with borders is set on that part alone, so that its ends stay whole.</summary>
    public void DrawPart(Sprite sprite, Box area, Box part, in Matrix3x2 toPixels, Colour colour, bool grey)
    {
        if (sprite.Border != Vector4.Zero)
        {
            DrawSliced(sprite, part, toPixels, colour, flipX: false, grey);
        }
        else if (textures.Get(sprite, grey) is { } region)
        {
            Vector2 from = region.At((part.Min - area.Min) / area.Size);
            Vector2 to = region.At((part.Max - area.Min) / area.Size);
            Quad(region.Texture, part.Min, part.Max, from.X, to.Y, to.X, from.Y, toPixels, Ink(colour));
        }
    }

    /// <summary>Lays the sprite's body on an area. Its margin hangs over the edges, and its corners keep their size.</summary>
    public void DrawSliced(Sprite sprite, Box body, in Matrix3x2 toPixels, Colour colour, bool flipX, bool grey)
    {
        Box area = AddMargin(sprite, body);
        if (sprite.Border == Vector4.Zero || textures.Get(sprite, grey) is not { } region)
        {
            Draw(sprite, area, toPixels, colour, flipX, flipY: false, grey);
            return;
        }

        // Corners shrink together when the area is too small for them.
        Vector4 border = sprite.Border;
        float fit = Math.Min(1, Math.Min(area.Size.X / (border.X + border.Z), area.Size.Y / (border.Y + border.W)));
        Span<float> xs = [area.Min.X, area.Min.X + (border.X * fit), area.Max.X - (border.Z * fit), area.Max.X];
        Span<float> ys = [area.Min.Y, area.Min.Y + (border.Y * fit), area.Max.Y - (border.W * fit), area.Max.Y];
        Vector2 lower = region.At(new Vector2(border.X, border.Y) / sprite.Size);
        Vector2 upper = region.At(Vector2.One - (new Vector2(border.Z, border.W) / sprite.Size));
        Span<float> us = [region.Left, lower.X, upper.X, region.Right];
        Span<float> vs = [region.Bottom, lower.Y, upper.Y, region.Top];
        Texture2D texture = region.Texture;
        uint packed = Ink(colour);
        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                float x0 = xs[column];
                float x1 = xs[column + 1];
                if (x1 <= x0 || ys[row + 1] <= ys[row])
                {
                    continue;
                }

                if (flipX)
                {
                    (x0, x1) = (area.Min.X + area.Max.X - x1, area.Min.X + area.Max.X - x0);
                }

                float u0 = us[column];
                float u1 = us[column + 1];
                if (sprite.Tiled && column == 1)
                {
                    // The pattern of the middle column is the same from either side, so it isn't flipped.
                    float step = (sprite.Size.X - border.X - border.Z) * fit;
                    Tile(texture, new Vector2(x0, ys[row]), new Vector2(x1, ys[row + 1]), step, u0, vs[row + 1], u1, vs[row], toPixels, packed);
                    continue;
                }

                (float left, float right) = flipX ? (u1, u0) : (u0, u1);
                Quad(texture, new Vector2(x0, ys[row]), new Vector2(x1, ys[row + 1]), left, vs[row + 1], right, vs[row], toPixels, packed);
            }
        }
    }

    /// <summary>Covers an area with the sprite at its own size.</summary>
    public void DrawRepeated(Sprite sprite, Box area, in Matrix3x2 toPixels, Colour colour)
    {
        if (textures.Get(sprite) is not { } region)
        {
            return;
        }

        uint packed = Ink(colour);
        for (float y = area.Max.Y; y > area.Min.Y; y -= sprite.Size.Y)
        {
            for (float x = area.Min.X; x < area.Max.X; x += sprite.Size.X)
            {
                float partX = Math.Min(1, (area.Max.X - x) / sprite.Size.X);
                float partY = Math.Min(1, (y - area.Min.Y) / sprite.Size.Y);
                Vector2 end = region.At(new Vector2(partX, 1 - partY));
                var min = new Vector2(x, y - (sprite.Size.Y * partY));
                var max = new Vector2(x + (sprite.Size.X * partX), y);
                Quad(region.Texture, min, max, region.Left, region.Top, end.X, end.Y, toPixels, packed);
            }
        }
    }

    /// <summary>Draws a plain area.</summary>
    public void Fill(Box area, in Matrix3x2 toPixels, Colour colour)
    {
        TextureRegion white = textures.White;
        Quad(white.Texture, area.Min, area.Max, white.Left, white.Top, white.Right, white.Bottom, toPixels, Ink(colour));
    }

    /// <summary>Draws a triangle, as a quad with two equal corners.</summary>
    public void Triangle(Sprite? sprite, ReadOnlySpan<Vector2> points, ReadOnlySpan<Vector2> texturePoints, in Matrix3x2 toPixels, Colour colour)
    {
        if ((sprite?.Image == null ? textures.White : textures.Get(sprite)) is not { } region)
        {
            return;
        }

        Vector2 a = Vector2.Transform(points[0], toPixels);
        Vector2 b = Vector2.Transform(points[1], toPixels);
        Vector2 c = Vector2.Transform(points[2], toPixels);
        Vector2 min = Vector2.Min(a, Vector2.Min(b, c));
        Vector2 max = Vector2.Max(a, Vector2.Max(b, c));
        Span<VertexPositionColorTexture> corners = list.Add(region.Texture, min.X, min.Y, max.X, max.Y);
        uint packed = Ink(colour);
        Set(ref corners[0], a, packed, region.At(texturePoints[0]));
        Set(ref corners[1], b, packed, region.At(texturePoints[1]));
        Set(ref corners[2], c, packed, region.At(texturePoints[2]));
        corners[3] = corners[2];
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

    /// <summary>Fills a rectangle with copies of a part of the texture side by side, each about a step wide. See <see cref="Quad"/>.</summary>
    private void Tile(
        Texture2D texture, Vector2 min, Vector2 max, float step, float u0, float v0, float u1, float v1, in Matrix3x2 toPixels, uint colour)
    {
        // Whole steps, a little stretched, so that the pattern closes.
        int count = Math.Max(1, (int)MathF.Round((max.X - min.X) / Math.Max(1, step)));
        float width = (max.X - min.X) / count;
        for (int i = 0; i < count; i++)
        {
            Quad(texture, min with { X = min.X + (i * width) }, max with { X = min.X + ((i + 1) * width) }, u0, v0, u1, v1, toPixels, colour);
        }
    }

    /// <summary>Draws a rectangle of the local coordinates. Of the texture, (u0, v0) comes to its upper left corner and (u1, v1) to the lower right one.</summary>
    private void Quad(Texture2D texture, Vector2 min, Vector2 max, float u0, float v0, float u1, float v1, in Matrix3x2 m, uint colour)
    {
        Vector2 origin = Vector2.Transform(min, m);
        var right = new Vector2((max.X - min.X) * m.M11, (max.X - min.X) * m.M12);
        var up = new Vector2((max.Y - min.Y) * m.M21, (max.Y - min.Y) * m.M22);
        Vector2 a = origin + up;
        Vector2 b = a + right;
        Vector2 d = origin + right;
        Vector2 low = Vector2.Min(Vector2.Min(origin, a), Vector2.Min(b, d));
        Vector2 high = Vector2.Max(Vector2.Max(origin, a), Vector2.Max(b, d));
        Span<VertexPositionColorTexture> corners = list.Add(texture, low.X, low.Y, high.X, high.Y);
        Set(ref corners[0], a, colour, new Vector2(u0, v0));
        Set(ref corners[1], b, colour, new Vector2(u1, v0));
        Set(ref corners[2], origin, colour, new Vector2(u0, v1));
        Set(ref corners[3], d, colour, new Vector2(u1, v1));
    }

    private static void Set(ref VertexPositionColorTexture vertex, Vector2 point, uint colour, Vector2 on)
    {
        vertex.Position = new Microsoft.Xna.Framework.Vector3(point.X, point.Y, 0);
        vertex.Color.PackedValue = colour;
        vertex.TextureCoordinate = new Microsoft.Xna.Framework.Vector2(on.X, on.Y);
    }

    /// <summary>The colour as the card takes it. One whose alpha is multiplied in and then set to 0 covers nothing, and so is added.</summary>
    private uint Ink(Colour colour)
    {
        const uint WithoutAlpha = 0x00FFFFFF;
        return Adds ? Pack(colour) & WithoutAlpha : Pack(colour);
    }

    /// <summary>Packs a colour into a byte for each part, with its alpha multiplied in like that of the textures.</summary>
    internal static uint Pack(Colour colour)
    {
        float alpha = Math.Clamp(colour.A, 0, 1);
        uint a = (uint)(alpha * 255 + 0.5f);
        uint r = (uint)(Math.Clamp(colour.R, 0, 1) * alpha * 255 + 0.5f);
        uint g = (uint)(Math.Clamp(colour.G, 0, 1) * alpha * 255 + 0.5f);
        uint b = (uint)(Math.Clamp(colour.B, 0, 1) * alpha * 255 + 0.5f);
        return (a << 24) | (b << 16) | (g << 8) | r;
    }
}
