using System.Numerics;
using System.Runtime.CompilerServices;
using FontStashSharp;
using FontStashSharp.Interfaces;
using Microsoft.Xna.Framework.Graphics;
using Xna = Microsoft.Xna.Framework;

namespace Stagecraft;

/// <summary>Sets the letters of texts as quads. Their pictures are made at the size in pixels, so they are sharp on every window.</summary>
internal sealed class TextBrush(DrawList list, GraphicsDevice device) : IFontStashRenderer2
{
    /// <summary>How far the hard shadow of letters falls, as a part of their size.</summary>
    private const float DropDistance = 0.07f;

    /// <summary>The heights in pixels between which letters are drawn sharply. Beyond them their pictures are stretched.</summary>
    private const float LeastPixels = 4, MostPixels = 200;

    /// <summary>The textures on which the font library has put the pictures of letters.</summary>
    private readonly HashSet<Texture2D> textures = [];

    /// <summary>The widths of the runs, kept for as long as the layouts keep the runs' texts.</summary>
    private readonly ConditionalWeakTable<string, Width> widths = [];

    /// <summary>From the font's coordinates to pixels, for the run that is being written.</summary>
    private Matrix3x2 toPixels;

    public GraphicsDevice GraphicsDevice => device;

    /// <summary>The size in bytes of all textures with letters.</summary>
    public long BytesOnCard => textures.Sum(static texture => 4L * texture.Width * texture.Height);

    /// <summary>Draws a text, run by run: first the shadow, then the edge, then the letters.</summary>
    /// <param name="text">What to write.</param>
    /// <param name="corner">Upper left corner of the text in local coordinates, y up.</param>
    /// <param name="matrix">From local coordinates to pixels.</param>
    /// <param name="alpha">The opacity of everything above it in the tree.</param>
    public void Draw(Text text, Vector2 corner, in Matrix3x2 matrix, float alpha)
    {
        if (text.StyleInUse.Face is not { } face)
        {
            return;
        }

        TextMaterial material = text.Material;
        float pixelsPerUnit = new Vector2(matrix.M21, matrix.M22).Length();
        IReadOnlyList<TextRun> runs = text.Layout.Runs;

        // Where the present run begins, measured from the left edge of the text.
        float left = 0;
        for (int i = 0; i < runs.Count; i++)
        {
            TextRun run = runs[i];
            float pixels = PixelsOf(run, pixelsPerUnit);
            DynamicSpriteFont font = face.GetFont(pixels);
            float scale = run.Size / pixels;

            bool beginsLine = i == 0 || runs[i - 1].Baseline.Y != run.Baseline.Y;
            if (beginsLine)
            {
                left = StartOfLine(text, i, face, pixelsPerUnit);
            }
            else
            {
                left += WidthOf(runs[i - 1], face, pixelsPerUnit);
            }

            Vector2 top = corner + new Vector2(left, -run.Baseline.Y + (face.Ascent * run.Size));
            Colour ink = run.Colour ?? text.InkInUse;

            // The font's y goes down, ours up.
            toPixels = Matrix3x2.CreateScale(scale, -scale) * Matrix3x2.CreateTranslation(top) * matrix;

            // A material gives the width of its edge on both sides together.
            int edge = material.Edge != null ? Math.Max(1, (int)MathF.Round(material.EdgeWidth * pixels / 2)) : 0;
            if (material.Drop is { } drop)
            {
                Write(font, run.Text, new Vector2(0, pixels * DropDistance), drop, alpha, edge);
            }

            if (material.Edge is { } colour)
            {
                Write(font, run.Text, Vector2.Zero, colour, alpha, edge);
            }

            Write(font, run.Text, Vector2.Zero, ink, alpha, edge: 0);
        }
    }

