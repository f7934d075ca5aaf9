using System.Numerics;
using Microsoft.Xna.Framework.Graphics;

namespace Stagecraft;

/// <summary>Turns sprites into quads: whole, in part, repeated, or in nine slices.</summary>
internal sealed partial class SpriteBrush(DrawList list, TextureShelf textures)
{
    /// <summary>Whether the colours are added to what is there, like a light, instead of covering it.</summary>
    public bool Adds { get; set; }

    /// <summary>Draws the whole sprite on a rectangle of the local coordinates that a matrix takes to pixels.</summary>
    public void Draw(Sprite sprite, Box area, in Matrix3x2 toPixels, Colour colour, bool flipX, bool flipY, bool grey)
    {
        if (textures.Get(sprite, grey) is { } region)
        {
            TexturePart picture = flipX ? region.Whole.FlippedX : region.Whole;
            Quad(flipY ? picture.FlippedY : picture, area.Min, area.Max, toPixels, Ink(colour));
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
            var picture = new TexturePart(region.Texture, Left: from.X, Top: to.Y, Right: to.X, Bottom: from.Y);
            Quad(picture, part.Min, part.Max, toPixels, Ink(colour));
        }
    }

    /// <summary>Covers an area with the sprite at its own size.</summary>
    public void DrawRepeated(Sprite sprite, Box area, in Matrix3x2 toPixels, Colour colour)
    {
        if (textures.Get(sprite) is not { } region)
        {
            return;
        }

        uint ink = Ink(colour);
        for (float y = area.Max.Y; y > area.Min.Y; y -= sprite.Size.Y)
        {
            for (float x = area.Min.X; x < area.Max.X; x += sprite.Size.X)
            {
                float partX = Math.Min(1, (area.Max.X - x) / sprite.Size.X);
                float partY = Math.Min(1, (y - area.Min.Y) / sprite.Size.Y);
                Vector2 end = region.At(new Vector2(partX, 1 - partY));
                var min = new Vector2(x, y - (sprite.Size.Y * partY));
                var max = new Vector2(x + (sprite.Size.X * partX), y);
                Quad(region.Whole with { Right = end.X, Bottom = end.Y }, min, max, toPixels, ink);
            }
        }
    }

    /// <summary>Draws a plain area.</summary>
    public void Fill(Box area, in Matrix3x2 toPixels, Colour colour)
    {
        Quad(textures.White.Whole, area.Min, area.Max, toPixels, Ink(colour));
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
        uint ink = Ink(colour);
        Set(ref corners[0], a, ink, region.At(texturePoints[0]));
        Set(ref corners[1], b, ink, region.At(texturePoints[1]));
        Set(ref corners[2], c, ink, region.At(texturePoints[2]));
        corners[3] = corners[2];
    }

    /// <summary>Draws a part of a texture on a rectangle of the local coordinates, whose lower left and upper right corners are given.</summary>
    private void Quad(in TexturePart picture, Vector2 min, Vector2 max, in Matrix3x2 toPixels, uint ink)
    {
        Vector2 lowerLeft = Vector2.Transform(min, toPixels);
        var right = new Vector2((max.X - min.X) * toPixels.M11, (max.X - min.X) * toPixels.M12);
        var up = new Vector2((max.Y - min.Y) * toPixels.M21, (max.Y - min.Y) * toPixels.M22);
        Vector2 upperLeft = lowerLeft + up;
        Vector2 upperRight = upperLeft + right;
        Vector2 lowerRight = lowerLeft + right;
        Vector2 low = Vector2.Min(Vector2.Min(lowerLeft, upperLeft), Vector2.Min(upperRight, lowerRight));
        Vector2 high = Vector2.Max(Vector2.Max(lowerLeft, upperLeft), Vector2.Max(upperRight, lowerRight));
        Span<VertexPositionColorTexture> corners = list.Add(picture.Texture, low.X, low.Y, high.X, high.Y);
        Set(ref corners[0], upperLeft, ink, new Vector2(picture.Left, picture.Top));
        Set(ref corners[1], upperRight, ink, new Vector2(picture.Right, picture.Top));
        Set(ref corners[2], lowerLeft, ink, new Vector2(picture.Left, picture.Bottom));
        Set(ref corners[3], lowerRight, ink, new Vector2(picture.Right, picture.Bottom));
    }

    private static void Set(ref VertexPositionColorTexture vertex, Vector2 point, uint ink, Vector2 onTexture)
    {
        vertex.Position = new Microsoft.Xna.Framework.Vector3(point.X, point.Y, 0);
        vertex.Color.PackedValue = ink;
        vertex.TextureCoordinate = new Microsoft.Xna.Framework.Vector2(onTexture.X, onTexture.Y);
    }

    /// <summary>
    /// The colour as the graphics card takes it, with its alpha multiplied in. The alpha itself says how much is covered of what is there, so it is 0 for a
    /// colour that is added.
    /// </summary>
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