    /// <summary>Takes the picture of a letter from the font library, which calls this for each.</summary>
    public void DrawQuad(
        Texture2D texture,
        ref VertexPositionColorTexture topLeft,
        ref VertexPositionColorTexture topRight,
        ref VertexPositionColorTexture bottomLeft,
        ref VertexPositionColorTexture bottomRight)
    {
        textures.Add(texture);
        Move(ref topLeft);
        Move(ref topRight);
        Move(ref bottomLeft);
        Move(ref bottomRight);
        Xna.Vector3 low = Xna.Vector3.Min(Xna.Vector3.Min(topLeft.Position, topRight.Position), Xna.Vector3.Min(bottomLeft.Position, bottomRight.Position));
        Xna.Vector3 high = Xna.Vector3.Max(Xna.Vector3.Max(topLeft.Position, topRight.Position), Xna.Vector3.Max(bottomLeft.Position, bottomRight.Position));
        Span<VertexPositionColorTexture> corners = list.Add(texture, low.X, low.Y, high.X, high.Y);
        corners[0] = topLeft;
        corners[1] = topRight;
        corners[2] = bottomLeft;
        corners[3] = bottomRight;
    }

    /// <summary>The size at which the letters of a run are made. Steps of half a pixel keep their textures small while something grows.</summary>
    /// <param name="run">The letters.</param>
    /// <param name="pixelsPerUnit">The pixels in a unit of the local coordinates.</param>
    private static float PixelsOf(TextRun run, float pixelsPerUnit) =>
        Math.Clamp(MathF.Round(run.Size * pixelsPerUnit * 2) / 2, LeastPixels, MostPixels);

    /// <summary>
    /// The distance from the text's left edge at which a line begins. A font's letters are whole pixels wide, so a line may come out wider or narrower than
    /// the layout has it. It is aligned by its real width.
    /// </summary>
    /// <param name="text">The text.</param>
    /// <param name="first">The index of the line's first run.</param>
    /// <param name="face">The typeface.</param>
    /// <param name="pixelsPerUnit">The pixels in a unit of the local coordinates.</param>
    private float StartOfLine(Text text, int first, FontFace face, float pixelsPerUnit)
    {
        if (text.Align == Align.Left)
        {
            return 0;
        }

        IReadOnlyList<TextRun> runs = text.Layout.Runs;
        float room = text.Layout.Size.X;
        for (int i = first; i < runs.Count && runs[i].Baseline.Y == runs[first].Baseline.Y; i++)
        {
            room -= WidthOf(runs[i], face, pixelsPerUnit);
        }

        return text.Align == Align.Centre ? room / 2 : room;
    }

    /// <summary>The width of a run on the screen, in local coordinates.</summary>
    private float WidthOf(TextRun run, FontFace face, float pixelsPerUnit)
    {
        float pixels = PixelsOf(run, pixelsPerUnit);
        if (!widths.TryGetValue(run.Text, out Width? width) || width.Face != face || width.Pixels != pixels)
        {
            width = new Width(face, pixels, face.GetFont(pixels).MeasureString(run.Text).X);
            widths.AddOrUpdate(run.Text, width);
        }

        return width.Value * run.Size / pixels;
    }

    private void Write(DynamicSpriteFont font, string text, Vector2 shift, Colour colour, float alpha, int edge)
    {
        var packed = new Xna.Color(SpriteBrush.Pack(colour.WithAlpha(colour.A * alpha)));

        // A stroked letter is larger by its edge on every side.
        var at = new Xna.Vector2(shift.X - edge, shift.Y - edge);
        font.DrawText(this, text, at, packed, effect: edge > 0 ? FontSystemEffect.Stroked : FontSystemEffect.None, effectAmount: edge);
    }

    private void Move(ref VertexPositionColorTexture corner)
    {
        var moved = Vector2.Transform(new Vector2(corner.Position.X, corner.Position.Y), toPixels);
        corner.Position = new Xna.Vector3(moved.X, moved.Y, 0);
    }

    /// <summary>The width of a run in a typeface at a size in pixels.</summary>
    private sealed record Width(FontFace Face, float Pixels, float Value);
}
